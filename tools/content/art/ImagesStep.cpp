#include "content/art/ImagesStep.h"

#include "content/art/Drawing.h"
#include "content/art/Picture.h"
#include "engine/core/Problem.h"

namespace content {
namespace {

std::vector<Path> WriteImages(const Path& source, const SharedArt& shared, const Path& folder) {
    std::vector<Path> files;
    for (const Drawing& drawing : ReadDrawings(source, shared)) {
        Picture picture;
        if (!Succeeds([&] { picture = Picture::Render(drawing, shared); })) continue;
        const Path& file = files.emplace_back(folder / (drawing.name + ".png"));
        const auto written = engine::WriteFile(file, picture.ToPng());
        if (!written) engine::Report({file.string(), 0, written.Reason()});
    }
    return files;
}

} // namespace

void BuildImages(const Path& sources, const Path& output) {
    const Path art = sources.parent_path() / "art";
    const std::vector<Path> sharedFiles = SharedArtFiles(art);
    SharedArt shared;
    {
        const engine::ProblemCollector reportedByTheArtStep;
        shared = ReadSharedArt(sharedFiles);
        if (!reportedByTheArtStep.Problems().empty()) return;
    }

    std::vector<Job> jobs;
    for (const Path& file : FilesBelow(sources, ".svg")) {
        const Path name = file.lexically_relative(sources);
        const auto make = [&shared, file, folder = output / name.parent_path()] {
            return WriteImages(file, shared, folder);
        };
        jobs.emplace_back(Job{name.string(), sharedFiles, make}).sources.push_back(file);
    }
    Make(output, jobs);
}

} // namespace content
