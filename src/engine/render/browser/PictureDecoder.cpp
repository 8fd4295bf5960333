/*
 * Leaves decoding to the page's `PagePictures` and keeps only the number by which it knows the
 * picture. The methods of `PageDecoder` pass that number on, and its destructor drops the picture
 * there.
 */
#include "engine/render/PictureDecoder.h"

#include "engine/render/ImageSize.h"

#include <emscripten/em_js.h>

namespace engine {
namespace {

// clang-format off
EM_JS(int, StartPicture, (const char* bytes, size_t size, int width, int height), {
    return PagePictures.start(HEAPU8.slice(bytes, bytes + size), width, height);
});
// Null stands for a picture still in work; a failed one counts as done.
EM_JS(bool, IsPictureDone, (int picture), { return PagePictures.pictures.get(picture) !== null; });
// A string marks a failure. A picture still in work passes as readable too, so the answer means
// something only after `IsPictureDone`.
EM_JS(bool, IsPictureReadable, (int picture), { return typeof PagePictures.pictures.get(picture) !== "string"; });
EM_JS(bool, UploadPicture, (int picture), { return PagePictures.upload(picture); });
EM_JS(void, DropPicture, (int picture), { PagePictures.drop(picture); });
// clang-format on

class PageDecoder final : public PictureDecoder {
public:
    // `StartPicture` slices a copy out of the heap, so the bytes need to last only for this call.
    PageDecoder(std::string_view bytes, ImageSize size)
        : mPicture(StartPicture(bytes.data(), bytes.size(), size.width, size.height)) {}
    ~PageDecoder() override { DropPicture(mPicture); }

    bool IsDone() const override { return IsPictureDone(mPicture); }
    bool IsReadable() override { return IsPictureReadable(mPicture); }
    Result<> Upload() override {
        if (!UploadPicture(mPicture)) return Fail("this is no picture that can be read.");
        return {};
    }

private:
    int mPicture;
};

} // namespace

std::unique_ptr<PictureDecoder> PictureDecoder::Start(std::string bytes) {
    return std::make_unique<PageDecoder>(bytes, ImageSize::Of(bytes).value_or(ImageSize{1, 1}));
}

} // namespace engine
