#include "content/art/ImagesStep.h"

#include "content/art/Drawing.h"
#include "content/art/Picture.h"
#include "content/art/Webp.h"
#include "engine/core/Problem.h"

namespace content {
namespace {

struct Format {
    std::string_view extension;
    std::function<std::string(Picture&)> write;
};

std::vector<Path> WriteImages(const Path& source, const SharedArt& shared, const Path& folder, const Format& format) {
    std::vector<Path> files;
    for (const Drawing& drawing : ReadDrawings(source, shared)) {
        Picture picture;
        if (!Succeeds([&] { picture = Picture::Render(drawing, shared); })) continue;
        const Path& file = files.emplace_back(folder / fmt::format("{}{}", drawing.name, format.extension));
        const auto written = engine::WriteFile(file, format.write(picture));
        if (!written) engine::Report({file.string(), 0, written.Reason()});
    }
    return files;
}

void BuildEach(const Path& sources, const Path& output, const Format& format) {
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
        const auto make = [&shared, &format, file, folder = output / name.parent_path()] {
            return WriteImages(file, shared, folder, format);
        };
        jobs.emplace_back(Job{name.string(), sharedFiles, make}).sources.push_back(file);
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
