#pragma once

#include "engine/core/Files.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace content {

using engine::Path;

/// Turns some source files into some output files.
struct Job {
    /// One line, unique among the jobs of its folder.
    std::string name;
    /// The job runs again when one of these changes, comes or goes, or when this tool changes.
    std::vector<Path> sources;
    /// Runs on any thread, beside other jobs, and answers the files that it wrote.
    /// A job that reports a `Problem` has failed, and the next run tries it again.
    std::function<std::vector<Path>()> make;
    /// Narrows "this tool" to one folder of its code.
    std::string_view codeFolder;
};

/// Brings `folder` up to date: runs the stale jobs in parallel, then removes every file below it
/// that no job made. So each step needs a folder of its own.
void Make(const Path& folder, std::span<const Job> jobs);

/// Calls `work` with each index below `count`, on all cores, and waits.
/// Their problems are then reported on the caller's thread, in the order of the indices.
void InParallel(size_t count, const std::function<void(size_t)>& work);

/// Runs `work` and tells whether it reported no problem. Those that it reported are handed on.
bool Succeeds(const std::function<void()>& work);

/// The files below `folder` whose names end in `ending` (".svg"), sorted. A missing folder has none.
std::vector<Path> FilesBelow(const Path& folder, std::string_view ending = "");

} // namespace content
