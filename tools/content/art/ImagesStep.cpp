/*
 * Draws each SVG below a folder as a picture of its own, in WebP or PNG. BuildEach reads the
 * common shared art, finds for each folder what else its pictures share, and hands Make one job
 * for each SVG. The jobs keep references to that art and to the format, so they must run before
 * BuildEach returns.
 */
#include "content/art/ImagesStep.h"

#include "content/art/Drawing.h"
#include "content/art/Picture.h"
#include "content/art/Webp.h"
#include "engine/core/Problem.h"

#include <map>

namespace content {
namespace {

struct Format {
    std::string_view extension;
    // Takes a Picture that may be changed, because ToPng is not const.
    std::function<std::string(Picture&)> write;
};

std::vector<Path> WriteImages(const Path& source, const SharedArt& shared, const Path& folder, const Format& format) {
    std::vector<Path> files;
    for (const Drawing& drawing : ReadDrawings(source, shared)) {
        // A copy has no pixels until its original is looked up, which happens for atlases alone.
        if (!drawing.original.empty()) {
            engine::Report({source.string(), 1, "data-of repeats sprites only in an atlas, in art/"});
            continue;
        }
        Picture picture;
        if (!Succeeds([&] { picture = Picture::Render(drawing, shared); })) continue;
        const Path& file = files.emplace_back(folder / fmt::format("{}{}", drawing.name, format.extension));
        const auto written = engine::WriteFile(file, format.write(picture));
        if (!written) engine::Report({file.string(), 0, written.Reason()});
    }
    return files;
}

/// The SVG files whose ids and classes pictures may use.
struct Shared {
    std::vector<Path> files;
    SharedArt art;
};

/// The pictures in a folder "story", and in those below it, also share a file "story.svg" beside it.
Shared SharedInFolder(const Path& folder, const Path& sources, const Shared& byAll) {
    // Climbs until a folder has such a file, and the nearest wins: pictures in story/night use
    // story/night.svg if it exists, else story.svg, but never both. The folder must be sources or
    // lie below it, or the climb would miss its end.
    if (folder == sources) return byAll;
    // Appended, not put in place of an extension, so a folder "part1.5" finds "part1.5.svg".
    const Path own = folder.native() + ".svg";
    if (!std::filesystem::exists(own)) return SharedInFolder(folder.parent_path(), sources, byAll);
    Shared shared = byAll;
    shared.files.push_back(own);
    shared.art = ReadSharedArt(shared.files);
    return shared;
}

void BuildEach(const Path& sources, const Path& output, const Format& format) {
    Shared byAll{SharedArtFiles(sources.parent_path() / "art"), {}};
    {
        const engine::ProblemCollector reportedByTheArtStep;
        byAll.art = ReadSharedArt(byAll.files);
        if (!reportedByTheArtStep.Problems().empty()) return;
    }

    std::map<Path, Shared> sharedInFolder;
    std::vector<Job> jobs;
    for (const Path& file : FilesBelow(sources, ".svg")) {
        // An SVG beside a folder of the same name is shared by that folder, and is no picture
        // itself.
        if (std::filesystem::is_directory(Path(file).replace_extension())) continue;
        const Path folder = file.parent_path();
        if (!sharedInFolder.contains(folder)) sharedInFolder[folder] = SharedInFolder(folder, sources, byAll);
        // Elements of a map stay in place while it grows, so the jobs can hold this reference.
        const Shared& shared = sharedInFolder[folder];
        const Path name = file.lexically_relative(sources);
        // The file and its folder are copied, as both variables end with each turn of the loop.
        const auto make = [&shared, &format, file, made = output / name.parent_path()] {
            return WriteImages(file, shared.art, made, format);
        };
        jobs.emplace_back(Job{name.string(), shared.files, make}).sources.push_back(file);
    }
    Make(output, jobs);
}

} // namespace

void BuildImages(const Path& sources, const Path& output) {
    BuildEach(sources, output,
              {".webp", [](const Picture& picture) { return ToWebp(picture.ToImage(), Colours::Close); }});
}

void BuildSitePictures(const Path& sources, const Path& output) {
    BuildEach(sources, output, {".png", &Picture::ToPng});
}

} // namespace content
