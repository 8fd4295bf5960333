/*
 * Takes pictures from a file or from memory to the driver, mostly not before they are needed.
 * `FromFile` reads just the size and leaves the pixels to a decoder, `FromImage` keeps them in
 * `mImage`, and `Unwritten` allocates at once. `Bind` calls `Upload` while there is no driver
 * texture; that empties whichever member held the picture and fills `mUploaded`. After that,
 * `Bind` selects the texture and renews its smaller levels if they are stale.
 */
#include "engine/render/Texture.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/render/Graphics.h"
#include "engine/render/HeldTextures.h"
#include "engine/render/ImageSize.h"
#include "engine/render/MaskPixels.h"
#include "engine/render/PictureDecoder.h"

#include <GLES3/gl3.h>
#include <bit>
#include <utility>

namespace engine {
namespace {

/// Down to a quarter of the size. Smaller levels would mix the neighbours of an atlas.
constexpr int kMostLevels = 3;

// Held weakly, so that remembering a load doesn't keep its texture alive.
struct LastLoad {
    size_t hash = 0;
    std::weak_ptr<const Texture> texture;
};

/// By the file's path.
TextMap<LastLoad>& LastLoads() {
    static TextMap<LastLoad> lastLoads;
    return lastLoads;
}

} // namespace

std::vector<Asset<Texture>> HeldTextures() {
    std::vector<Asset<Texture>> held;
    for (const auto& [path, last] : LastLoads()) {
        if (Asset<Texture> texture = last.texture.lock()) held.push_back(std::move(texture));
    }
    return held;
}

Texture::Texture() = default;
Texture::~Texture() = default;

Result<Asset<Texture>> Texture::Load(Assets& assets, std::string_view path) {
    Result<std::string> bytes = assets.Read(path);
    if (!bytes) return bytes.Why();
    const size_t hash = TextHash()(*bytes);
    // The first load of a path adds an empty record, whose `lock` gives null. The record stays if
    // the load then fails.
    LastLoad& last = LastLoads()[std::string(path)];
    // Who outlasts `Assets::Forget` still holds the page: it isn't uploaded twice while its file is the same.
    if (Asset<Texture> held = last.texture.lock(); held && last.hash == hash) return held;

    std::shared_ptr<Texture> texture = FromFile(std::move(*bytes));
    if (!texture) return Fail("{} is no picture that can be read.", path);
    texture->mName = path;
    last = {hash, texture};
    return texture;
}

std::shared_ptr<Texture> Texture::FromFile(std::string bytes) {
    const std::optional<ImageSize> size = ImageSize::Of(bytes);
    if (!size) return nullptr;
    auto texture = std::make_shared<Texture>();
    texture->mWidth = size->width;
    texture->mHeight = size->height;
    texture->mDecoding = PictureDecoder::Start(std::move(bytes));
    return texture;
}

std::shared_ptr<Texture> Texture::FromImage(Image image, Kind kind) {
    ASSERT(!image.pixels.empty());
    auto texture = std::make_shared<Texture>();
    texture->mWidth = image.width;
    texture->mHeight = image.height;
    texture->mKind = kind;
    texture->mImage = std::move(image);
    texture->UploadEarly();
    return texture;
}

std::shared_ptr<Texture> Texture::Unwritten(int width, int height) {
    auto texture = std::make_shared<Texture>();
    texture->mWidth = width;
    texture->mHeight = height;
    texture->mKind = Kind::Mask;
    texture->Allocate(width, height);
    return texture;
}

void Texture::Update(const Image& part, int x, int y) {
    ASSERT(x >= 0 && y >= 0 && x + part.width <= mWidth && y + part.height <= mHeight);
    // Before the upload the part goes into the kept image and reaches the driver along with it.
    if (!mUploaded) return mImage.Paste(part, x, y);
    glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    if (mKind != Kind::Picture) return Send(part, x, y);
    // The driver's copy of a `Picture` is premultiplied, so the part has to be too. It is copied
    // since it belongs to the caller.
    Image premultiplied = part;
    premultiplied.Premultiply();
    Send(premultiplied, x, y);
}

bool Texture::IsDecoded() const {
    return !mDecoding || mDecoding->IsDone();
}

bool Texture::UploadEarly() const {
    // The order matters: `Wait` may block until the decoding is done, so it comes after the cheap
    // questions.
    if (mUploaded || !Graphics::UploadsEarly() || (mDecoding && !mDecoding->Wait())) return false;
    Bind();
    return true;
}

void Texture::Bind() const {
    if (mUploaded) glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    else Upload();
    // Works on the bound texture, so it has to follow both branches above. Several updates between
    // two binds cost one renewal.
    if (std::exchange(mMipmapsStale, false)) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Upload() const {
    // Moving it out makes `IsDecoded` true from here on, and the decoder is gone at the end of
    // this block.
    if (const auto decoding = std::move(mDecoding)) {
        // Creates and binds the texture that the decoder then writes to.
        Create();
        mMipmapsStale = true;
        const Result<> uploaded = decoding->Upload();
        if (uploaded) return;
        Report({mName, 0, uploaded.Reason()});
        // One pixel stands in for the unreadable picture and takes the way of a plain image below,
        // with a new driver texture. `mWidth` and `mHeight` keep what the file's head said.
        mImage = Image::Filled(1, 1, {});
    }
    // Leaves `mImage` empty, so that the pixels don't stay in main memory as well.
    Image image = std::exchange(mImage, {});
    if (mKind == Kind::Picture) image.Premultiply();
    Allocate(image.width, image.height);
    Send(image, 0, 0);
}

void Texture::Create() const {
    // The length of a full chain down to one pixel: 1024 gives 11, 2 gives 2 and 1 gives 1. The
    // limit then makes 3, 2 and 1 of these.
    const int possibleLevels = static_cast<int>(std::bit_width<unsigned>(std::max(mWidth, mHeight)));
    const int levels = mKind == Kind::Picture ? std::min(kMostLevels, possibleLevels) : 1;

    mUploaded = GpuObject(GpuObject::Kind::Texture);
    glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    // A mipmap filter needs all levels up to this one. With 0, the first level alone makes the
    // texture complete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
}

void Texture::Allocate(int width, int height) const {
    Create();
    if (mKind != Kind::Mask)
        return glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);

    AllocateMask(width, height);
}

void Texture::Send(const Image& part, int x, int y) const {
    if (mKind == Kind::Mask) {
        // One byte for each pixel, row by row without gaps, as `SendMask` expects.
        std::vector<uint8_t> alphas(part.pixels.size());
        std::ranges::transform(part.pixels, alphas.begin(), &Pixel::a);
        return SendMask(x, y, part.width, part.height, alphas);
    }
    // The other kinds have a single level, so there is nothing to renew after an update.
    mMipmapsStale = mKind == Kind::Picture;
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
}

} // namespace engine
