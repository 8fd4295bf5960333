/*
 * Brings the videos of the films up to date in two stages. First the props, which are the films'
 * own art and sounds, are made as a single job; if that fails, no film is shot. Then each template
 * becomes a job whose sources are those of the props, the template and its animation, and the two
 * film folders are made side by side.
 */
#include "content/films/FilmStep.h"

#include "content/Process.h"
#include "content/art/ArtStep.h"
#include "content/art/Drawing.h"
#include "content/sound/SoundStep.h"
#include "engine/core/Problem.h"
#include "game/packages/BundleManifest.h"

namespace content {
namespace {

/// Films take long, so of this tool's code only theirs makes them stale.
constexpr std::string_view kCodeFolder = "films";
/// The props are cut from this drawing.
constexpr std::string_view kTown = "images/story.svg";

std::vector<Path> SharedSources(const Path& films) {
    std::vector<Path> files = FilesBelow(films / "art");
    std::ranges::copy(FilesBelow(films / "sound"), std::back_inserter(files));
    return files;
}

std::vector<Path> MakeProps(const Path& sources, const Path& output) {
    std::vector<Path> shared = SharedArtFiles(sources / "art");
    shared.push_back(sources / kTown);
    BuildArtWith(shared, sources / "films/art", output / "art");
    BuildSound(sources / "films/sound", output / "sound");
    return FilesBelow(output);
}

/// Each template in "films/FOLDER" becomes a video in "FOLDER".
std::vector<Job> FilmJobs(const Path& sources, const Path& made, const Path& folder) {
    std::vector<Job> jobs;
    for (const Path& film : FilesBelow(sources / "films" / folder, ".prefab")) {
        const Path video = made / folder / film.filename().replace_extension(".mp4");
        const auto shoot = [=] {
            // `/proc/self/exe` is this very program on Linux, and the five words after it are what
            // `main` expects for a film.
            const auto shot =
                RunProgram({"/proc/self/exe", "film", sources, made, film.lexically_relative(sources), video});
            if (!shot) engine::Report({film.string(), 0, shot.Reason()});
            return std::vector{video};
        };
        Job& job = jobs.emplace_back(Job{film.stem(), SharedSources(sources / "films"), shoot, kCodeFolder});
        // Beside "NAME.prefab" goes "NAME.anim", so a change to either makes this film stale and
        // leaves the others as they are.
        job.sources.insert(job.sources.end(), {film, Path(film).replace_extension(".anim")});
    }
    return jobs;
}

} // namespace

void BuildFilms(const Path& sources, const Path& made) {
    const auto makeProps = [&] { return MakeProps(sources, made / "films"); };
    const std::array props{Job{"props", SharedSources(sources / "films"), makeProps, kCodeFolder}};
    if (!Succeeds([&] { Make(made / "films", props); })) return;

    const std::array<Path, 2> folders{"videoclips", "episodes"};
    std::array jobs{FilmJobs(sources, made, folders[0]), FilmJobs(sources, made, folders[1])};
    // The manifest is written afterwards, and this keeps it from counting as left over.
    const auto manifest = [&] { return std::vector{made / folders[0] / game::BundleManifest::kFileName}; };
    jobs[0].push_back({"manifest", {}, manifest, kCodeFolder});
    // `jobs` and `folders` go by the same index. Each `Make` gets its own folder, so that neither
    // counts the other's videos as left over.
    InParallel(folders.size(), [&](size_t index) { Make(made / folders[index], jobs[index]); });
}

} // namespace content
