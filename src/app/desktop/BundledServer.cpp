#include "app/desktop/BundledServer.h"

#include "game/packages/Folders.h"
#include "server/BundledSocket.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

namespace app {
namespace {

using namespace engine;
using namespace std::chrono_literals;

constexpr auto kTimeToEnd = 3s;

Failure Failed(std::string_view what, int error) {
    return Fail("The bundled server {}: {}.", what, std::generic_category().message(error));
}

Result<uint16_t> ListenOnFreePort(int socket) {
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* anyPlace = reinterpret_cast<sockaddr*>(&place);
    socklen_t size = sizeof place;
    if (bind(socket, anyPlace, size) != 0 || listen(socket, SOMAXCONN) != 0 ||
        getsockname(socket, anyPlace, &size) != 0)
        return Failed("gets no port", errno);
    return ntohs(place.sin_port);
}

Result<pid_t> Spawn(const Path& dataFolder, const std::vector<std::string>& events, int input, int socket) {
    std::vector<std::string> words{game::ProgramFolder() / "loft-server", "--bundled", "--data", dataFolder};
    for (const std::string& event : events) words.insert(words.end(), {"--event", event});
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, socket, server::kBundledSocket);
    posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    // Else the child would keep the lock on the player's folder, and whatever else the game has open.
    posix_spawn_file_actions_addclosefrom_np(&actions, server::kBundledSocket + 1);
    pid_t child = 0;
    const int error = posix_spawn(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) return Failed("can't be started", error);
    return child;
}

} // namespace

Result<std::unique_ptr<BundledServer>> BundledServer::Start(const Path& dataFolder,
                                                            const std::vector<std::string>& events) {
    std::array<int, 2> ends{};
    if (pipe2(ends.data(), O_CLOEXEC) != 0) return Failed("can't be started", errno);
    std::unique_ptr<BundledServer> server(new BundledServer);
    server->mLifeline = ends[1];

    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const Result<uint16_t> port = ListenOnFreePort(socket);
    const Result<pid_t> child = port ? Spawn(dataFolder, events, ends[0], socket) : port.Why();
    close(socket);
    close(ends[0]);
    if (!child) return child.Why();
    server->mPort = *port;
    server->mProcess = *child;
    return server;
}

BundledServer::~BundledServer() {
    close(mLifeline);
    if (mProcess == 0) return;
    const auto latest = std::chrono::steady_clock::now() + kTimeToEnd;
    while (std::chrono::steady_clock::now() < latest) {
        if (waitpid(mProcess, nullptr, WNOHANG) != 0) return;
        std::this_thread::sleep_for(1ms);
    }
    // All that it has confirmed is on the disk.
    kill(mProcess, SIGKILL);
    waitpid(mProcess, nullptr, 0);
}

std::string BundledServer::Address() const {
    return fmt::format("127.0.0.1:{}", mPort);
}

} // namespace app
