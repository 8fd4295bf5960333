/*
 * Decodes and premultiplies pictures in a future, on another thread where textures are uploaded
 * early, otherwise only when the result is asked for. `Upload` waits for the result and writes it
 * to the bound texture.
 */
#include "engine/render/PictureDecoder.h"

#include "engine/render/Graphics.h"

#include <GLES3/gl3.h>

#include <future>

namespace engine {
namespace {

class ThreadedDecoder final : public PictureDecoder {
public:
    explicit ThreadedDecoder(std::string bytes)
        : mPicture(std::async(Graphics::UploadsEarly() ? std::launch::async : std::launch::deferred,
                              [bytes = std::move(bytes)] { return Decode(bytes); })) {}

    bool IsDone() const override {
        // A deferred decoding reports `deferred` and not `timeout`, so it counts as done before it
        // has run.
        const bool isAtWork = mPicture.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
        // Without a window this blocks until the picture is there, so the answer doesn't depend on
        // the thread's speed.
        return !isAtWork || (!Graphics::HasWindow() && Wait());
    }

    bool Wait() const override {
        mPicture.wait();
        return true;
    }

    bool IsReadable() override { return static_cast<bool>(mPicture.get()); }

    Result<> Upload() override {
        const Result<Image>& picture = mPicture.get();
        if (!picture) return picture.Why();
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture->width, picture->height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     picture->pixels.data());
        return {};
    }

private:
    static Result<Image> Decode(std::string_view bytes) {
        Result<Image> picture = Image::Decode(bytes);
        if (picture) picture->Premultiply();
        return picture;
    }

    // Shared, since `get` may then be called repeatedly, by `IsReadable` and by `Upload`.
    // Destroying it waits for a thread still at work.
    std::shared_future<Result<Image>> mPicture;
};

} // namespace

std::unique_ptr<PictureDecoder> PictureDecoder::Start(std::string bytes) {
    return std::make_unique<ThreadedDecoder>(std::move(bytes));
}

} // namespace engine
