#include "server/Journal.h"

#include <fmt/format.h>

#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <unistd.h>

namespace server {
namespace {

using namespace std::chrono_literals;

constexpr size_t kMostAlike = 10; ///< That wait at the same time.
/// Strangers' lines fill a disk at a walking pace.
constexpr auto kPauseForEachLine = 100ms;
constexpr auto kPatienceAtTheEnd = 1s;

/// What comes before the first colon, without numbers: only our own words, and so only a few kinds.
std::string KindOf(std::string_view line) {
    std::string kind(line.substr(0, line.find(':')));
    std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
    return kind;
}

/// A stranger's words must neither command the terminal nor fill it.
std::string Tamed(std::string_view line) {
    constexpr size_t kLongest = 300;
    std::string tamed(line.substr(0, kLongest));
    std::ranges::replace_if(tamed, [](char c) { return c < ' ' || c > '~'; }, '?');
    return tamed;
}

/// As far as somebody takes it.
void WriteAll(int descriptor, std::string_view text) {
    while (!text.empty()) {
        const ssize_t written = write(descriptor, text.data(), text.size());
        if (written >= 0) text.remove_prefix(static_cast<size_t>(written));
        else if (errno != EINTR) return;
    }
}

} // namespace

struct Journal::Queue {
    std::mutex mutex;
    std::condition_variable changed;
    std::string text;
    std::map<std::string, size_t> counts; ///< Of the waiting lines, by their kind.
    bool isClosing = false;
    bool isClosed = false;

    void WriteUntilClosed(int descriptor);
    std::string TakeText();
};

Journal::Journal(int descriptor) : mQueue(std::make_shared<Queue>()) {
    std::thread([queue = mQueue, descriptor] { queue->WriteUntilClosed(descriptor); }).detach();
}

Journal::~Journal() {
    std::unique_lock lock(mQueue->mutex);
    mQueue->isClosing = true;
    mQueue->changed.notify_all();
    mQueue->changed.wait_for(lock, kPatienceAtTheEnd, [this] { return mQueue->isClosed; });
}

void Journal::Write(std::string_view line) {
    {
        const std::scoped_lock lock(mQueue->mutex);
        if (++mQueue->counts[KindOf(line)] > kMostAlike) return;
        mQueue->text += Tamed(line) + '\n';
    }
    mQueue->changed.notify_all();
}

std::string Journal::Queue::TakeText() {
    for (const auto& [kind, count] : counts) {
        if (count > kMostAlike) text += fmt::format("{} more like \"{}\"\n", count - kMostAlike, Tamed(kind));
    }
    counts.clear();
    return std::exchange(text, {});
}

void Journal::Queue::WriteUntilClosed(int descriptor) {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isClosing || !text.empty(); });
        if (text.empty()) break;
        const std::string lines = TakeText();
        lock.unlock();
        WriteAll(descriptor, lines);
        lock.lock();
        changed.wait_for(lock, std::ranges::count(lines, '\n') * kPauseForEachLine, [this] { return isClosing; });
    }
    isClosed = true;
    changed.notify_all();
}

} // namespace server
