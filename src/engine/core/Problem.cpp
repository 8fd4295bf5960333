/*
 * Routes mistakes to where they are heard and words them for a person. `Report` shortens an
 * overlong message, then hands the problem to the collector that `gCollector` names on this
 * thread, or to the log. Collectors nest: each remembers the one it displaced, and the outer one
 * hears nothing until the inner one ends.
 */
#include "engine/core/Problem.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <cctype>
#include <numeric>
#include <utility>

namespace engine {
namespace {

thread_local ProblemCollector* gCollector = nullptr;

// Keeps one row of the edit table instead of all: `row[i]` is the cost of turning the letters of
// `a` read so far into the first `i` of `b`, and `diagonal` saves the value about to be
// overwritten. "cat" to "Cart" costs 1, as case is free.
size_t EditDistance(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return std::tolower(static_cast<unsigned char>(c)); };
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (const char letter : a) {
        size_t diagonal = row[0]++;
        for (size_t i = 1; i < row.size(); ++i) {
            const size_t replaced = diagonal + (lower(letter) == lower(b[i - 1]) ? 0 : 1);
            diagonal = std::exchange(row[i], std::min({replaced, row[i] + 1, row[i - 1] + 1}));
        }
    }
    return row.back();
}

} // namespace

std::string Problem::ToString() const {
    // The reason of a `Result` may name the file itself, and the line.
    if (!file.empty() && message.starts_with(file + ':')) return message;
    if (!column.empty()) return fmt::format("{}:{}, column {}: {}", file, line, column, message);
    return line > 0 ? fmt::format("{}:{}: {}", file, line, message) : fmt::format("{}: {}", file, message);
}

void Report(Problem problem) {
    // Messages quote content, which may be megabytes of nonsense.
    if (size_t end = 1000; problem.message.size() > end) {
        while (end > 0 && (problem.message[end] & 0xc0) == 0x80) --end; // Not inside a letter.
        problem.message.replace(end, std::string::npos, "...");
    }
    if (gCollector) gCollector->mProblems.push_back(std::move(problem));
    else Log(LogLevel::Error, problem.ToString());
}

ProblemCollector::ProblemCollector() : mOuter(std::exchange(gCollector, this)) {}

ProblemCollector::~ProblemCollector() {
    // Collectors must end in the reverse order of their beginning, or this is left naming a dead
    // one.
    gCollector = mOuter;
}

std::string ProblemCollector::ToString() const {
    std::string lines;
    for (const Problem& problem : mProblems) lines += problem.ToString() + '\n';
    return lines;
}

int LineAt(std::string_view text, size_t offset) {
    return 1 + static_cast<int>(std::ranges::count(text.substr(0, offset), '\n'));
}

std::string DidYouMean(std::string_view word, const std::vector<std::string_view>& known) {
    constexpr size_t kLongestWord = 80;
    if (word.size() > kLongestWord) return "";
    // One more than the largest distance accepted: 4 letters allow 2 edits, 12 allow 4. Each hit
    // lowers it, so among equals the first known word wins.
    size_t limit = std::max<size_t>(2, word.size() / 3) + 1;
    std::string_view nearest;
    for (const std::string_view candidate : known) {
        if (const size_t distance = EditDistance(word, candidate); distance < limit) {
            limit = distance;
            nearest = candidate;
        }
    }
    return nearest.empty() ? "" : fmt::format(" Did you mean \"{}\"?", nearest);
}

} // namespace engine
