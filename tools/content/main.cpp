/*
 * Picks one of three jobs by the first argument: a full build, the shooting of one film, or the
 * packs a page starts with. A build runs the steps for the single folders in parallel, then zips
 * the packages, shoots the films and writes the manifest of the videos. It collects the problems
 * on the way and prints them at the end, so that one run can show several. The exit code is 0 for
 * success, 1 for a failure and 2 for wrong usage.
 */
#include "content/Make.h"
#include "content/art/ArtStep.h"
#include "content/art/ImagesStep.h"
#include "content/films/Film.h"
#include "content/films/FilmStep.h"
#include "content/fonts/FontsStep.h"
#include "content/levels/LevelStep.h"
#include "content/packages/PackageStep.h"
#include "content/packages/StartPack.h"
#include "content/sound/SoundStep.h"
#include "engine/core/Log.h"
#include "engine/core/Problem.h"

#include <array>

namespace {

using engine::Path;

/// Makes `<output folder>/<folder>` from `<content folder>/<folder>`.
struct Step {
    const char* folder;
    void (*build)(const Path& sources, const Path& output);
};

// These run at the same time, so none may need what another makes.
constexpr std::array kSteps{
    Step{"art", content::BuildArt},       Step{"fonts", content::BuildFonts}, Step{"levels", content::BuildLevels},
    Step{"images", content::BuildImages}, Step{"sound", content::BuildSound}, Step{"site", content::BuildSitePictures},
};

} // namespace

int main(int argc, char** argv) {
    if (argc == 6 && std::string_view(argv[1]) == "film") {
        const engine::Result<> shot = content::Film::Shoot(argv[2], argv[3], argv[4], argv[5]);
        if (!shot) engine::LogError("{}", shot.Reason());
        return shot ? 0 : 1;
    }
    if (argc == 5 && std::string_view(argv[1]) == "start") {
        const Path folder = argv[4];
        for (const auto& [file, letters] :
             {std::pair{"start.pack", game::Letters::Few}, {"start_letters.pack", game::Letters::Many}}) {
            const engine::Result<> written = content::WriteStartPack(argv[2], argv[3], folder / file, letters);
            if (!written) engine::LogError("{}", written.Reason());
            if (!written) return 1;
        }
        return 0;
    }
    if (argc != 4 || std::string_view(argv[1]) != "build") {
        engine::LogError("Usage: content-tool build <content folder> <output folder>\n"
                         "       content-tool film <content folder> <output folder> <template> <video>\n"
                         "       content-tool start <content folder> <output folder> <page folder>");
        return 2;
    }
    const Path sources = argv[2];
    const Path output = argv[3];
    if (!std::filesystem::is_directory(sources)) {
        engine::LogError("{}: no such folder", sources.string());
        return 1;
    }
    // An output folder that doesn't exist yet gives false here and no exception, so the build goes
    // on.
    if (std::error_code missing; std::filesystem::equivalent(sources, output, missing)) {
        engine::LogError("The output needs a folder of its own: what this tool didn't make there is removed.");
        return 1;
    }

    const engine::ProblemCollector collector;
    content::InParallel(kSteps.size(), [&](size_t index) {
        const Step& step = kSteps[index];
        step.build(sources / step.folder, output / step.folder);
    });
    // Comes after the steps above, as packages take their files from the output folder where a
    // step has made them.
    content::BuildPackages(sources, output, output / "assetbundles");
    const bool hasFilms = std::filesystem::is_directory(sources / "films");
    // Film runs load what was made above, so after a problem they are skipped.
    if (hasFilms && collector.Problems().empty()) content::BuildFilms(sources, output);
    content::BuildVideoManifest(output / "videoclips");
    for (const engine::Problem& problem : collector.Problems()) engine::LogError("{}", problem.ToString());
    return collector.Problems().empty() ? 0 : 1;
}
