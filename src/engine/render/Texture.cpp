#include "engine/render/Texture.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/render/Graphics.h"
#include "engine/render/ImageSize.h"

#include <GLES3/gl3.h>
#include <bit>
#include <future>
#include <utility>

namespace engine {
namespace {

/// Down to a quarter of the size. Smaller levels would mix the neighbours of an atlas.
constexpr int kMostLevels = 3;

Image Premultiplied(Image image) {
    for (Pixel& pixel : image.pixels) {
        const auto scaled = [alpha = pixel.a](uint8_t value) {
            return static_cast<uint8_t>((value * alpha + 127) / 255);
        };
        pixel = {scaled(pixel.r), scaled(pixel.g), scaled(pixel.b), pixel.a};
    }
    return image;
}

Result<Image> DecodePremultiplied(std::string_view bytes) {
    Result<Image> image = Image::Decode(bytes);
    if (image) *image = Premultiplied(std::move(*image));
    return image;
}

} // namespace

struct Texture::Decoding {
    std::future<Result<Image>> premultiplied;
};

Texture::Texture() = default;
Texture::~Texture() = default;

Result<Asset<Texture>> Texture::Load(Assets& assets, std::string_view path) {
    struct LastLoad {
        size_t hash = 0;
        std::weak_ptr<const Texture> texture;
    };
    static TextMap<LastLoad> lastLoads;

    Result<std::string> bytes = assets.Read(path);
    if (!bytes) return bytes.Why();
    const size_t hash = TextHash()(*bytes);
    LastLoad& last = lastLoads[std::string(path)];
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
    const auto when = Graphics::GetsReadyEarly() ? std::launch::async : std::launch::deferred;
    auto decode = [bytes = std::move(bytes)] { return DecodePremultiplied(bytes); };
    texture->mDecoding = std::make_unique<Decoding>(std::async(when, std::move(decode)));
    return texture;
}

std::shared_ptr<Texture> Texture::FromImage(Image image, Kind kind) {
    ASSERT(!image.pixels.empty());
    auto texture = std::make_shared<Texture>();
    texture->mWidth = image.width;
    texture->mHeight = image.height;
    texture->mKind = kind;
    texture->mImage = std::move(image);
    texture->GetReady();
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
    if (!mUploaded) return mImage.Paste(part, x, y);
    glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    if (mKind == Kind::Picture) Send(Premultiplied(part), x, y);
    else Send(part, x, y);
}

bool Texture::IsDecoded() const {
    if (!mDecoding) return true;
    return mDecoding->premultiplied.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
}

bool Texture::GetReady() const {
    if (mUploaded || !Graphics::GetsReadyEarly()) return false;
    Bind();
    return true;
}

void Texture::Bind() const {
    if (mUploaded) glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    else Upload();
    if (std::exchange(mMipmapsStale, false)) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Upload() const {
    Image image = std::exchange(mImage, {});
    if (const auto decoding = std::move(mDecoding)) {
        Result<Image> decoded = decoding->premultiplied.get();
        if (!decoded) Report({mName, 0, decoded.Reason()});
        image = decoded ? std::move(*decoded) : Image::Filled(1, 1, {});
    } else if (mKind == Kind::Picture) {
        image = Premultiplied(std::move(image));
    }
    Allocate(image.width, image.height);
    Send(image, 0, 0);
}

void Texture::Allocate(int width, int height) const {
    const int possibleLevels = static_cast<int>(std::bit_width<unsigned>(std::max(width, height)));
    const int levels = mKind == Kind::Picture ? std::min(kMostLevels, possibleLevels) : 1;

    mUploaded = GpuObject(GpuObject::Kind::Texture);
    glBindTexture(GL_TEXTURE_2D, mUploaded.Id());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
    if (mKind != Kind::Mask)
        return glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);

    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
        glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    }
}

void Texture::Send(const Image& part, int x, int y) const {
    if (mKind == Kind::Mask) {
        std::vector<uint8_t> alphas(part.pixels.size());
        std::ranges::transform(part.pixels, alphas.begin(), &Pixel::a);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        return glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RED, GL_UNSIGNED_BYTE,
                               alphas.data());
    }
    mMipmapsStale = mKind == Kind::Picture;
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
}

} // namespace engine
