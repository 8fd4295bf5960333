/*
 * Runs another program, feeds its standard input and gathers what it prints, errors included. The
 * child reads from a socket and writes to a pipe. The parent sends all input, closes its end,
 * reads until the pipe ends and only then asks for the exit status. If the program fails, the
 * first line that it printed becomes the reason.
 */
#include "content/Process.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <system_error>

namespace content {
namespace {

using engine::Fail;
using engine::Result;

// The command is a copy because posix_spawnp takes changeable char pointers, which here point into
// its words and end with a null. It must hold at least one word.
Result<pid_t> Start(Words command, int input, int output) {
    std::vector<char*> arguments;
    for (std::string& word : command) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output, STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output, STDERR_FILENO);
    pid_t child = 0;
    const int error = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) return Fail("{} can't be started: {}.", command[0], std::generic_category().message(error));
    return child;
}

/// Stops early when the program reads no more.
void SendAll(const Feed& feed, int socket) {
    // An empty span from `feed` is the end. `send` may take only a part: if 4 of 10 bytes go out,
    // the other 6 follow before `feed` is asked again, so its bytes must last until then.
    for (std::span<const std::byte> bytes = feed(); !bytes.empty();) {
        const ssize_t count = send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count < 0) return;
        bytes = bytes.subspan(static_cast<size_t>(count));
        if (bytes.empty()) bytes = feed();
    }
}

std::string ReadToEnd(int input) {
    std::string text;
    std::array<char, 4096> buffer{};
    for (ssize_t count = 0; (count = read(input, buffer.data(), buffer.size())) > 0;) {
        text.append(buffer.data(), static_cast<size_t>(count));
    }
    return text;
}

} // namespace

Result<std::string> RunProgram(const Words& command, const Feed& feed) {
    std::array<int, 2> input{}; // A socket, since writing to a pipe that nobody reads would end this process.
    std::array<int, 2> ends{};
    // Without O_CLOEXEC the children of other threads would hold this pipe open.
    if (pipe2(ends.data(), O_CLOEXEC) != 0 || socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, input.data()) != 0)
        return Fail("{} can't be started: too many open files.", command[0]);
    const Result<pid_t> child = Start(command, input[0], ends[1]);
    // The child has its own copies of these ends. If this process kept the pipe's writing end, the
    // reading below would never finish.
    close(input[0]);
    close(ends[1]);
    if (child && feed) SendAll(feed, input[1]);
    // This tells the child that its input has ended. A child that reads all of it would otherwise
    // wait, and the reading below with it.
    close(input[1]);
    std::string printed = ReadToEnd(ends[0]);
    close(ends[0]);
    if (!child) return child.Why();

    int status = 0;
    // The wait comes after the reading, since a child that still writes to a full pipe can't exit.
    // Death by a signal counts as failure too.
    if (waitpid(*child, &status, 0) == *child && WIFEXITED(status) && WEXITSTATUS(status) == 0) return printed;
    return printed.empty() ? Fail("{} failed.", command[0]) : engine::Failure{printed.substr(0, printed.find('\n'))};
}

} // namespace content
