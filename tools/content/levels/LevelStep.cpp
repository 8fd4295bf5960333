/*
 * Turns each level among the sources into a JSON file of the same name, after reading it with the
 * game's own code, so that a level that can't be read is reported and gets no job.
 */
#include "content/levels/LevelStep.h"

#include "content/Make.h"
#include "engine/core/Problem.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/puzzle/board/level/LevelFile.h"

namespace content {

using namespace engine;

void BuildLevels(const Path& sources, const Path& output) {
    std::vector<Job> jobs;
    std::set<Path> made;
    for (const Path& source : FilesBelow(sources)) {
        if (source.extension() != ".level" && source.extension() != ".json") continue;
        const Path file = (output / source.filename()).replace_extension(".json");
        const Result<game::Level> level = game::ReadLevelFromDisk(source);
        // "7.level" and "7.json" would both become "7.json": the second one found is refused. An
        // unreadable file doesn't claim the name.
        if (!level || !made.insert(file).second) {
            Report({source.string(), 0, level ? "another file has this level's number." : level.Reason()});
            continue;
        }

        // A finished JSON file was parsed above just as a check, and its text goes on unchanged.
        const std::string json = source.extension() == ".json" ? *ReadFile(source) : game::WriteLevel(*level);
        const auto write = [file, json] {
            if (const Result<> written = WriteFile(file, json); !written) Report({file.string(), 0, written.Reason()});
            return std::vector{file};
        };
        // The game's own code makes the text, so the text itself tells whether the file is stale.
        jobs.push_back({fmt::format("{} {:x}", file.filename().string(), std::hash<std::string>{}(json)), {}, write});
    }
    Make(output, jobs);
}

} // namespace content
