/*
 * Runs the content and shader checks, or prints the guide to the tables. The exit code tells a
 * calling script the result: 0 for no mistakes or the guide, 1 for mistakes, 2 for a wrong command
 * line.
 */
#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "inspect/ContentCheck.h"
#include "inspect/Guide.h"

#include <algorithm>

int main(int argc, char** argv) {
    const std::vector<std::string_view> words(argv + 1, argv + argc);
    if (words.size() == 1 && words[0] == "guide") {
        fmt::print("{}", inspect::TablesGuide());
        return 0;
    }
    // The size is tested first, so `words[0]` isn't read when there are no words.
    if (words.size() < 2 || words[0] != "check") {
        engine::LogError("Usage: inspect-tool check <folder of made content> <content folder> ...\n"
                         "       inspect-tool guide\n"
                         "Of two folders that have a file, the later gives it.");
        return 2;
    }

    // Stays alive until both checks are done.
    const engine::Engine engine({.contentFolders = {words.begin() + 1, words.end()}});
    std::vector<engine::Problem> problems = inspect::CheckContent();
    std::ranges::copy(inspect::CheckShaders(), std::back_inserter(problems));
    for (const engine::Problem& problem : problems) fmt::print("{}\n", problem.ToString());
    fmt::print("content: {} {}\n", problems.size(), problems.size() == 1 ? "mistake" : "mistakes");
    return problems.empty() ? 0 : 1;
}
