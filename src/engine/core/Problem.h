#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A mistake in content, and where it stands.
struct Problem {
    std::string file;
    int line = 0; ///< From 1; 0 when it concerns the whole file.
    std::string message;
    std::string column; ///< Its name, in a table.

    /// "file:line: message" or "file:line, column NAME: message"
    std::string ToString() const;
};

/// Hands the problem to this thread's newest `ProblemCollector`; without one it is logged.
void Report(Problem problem);

/// Gathers what is reported for as long as it lives. This is how checks and tests hear of bad content.
class ProblemCollector {
public:
    ProblemCollector();
    ~ProblemCollector();
    ProblemCollector(const ProblemCollector&) = delete;
    ProblemCollector& operator=(const ProblemCollector&) = delete;

    const std::vector<Problem>& Problems() const { return mProblems; }
    /// One line for each problem.
    std::string ToString() const;

private:
    friend void Report(Problem);

    ProblemCollector* mOuter;
    std::vector<Problem> mProblems;
};

/// The line, from 1, in which the byte at `offset` stands.
int LineAt(std::string_view text, size_t offset);

/// ` Did you mean "Normal"?` for the known word nearest to a mistyped one; empty when none is near.
std::string DidYouMean(std::string_view word, const std::vector<std::string_view>& known);

} // namespace engine
