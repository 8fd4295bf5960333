/*
 * Turns a folder of SVG sprites into atlases: packed WebP pages, and an XML text that tells where
 * each sprite lies on them. Reading comes first and covers the whole folder, because sprite names
 * must be unique across atlases and a copy may repeat a sprite of another one. A mistake found
 * there stops the step before a page is made. After that each atlas becomes one job for Make,
 * which renders, packs and writes it from the drawings and the shared art.
 */
#include "content/art/ArtStep.h"

#include "content/art/Drawing.h"
#include "content/art/Packing.h"
#include "content/art/Picture.h"
#include "content/art/Webp.h"
#include "engine/core/Problem.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>

namespace content {
namespace {

/// Whose sprites are tinted, or stretched over the whole screen.
constexpr std::array<std::string_view, 2> kExactAtlases{"particles", "ui"};

struct Atlas {
    std::vector<Path> sources;
    std::vector<Drawing> drawings;
};

using Atlases = std::map<std::string, Atlas>;

/// Their originals may lie in any atlas.
void RepeatOriginals(Atlases& atlases) {
    // Copies are left out of this list, so a data-of that names another copy is reported as if
    // there were no such sprite.
    std::map<std::string, Drawing> originals;
    std::vector<std::string_view> names;
    for (const auto& [name, atlas] : atlases) {
        for (const Drawing& drawing : atlas.drawings) {
            if (!drawing.original.empty()) continue;
            originals.emplace(drawing.name, drawing);
            names.push_back(drawing.name);
        }
    }
    for (auto& [name, atlas] : atlases) {
        for (Drawing& copy : atlas.drawings) {
            if (copy.original.empty()) continue;
            const auto original = originals.find(copy.original);
            const auto repeated = original == originals.end()
                                      ? engine::Fail("there is no sprite \"{}\" to repeat.{}", copy.original,
                                                     engine::DidYouMean(copy.original, names))
                                      : copy.Repeat(original->second);
            if (!repeated) engine::Report({copy.file.string(), 1, repeated.Reason()});
            else atlas.sources.push_back(original->second.file);
        }
    }
}

Atlases ReadAtlases(const Path& folder, std::span<const Path> borrowed, SharedArt& shared) {
    std::vector<Path> sharedFiles = SharedArtFiles(folder);
    // Borrowed files go first, so their elements precede the folder's own in the shared art.
    sharedFiles.insert(sharedFiles.begin(), borrowed.begin(), borrowed.end());
    // One broken shared file would be echoed by every sprite that uses it.
    if (!Succeeds([&] { shared = ReadSharedArt(sharedFiles); })) return {};

    Atlases atlases;
    std::map<std::string, Path> fileOfName;
    for (const Path& file : FilesBelow(folder, ".svg")) {
        // The search below the folder also meets the shared files, which are no sprites.
        if (std::ranges::count(sharedFiles, file) > 0) continue;
        // The first part of the relative path names the atlas: ui/icons/star.svg belongs to "ui",
        // however deep it lies.
        Atlas& atlas = atlases[file.lexically_relative(folder).begin()->string()];
        if (atlas.sources.empty()) atlas.sources = sharedFiles;
        atlas.sources.push_back(file);
        for (Drawing& drawing : ReadDrawings(file, shared)) {
            // One map serves all atlases, so a name may occur once in the whole folder. Copies
            // count too, and need a name of their own.
            if (const auto [first, isNew] = fileOfName.emplace(drawing.name, file); !isNew) {
                engine::Report({file.string(), 1,
                                fmt::format("the sprite name \"{}\" is already used by {}", drawing.name,
                                            first->second.string())});
            }
            atlas.drawings.push_back(std::move(drawing));
        }
    }
    // Waits for the last file, as an original may be read after its copy.
    RepeatOriginals(atlases);
    return atlases;
}

std::string SpriteElement(const Drawing& drawing, const Placement& place) {
    const Drawing::Box& box = drawing.box;
    const auto& [left, bottom, right, top] = drawing.border;
    const double pivotX = (0 - box.left) / box.width; // Not -left, which would print as "-0".
    // Pivots are fractions of the box, counted from its lower left corner, while y runs down in
    // the box. A top of -30 and a height of 40 put the pivot 10 units above the lower edge, which
    // is 0.25.
    const double pivotY = (box.top + box.height) / box.height;
    return fmt::format(
        R"(<sprite name="{}" rect="{},{},{},{}" size="{:g},{:g}" pivot="{:g},{:g}" border="{:g},{:g},{:g},{:g}"/>)",
        drawing.name, place.x, place.y, drawing.pixels.width, drawing.pixels.height, box.width, box.height, pivotX,
        pivotY, left, bottom, right, top);
}

std::vector<Path> WriteAtlas(const std::string& name, std::span<const Drawing> drawings, const SharedArt& shared,
                             const Path& output) {
    std::vector<Picture> pictures(drawings.size());
    // Each call fills its own element of a vector that already has its full size, so parallel
    // calls don't touch the same data.
    const auto render = [&](size_t index) { pictures[index] = Picture::Render(drawings[index], shared); };
    if (!Succeeds([&] { InParallel(drawings.size(), render); })) return {};

    std::vector<Path> files;
    const auto write = [&](const std::string& fileName, std::string_view bytes) {
        files.push_back(output / fileName);
        const auto written = engine::WriteFile(files.back(), bytes);
        if (!written) engine::Report({files.back().string(), 0, written.Reason()});
    };

    std::vector<PixelSize> sizes(drawings.size());
    std::ranges::transform(drawings, sizes.begin(), &Drawing::pixels);
    const Colours colours = std::ranges::count(kExactAtlases, name) > 0 ? Colours::Exact : Colours::Close;
    std::string xml = "<atlas>\n";
    for (const Page& page : Pack(sizes)) {
        // Until the loop ends, files holds just the pages, which gives ui.webp, ui.2.webp,
        // ui.3.webp. The .atlas file must therefore be written after them.
        const std::string image = files.empty() ? name + ".webp" : fmt::format("{}.{}.webp", name, files.size() + 1);
        xml += fmt::format("  <page image=\"{}\" size=\"{},{}\">\n", image, page.size.width, page.size.height);
        Picture sheet(page.size);
        // place.index follows the order of sizes, which is also that of drawings and pictures.
        for (const Placement& place : page.placements) {
            sheet.Paste(pictures[place.index], place.x, place.y, kGutter);
            xml += fmt::format("    {}\n", SpriteElement(drawings[place.index], place));
        }
        xml += "  </page>\n";
        write(image, ToWebp(sheet.ToImage(), colours));
    }
    write(name + ".atlas", xml + "</atlas>\n");
    return files;
}

} // namespace

void BuildArt(const Path& sources, const Path& output) {
    BuildArtWith({}, sources, output);
}

void BuildArtWith(std::span<const Path> borrowed, const Path& sources, const Path& output) {
    SharedArt shared;
    Atlases atlases;
    if (!Succeeds([&] { atlases = ReadAtlases(sources, borrowed, shared); })) return;

    std::vector<Job> jobs;
    for (const auto& [name, atlas] : atlases) {
        // The job refers to the elements of the map, to shared and to output, so these must
        // outlive the run of Make.
        jobs.push_back({name, atlas.sources, [&] { return WriteAtlas(name, atlas.drawings, shared, output); }});
    }
    Make(output, jobs);
}

} // namespace content
