#pragma once

#include "content/Make.h"
#include "content/art/Packing.h"
#include "engine/core/Result.h"

#include <array>
#include <map>
#include <set>

namespace content {

/// What the SVG files beside the atlas folders offer to every sprite.
struct SharedArt {
    std::string elements;
    /// The text inside each element that has an id: for `<metadata>`, the words of a `data-each`.
    std::map<std::string, std::string, std::less<>> textOfId;
    std::set<std::string, std::less<>> classes;
};

/// One sprite, read and checked, but not yet rendered.
struct Drawing {
    /// In UI units around the pivot, with y downwards.
    struct Box {
        double left = 0;
        double top = 0;
        double width = 0;
        double height = 0;
    };

    std::string name;
    Path file;
    Box box;
    std::array<double, 4> border{}; ///< Left, bottom, right, top, in UI units.
    double density = 1;             ///< Pixels for each unit.
    PixelSize pixels;
    std::string elements;
    std::string original; ///< From `data-of`: the sprite that this one is to repeat in a density of its own.

    /// Takes what is drawn from that sprite.
    engine::Result<> Repeat(const Drawing& drawing);
    /// Works out `pixels`.
    engine::Result<> Measure();
};

/// The SVG files that lie in the art folder itself, beside the atlases.
std::vector<Path> SharedArtFiles(const Path& folder);
SharedArt ReadSharedArt(std::span<const Path> files);

/// The file's sprite, or one for each word of its `data-each`. None when it has a mistake.
std::vector<Drawing> ReadDrawings(const Path& file, const SharedArt& shared);

} // namespace content
