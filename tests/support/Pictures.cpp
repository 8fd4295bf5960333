/*
 * Loads the approved picture, counts the pixels that differ by more than a tolerance, and passes
 * while they are few. Otherwise it saves the new picture, either as the approved one or in the
 * build folder with a marked copy of the old one beside it.
 */
#include "support/Pictures.h"

#include "game/packages/Folders.h"

#include <cstdlib>

namespace engine {
namespace {

// Drivers round differently along edges. A changed word or a missing icon is far more than this.
constexpr int kChannelTolerance = 24;
constexpr int kMostDifferingPixels = 40;

bool Differ(Pixel a, Pixel b) {
    // The channel that differs most decides: 100 against 124 is still the same, 100 against 125 is
    // not. Alpha isn't compared.
    return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) > kChannelTolerance;
}

/// Paints the differing pixels, and counts them.
int MarkDifferences(Image& approved, const Image& picture) {
    constexpr Pixel kMark{255, 0, 255, 255};
    // Pictures of different sizes have no pixels to pair up, so all count as differing and none is
    // marked.
    if (approved.width != picture.width || approved.height != picture.height) return picture.width * picture.height;
    int count = 0;
    for (size_t i = 0; i < picture.pixels.size(); ++i) {
        if (!Differ(approved.pixels[i], picture.pixels[i])) continue;
        approved.pixels[i] = kMark;
        ++count;
    }
    return count;
}

} // namespace

testing::AssertionResult LooksAsApproved(const Image& picture, std::string_view name) {
    const Path approvedFile = game::ProjectFolder() / fmt::format("tests/pictures/{}.png", name);
    Result<Image> approved = Image::Load(approvedFile);
    // Without an approved picture every pixel counts as differing, which is how a new picture gets
    // to the saving below.
    const int differing = approved ? MarkDifferences(*approved, picture) : picture.width * picture.height;
    if (differing <= kMostDifferingPixels) return testing::AssertionSuccess();

    // It is enough that the variable exists; its value doesn't matter.
    const bool approving = std::getenv("APPROVE_PICTURES") != nullptr;
    const Path file = approving ? approvedFile : game::ProjectFolder() / fmt::format("build/pictures/{}.png", name);
    Result<> saved = picture.SavePng(file);
    if (saved && approving) return testing::AssertionSuccess();
    // MarkDifferences has painted into the loaded copy, so this is the approved picture with its
    // marks. For a picture "shop" it becomes "shop.where.png".
    if (saved && approved) saved = approved->SavePng(Path(file).replace_extension(".where.png"));
    if (!saved) return testing::AssertionFailure() << saved.Reason();
    return testing::AssertionFailure() << differing << " pixels differ. Look at " << file.string()
                                       << "; if it is right, run ./test approve " << name;
}

} // namespace engine
