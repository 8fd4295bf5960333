#pragma once

#include "engine/core/Asset.h"
#include "engine/render/GpuObject.h"
#include "engine/render/Image.h"

namespace engine {

class PictureDecoder;

/// A picture that can be drawn. Its size is plain data; nothing is decoded or uploaded in play without a screen. With
/// one, it is decoded beside the game as soon as it is loaded.
class Texture {
public:
    enum class Kind {
        Picture, ///< Shaders get it premultiplied, and it stays calm when drawn small.
        Data,    ///< Shaders get the four channels as they are, such as distances. Cheaper to update.
        Mask,    ///< White: only its alpha is kept, in a quarter of the memory.
    };

    Texture();
    ~Texture();
    /// By its path: "art/blocks.webp".
    static Result<Asset<Texture>> Load(Assets& assets, std::string_view path);
    /// The bytes of a WebP, PNG or JPEG. Null for any others.
    static std::shared_ptr<Texture> FromFile(std::string bytes);
    static std::shared_ptr<Texture> FromImage(Image image, Kind kind = Kind::Picture);
    /// A `Mask` with unknown pixels until `Update` writes them. Only once the driver runs, as in `Draw`.
    static std::shared_ptr<Texture> Unwritten(int width, int height);

    std::string_view Name() const { return mName; }
    int Width() const { return mWidth; }
    int Height() const { return mHeight; }
    /// Replaces the pixels from x, y (top left) on. Not for a loaded one; the part must fit.
    void Update(const Image& part, int x, int y);

    /// Until then it is drawn as nothing, which nobody sees in the few frames that it takes.
    bool IsDecoded() const;
    /// Uploads it, where that is done before it is drawn. Answers whether there was anything to do.
    bool UploadEarly() const;
    /// For the driver: binds it, and uploads what is still missing.
    void Bind() const;

private:
    void Upload() const;
    void Create() const;
    void Allocate(int width, int height) const;
    void Send(const Image& part, int x, int y) const;

    std::string mName;
    int mWidth = 0;
    int mHeight = 0;
    Kind mKind = Kind::Picture;
    // Until it is uploaded, one of these two holds the picture.
    mutable std::unique_ptr<PictureDecoder> mDecoding;
    mutable Image mImage;
    mutable GpuObject mUploaded;
    mutable bool mMipmapsStale = false;
};

} // namespace engine
