#pragma once

#include "engine/core/Result.h"

#include <memory>
#include <string>

namespace engine {

/// A WebP, PNG or JPEG on its way into a texture.
class PictureDecoder {
public:
    /// Decodes it beside the game; without a window, which never waits for a frame, only in `Upload`.
    static std::unique_ptr<PictureDecoder> Start(std::string bytes);
    virtual ~PictureDecoder() = default;

    /// Without a window it waits for what is being decoded, so that play goes alike on every machine.
    virtual bool IsDone() const = 0;
    /// Waits until it is done, on devices that can wait. Answers whether it is.
    virtual bool Wait() const { return IsDone(); }
    /// Once it is done: whether it is whole.
    virtual bool IsReadable() = 0;
    /// Once it is done: gives the texture that is bound its pixels, premultiplied, and its size, which may be less than
    /// the picture's on a small screen. Fails for a damaged one.
    virtual Result<> Upload() = 0;
};

} // namespace engine
