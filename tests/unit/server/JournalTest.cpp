/*
 * Gives a journal a pipe that is already full, floods it from the test's thread and only then
 * reads what arrived. The writer must not be held up, the one line that matters must come through,
 * and the flood must shrink to a few lines.
 */
#include "server/Journal.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <unistd.h>

namespace server {
namespace {

using namespace std::chrono_literals;

/// What comes out of a pipe until it holds all these words, or nothing more comes.
std::string ReadUntil(int pipe, const std::vector<std::string_view>& words) {
    const auto isThere = [](const std::string& text) {
        return [&](std::string_view each) { return text.find(each) != text.npos; };
    };
    std::string text;
    std::array<char, 4096> piece;
    pollfd place{.fd = pipe, .events = POLLIN};
    // Looks through the whole text again after each piece, as words may be split between two. A
    // timeout of 20 seconds or an error ends the loop, and a failed read adds nothing.
    while (!std::ranges::all_of(words, isThere(text)) && poll(&place, 1, 20'000) == 1)
        text.append(piece.data(), static_cast<size_t>(std::max<ssize_t>(read(pipe, piece.data(), piece.size()), 0)));
    return text;
}

TEST(ServerJournalTest, NeitherAPausedTerminalNorAFloodOfStrangersHoldsUpTheServerOrHidesWhatMatters) {
    std::array<int, 2> ends{}; // They stay open, since the journal's thread may outlive this test.
    ASSERT_EQ(pipe(ends.data()), 0);
    // Without O_NONBLOCK the write that finds the pipe full would hang here. It is cleared again
    // below, so that the journal's writes do block, as on a paused terminal.
    fcntl(ends[1], F_SETFL, O_NONBLOCK);
    while (write(ends[1], "x", 1) == 1) continue;
    fcntl(ends[1], F_SETFL, 0);

    const auto start = std::chrono::steady_clock::now();
    {
        Journal journal(ends[1]);
        const auto flood = [&] {
            for (int peer = 0; peer < 10'000; ++peer) journal.Write(fmt::format("Peer {} is dropped: \x1b[2J", peer));
        };
        flood();
        journal.Write("The store has failed: full");
        flood();
    }
    // The journal's destructor has run by now, so the limit covers closing it too.
    EXPECT_LT(std::chrono::steady_clock::now() - start, 20s);

    // The escape character arrives as "?", and similar lines are summed up by their text without
    // the digits, hence the two spaces after "Peer".
    const std::vector<std::string_view> expected{"Peer 0 is dropped: ?[2J\n", "\nThe store has failed: full\n",
                                                 " more like \"Peer  is dropped\"\n"};
    const std::string text = ReadUntil(ends[0], expected);
    for (const std::string_view words : expected) EXPECT_NE(text.find(words), text.npos) << words;
    EXPECT_LT(std::ranges::count(text, '\n'), 50);
}

} // namespace
} // namespace server
