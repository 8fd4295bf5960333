/*
 * Keeps the overlay's letters on one texture that grows on demand. `Want` records letters that the
 * sheet lacks, and the next `Prepare` draws the whole sheet again with them or at a new size. The
 * font file is read once and its bytes stay here, because the atlas only borrows them.
 */
#include "engine/overlay/OverlayFont.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/overlay/Dear.h"
#include "engine/render/Texture.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

constexpr std::string_view kFontPath = "fonts/nanum_round.otf";

/// Empty if it is missing.
std::string ReadFontFile() {
    Result<std::string> bytes = Assets::Get().Read(kFontPath);
    if (!bytes) Report({std::string(kFontPath), 0, bytes.Reason()});
    return bytes ? std::move(*bytes) : "";
}

std::shared_ptr<Texture> DrawSheet(ImFontAtlas& atlas) {
    unsigned char* coverage = nullptr;
    int width = 0;
    int height = 0;
    atlas.GetTexDataAsAlpha8(&coverage, &width, &height);
    Image image = Image::Filled(width, height, {});
    for (Pixel& pixel : image.pixels) {
        // Coverage 128 becomes (128, 128, 128, 128), half-transparent white, which the vertex
        // colour then tints.
        const uint8_t white = *coverage++; // Premultiplied.
        pixel = {white, white, white, white};
    }
    return Texture::FromImage(std::move(image), Texture::Kind::Data);
}

} // namespace

void OverlayFont::Want(std::string_view text) {
    for (size_t offset = 0; offset < text.size();) {
        const char32_t letter = ReadCodePoint(text, offset);
        // ASCII is there from the start, and ranges of 16 bits can't hold letters from 0x10000 up.
        // A letter that the font lacks is marked too, so it doesn't cause a new sheet each time.
        if (letter <= '~' || letter >= mWanted.size() || mWanted[letter]) continue;
        mWanted.set(letter);
        // Goes in before the closing 0, as a range of one letter: 0xE9 adds the pair 0xE9, 0xE9.
        mRanges.insert(mRanges.end() - 1, 2, static_cast<uint16_t>(letter));
        mLacksLetters = true;
    }
}

void OverlayFont::Prepare(float pixelSize) {
    if (pixelSize == mPixelSize && !mLacksLetters) return;
    if (!mSheet) mFile = ReadFontFile();
    mPixelSize = pixelSize;
    mLacksLetters = false;

    ImFontConfig config;
    config.SizePixels = pixelSize;
    config.OversampleH = 1;
    config.PixelSnapH = true;
    // Otherwise `Clear` would free the bytes of `mFile`.
    config.FontDataOwnedByAtlas = false;

    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.Clear();
    atlas.Flags = ImFontAtlasFlags_NoMouseCursors | ImFontAtlasFlags_NoBakedLines;
    if (mFile.empty()) atlas.AddFontDefault(&config);
    else atlas.AddFontFromMemoryTTF(mFile.data(), static_cast<int>(mFile.size()), pixelSize, &config, mRanges.data());
    // Drawn at once, while the pointer into `mRanges` is good; a later `Want` may move its
    // storage.
    mSheet = DrawSheet(atlas);
}

} // namespace engine
