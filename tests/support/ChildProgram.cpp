/*
 * Starts a program with its input on a socket, its output on a pipe and its errors in a file in a
 * temporary folder. `Write` and `ReadLine` then talk to it line by line, and the destructor ends
 * it and waits until it is gone.
 */
#include "support/ChildProgram.h"

#include "engine/core/Assert.h"
#include "game/packages/Folders.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

ChildProgram::ChildProgram(std::vector<std::string> words) {
    words.front() = game::ProgramFolder() / words.front();
    // A test that dies takes it along.
    words.insert(words.begin(), {"/usr/bin/setpriv", "--pdeathsig", "TERM"});
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    // posix_spawn finds the end of the arguments by this null. The pointers lead into `words`,
    // which mustn't change from here until the program is started.
    arguments.push_back(nullptr);

    // A socket, since a write to one whose reader has gone can do without the signal that a pipe raises.
    std::array<int, 2> input{};
    std::array<int, 2> output{};
    ASSERT(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, input.data()) == 0);
    ASSERT(pipe2(output.data(), O_CLOEXEC) == 0);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // Copies made by dup2 don't close on exec, while the four originals do, so the child keeps
    // just its standard streams.
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, (mFolder / "log").c_str(), O_WRONLY | O_CREAT, 0600);
    const int error = posix_spawn(&mProcess, arguments[0], &actions, nullptr, arguments.data(), environ);
    ASSERT(error == 0);
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    // As long as this process held the writing end too, reading would never come to the end of the
    // output.
    close(output[1]);
    mInput = input[1];
    mOutput = fdopen(output[0], "r");
}

ChildProgram::~ChildProgram() {
    kill(mProcess, SIGTERM);
    // Collects the ended child, which would otherwise stay behind as a zombie.
    waitpid(mProcess, nullptr, 0);
    close(mInput);
    std::fclose(mOutput);
}

void ChildProgram::Write(std::string_view line) const {
    const std::string bytes = fmt::format("{}\n", line);
    std::ignore = send(mInput, bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

std::optional<std::string> ChildProgram::ReadLine() const {
    std::string line;
    for (int letter = std::fgetc(mOutput); letter != EOF; letter = std::fgetc(mOutput)) {
        if (letter == '\n') return line;
        line += static_cast<char>(letter);
    }
    return std::nullopt;
}

std::string ChildProgram::ReadToEnd() const {
    std::string text;
    while (const std::optional<std::string> line = ReadLine()) text += *line + '\n';
    return text;
}

std::string ChildProgram::Log() const {
    const engine::Result<std::string> log = engine::ReadFile(mFolder / "log");
    return log ? *log : log.Reason();
}
