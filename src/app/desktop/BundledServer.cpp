#include "app/desktop/BundledServer.h"

#include "engine/core/Log.h"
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

constexpr auto kTimeToStart = 45s;
constexpr auto kTimeToEnd = 3s;
/// From one start to the next.
constexpr std::chrono::steady_clock::duration kShortestPause = 1s;
constexpr std::chrono::steady_clock::duration kLongestPause = 1min;
/// What has run for so long doesn't fail by itself.
constexpr auto kLasting = 10min;

Failure Failed(std::string_view what, int error) {
    return Fail("The bundled server {}: {}.", what, std::generic_category().message(error));
}

/// Port 0 takes any that is free. Answers the port.
Result<uint16_t> ListenOn(uint16_t port, int socket) {
    // Else the connections that a former child has left keep its port for a minute.
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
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
    std::unique_ptr<BundledServer> server(new BundledServer(dataFolder, events));
    if (const Result<> started = server->StartChild(); !started) return started.Why();
    return server;
}

Result<> BundledServer::StartChild() {
    mStarted = mTended = Clock::now();
    mSilence = -kTimeToStart; // It is heard only once it is up.
    if (mLifeline >= 0) close(mLifeline);
    mLifeline = -1;
    std::array<int, 2> ends{};
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends.data()) != 0) return Failed("can't be started", errno);
    mLifeline = ends[0];

    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const Result<uint16_t> port = ListenOn(mPort, socket);
    const Result<pid_t> child = port ? Spawn(mDataFolder, mEvents, ends[1], socket) : port.Why();
    close(socket);
    close(ends[1]);
    if (!child) return child.Why();
    mPort = *port;
    mProcess = *child;
    return {};
}

void BundledServer::Tend(std::chrono::milliseconds patience) {
    const Clock::time_point now = Clock::now();
    // While we were stopped ourselves, the child may have been too.
    mSilence = HearsChild() ? Clock::duration() : mSilence + std::min<Clock::duration>(now - mTended, 1s);
    mTended = now;
    if (mProcess != 0 && waitpid(mProcess, nullptr, WNOHANG) == 0) {
        // Nobody else waits for it, so the id is still its own. All that it has confirmed is on the disk.
        if (mSilence > patience) kill(mProcess, SIGKILL);
        return;
    }
    mProcess = 0;
    if (now - mStarted < mPause) return;
    mPause = now - mStarted > kLasting ? kShortestPause : std::min(2 * mPause, kLongestPause);
    const Result<> started = StartChild();
    LogWarning("{}", started ? "The bundled server had ended, and is started again." : started.Reason());
}

bool BundledServer::HearsChild() const {
    std::array<char, 64> beats;
    return recv(mLifeline, beats.data(), beats.size(), MSG_DONTWAIT) > 0;
}

BundledServer::~BundledServer() {
    if (mLifeline >= 0) close(mLifeline);
    if (mProcess == 0) return;
    const auto latest = Clock::now() + kTimeToEnd;
    while (Clock::now() < latest) {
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
