/*
 * Answers HTTP requests on the loopback address from a thread of its own, with pages that the test
 * has chosen by words in the request. `Serve` takes one connection at a time, reads it whole,
 * notes it, answers and hangs up. The test's thread shares the pages and the noted requests with
 * it, both under `mLock`.
 */
#include "support/TranslationService.h"

#include <fmt/format.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

/// With its body; what has come by then if the game hangs up.
std::string ReadRequest(int socket) {
    constexpr std::string_view kLength = "Content-Length: ";
    std::string request;
    size_t end = std::string::npos;
    for (char byte = 0; request.size() < end && recv(socket, &byte, 1, 0) == 1;) {
        request += byte;
        if (end != std::string::npos || !request.ends_with("\r\n\r\n")) continue;
        const size_t length = request.find(kLength);
        // The body's length is added to what has been read: 120 bytes of headers and a length of
        // 30 end at 150. Without a length the end is here, and the loop stops. `stoul` ignores
        // what follows the digits.
        end = request.size() + (length == std::string::npos ? 0 : std::stoul(request.substr(length + kLength.size())));
    }
    return request;
}

} // namespace

TranslationService::TranslationService() : mListener(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(mListener, reinterpret_cast<sockaddr*>(&address), size);
    // The port was left at 0, so the system picked a free one, which is read back here.
    getsockname(mListener, reinterpret_cast<sockaddr*>(&address), &size);
    mPort = ntohs(address.sin_port);
    listen(mListener, 8);
    mThread = std::thread([this] { Serve(); });
}

TranslationService::~TranslationService() {
    // Wakes the thread from `accept`, which then fails and ends its loop. The socket is closed
    // only after the join, so that its number can't be reused while the thread still has it.
    shutdown(mListener, SHUT_RDWR);
    mThread.join();
    close(mListener);
}

std::string TranslationService::Address() const {
    return fmt::format("http://127.0.0.1:{}", mPort);
}

void TranslationService::Answer(const std::string& words, std::string body, int status) {
    const std::scoped_lock lock(mLock);
    mPages[words] = {std::move(body), status};
}

std::vector<std::string> TranslationService::TakeRequests() {
    const std::scoped_lock lock(mLock);
    return std::exchange(mRequests, {});
}

void TranslationService::Serve() {
    for (int game = accept(mListener, nullptr, nullptr); game >= 0; game = accept(mListener, nullptr, nullptr)) {
        const std::string answer = AnswerTo(ReadRequest(game));
        // Without the flag, a game that has already hung up would end the whole test by a signal.
        send(game, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(game);
    }
}

std::string TranslationService::AnswerTo(const std::string& request) {
    const std::scoped_lock lock(mLock);
    mRequests.push_back(request);
    Page page{"", 200};
    for (const auto& [words, answer] : mPages) {
        // The search goes on after a match, so the last page that fits wins. If none fits, the
        // answer is an empty page with status 200.
        if (request.find(words) != std::string::npos) page = answer;
    }
    return fmt::format("HTTP/1.1 {} So\r\nConnection: close\r\nContent-Length: {}\r\n\r\n{}", page.status,
                       page.body.size(), page.body);
}
