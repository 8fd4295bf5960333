/*
 * Keeps folders of generated files up to date by means of a ledger, a text file in each folder
 * that holds a fingerprint and the output files of every job. `Make` compares the stored
 * fingerprints with new ones, runs the stale jobs on several threads, removes files that the new
 * ledger doesn't name, and writes the ledger last. Problems pass through nested collectors:
 * `Succeeds` uses them to judge one job and hands them on, and `InParallel` holds them back until
 * its threads are done.
 */
#include "content/Make.h"

#include "engine/core/Log.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <set>
#include <thread>

namespace content {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kLedgerName = ".made";

/// What a job made, and from which state of its sources.
struct Made {
    std::string fingerprint;
    std::vector<Path> files;
};

/// By job name. In its file each is a line: name, fingerprint and files, parted by tabs.
using Ledger = std::map<std::string, Made>;

// A line with fewer than two fields is skipped, and a job without an entry counts as stale. Files
// are stored relative to `folder`: the fields icons, 1f and a.png give the job icons the
// fingerprint 1f and the file folder/a.png.
Ledger ParseLedger(std::string_view text, const Path& folder) {
    Ledger ledger;
    for (const std::string_view line : engine::Split(text, '\n')) {
        const auto fields = engine::Split(line, '\t');
        if (fields.size() < 2) continue;
        Made& made = ledger[std::string(fields[0])];
        made.fingerprint = fields[1];
        for (const std::string_view file : std::span(fields).subspan(2)) made.files.push_back(folder / file);
    }
    return ledger;
}

// The map is sorted by name, so unchanged jobs give the same text, which `Make` can compare with
// the old one.
std::string LedgerText(const Ledger& ledger, const Path& folder) {
    std::string text;
    for (const auto& [name, made] : ledger) {
        text += name + '\t' + made.fingerprint;
        for (const Path& file : made.files) text += '\t' + file.lexically_relative(folder).string();
        text += '\n';
    }
    return text;
}

// Path, size and time stand for the contents, which are not read. A missing file doesn't throw but
// adds error values, so the state changes when it comes back.
std::string StateOf(std::span<const Path> files) {
    std::string state;
    for (const Path& file : files) {
        std::error_code missing;
        state += fmt::format("{} {} {}\n", file.string(), fs::file_size(file, missing),
                             fs::last_write_time(file, missing).time_since_epoch().count());
    }
    return state;
}

std::string Fingerprint(const Job& job) {
    // The tool's code counts, not its program file, which is linked anew with each change of the engine.
    static const std::string tool = StateOf(FilesBelow(CONTENT_TOOL_FOLDER));
    // A code folder replaces the whole tool here, so changes elsewhere in the tool leave the job
    // fresh.
    const std::string code =
        job.codeFolder.empty() ? tool : StateOf(FilesBelow(Path(CONTENT_TOOL_FOLDER) / job.codeFolder));
    return fmt::format("{:x}", std::hash<std::string>{}(code + StateOf(job.sources)));
}

/// A power cut can leave files without a byte.
bool HasBytes(const Path& file) {
    // A job that wrote an empty file would be stale at each run.
    std::error_code missing;
    const auto size = fs::file_size(file, missing);
    return !missing && size > 0;
}

// An unknown or failed job has an empty fingerprint, which matches none. A job that made no files
// is judged by its fingerprint alone.
bool IsFresh(const Made& made, const std::string& fingerprint) {
    return made.fingerprint == fingerprint && std::ranges::all_of(made.files, HasBytes);
}

// Paths are compared in normal form, since a/./b and a/b name the same file. A failed job has no
// files in the ledger, so what it left is removed too. Emptied folders stay.
void RemoveOrphans(const Path& folder, const Ledger& ledger) {
    std::set<Path> wanted{(folder / kLedgerName).lexically_normal()};
    for (const auto& [name, made] : ledger) {
        for (const Path& file : made.files) wanted.insert(file.lexically_normal());
    }
    for (const Path& file : FilesBelow(folder)) {
        std::error_code error;
        if (!wanted.contains(file.lexically_normal())) fs::remove(file, error);
        if (error) engine::Report({file.string(), 0, "can't be removed: " + error.message()});
    }
}

} // namespace

void Make(const Path& folder, std::span<const Job> jobs) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) return engine::Report({folder.string(), 0, "can't be made: " + error.message()});

    const Path ledgerFile = folder / kLedgerName;
    const auto stored = engine::ReadFile(ledgerFile);
    const std::string oldText = stored ? *stored : "";
    // This starts empty, so a job that is no longer asked for loses its entry, and with it its
    // files.
    Ledger ledger;
    std::vector<const Job*> stale;
    Ledger old = ParseLedger(oldText, folder);
    for (const Job& job : jobs) {
        const std::string fingerprint = Fingerprint(job);
        const bool isFresh = IsFresh(old[job.name], fingerprint);
        ledger[job.name] = isFresh ? old[job.name] : Made{fingerprint, {}};
        if (!isFresh) stale.push_back(&job);
    }

    if (!stale.empty()) engine::LogInfo("{}: making {} of {}", folder.filename().string(), stale.size(), jobs.size());
    // All entries exist by now. Each thread changes just its own, and the map keeps its shape.
    InParallel(stale.size(), [&](size_t index) {
        Made& made = ledger.at(stale[index]->name);
        if (!Succeeds([&] { made.files = stale[index]->make(); })) made = {};
    });

    RemoveOrphans(folder, ledger);
    if (const std::string text = LedgerText(ledger, folder); text != oldText) {
        const auto written = engine::WriteFile(ledgerFile, text);
        if (!written) engine::Report({ledgerFile.string(), 0, written.Reason()});
    }
}

// The threads draw indices from one counter, so a slow index doesn't hold up the rest. Each index
// has its own slot in `problems`, read only after all threads have joined. `work` must not throw,
// since an exception that leaves a thread ends the program.
void InParallel(size_t count, const std::function<void(size_t)>& work) {
    std::vector<std::vector<engine::Problem>> problems(count);
    std::atomic<size_t> next = 0;
    const auto workOff = [&] {
        for (size_t index = next++; index < count; index = next++) {
            const engine::ProblemCollector collector;
            work(index);
            problems[index] = collector.Problems();
        }
    };
    // Three indices on 8 cores take 3 threads, and 20 take 8. hardware_concurrency may answer 0,
    // hence the 1. Without an index no thread starts.
    std::vector<std::thread> threads(std::min<size_t>(count, std::max(1U, std::thread::hardware_concurrency())));
    for (std::thread& thread : threads) thread = std::thread(workOff);
    for (std::thread& thread : threads) thread.join();
    for (const auto& ofOneIndex : problems) std::ranges::for_each(ofOneIndex, engine::Report);
}

bool Succeeds(const std::function<void()>& work) {
    // The inner function ends the collector before the problems are reported again, so that they
    // reach the listener outside it.
    const std::vector<engine::Problem> problems = [&] {
        const engine::ProblemCollector collector;
        work();
        return collector.Problems();
    }();
    std::ranges::for_each(problems, engine::Report);
    return problems.empty();
}

std::vector<Path> FilesBelow(const Path& folder, std::string_view ending) {
    std::vector<Path> files;
    std::error_code missing;
    for (const auto& entry : fs::recursive_directory_iterator(folder, missing)) {
        if (entry.is_regular_file() && entry.path().native().ends_with(ending)) files.push_back(entry.path());
    }
    // Fingerprints depend on the order of the files, and a directory is listed in no certain one.
    std::ranges::sort(files);
    return files;
}

} // namespace content
