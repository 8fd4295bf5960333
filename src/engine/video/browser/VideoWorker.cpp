#include "engine/video/VideoWorker.h"

namespace engine {
namespace {

struct NoVideo final : VideoWorker {
    std::optional<Result<VideoFacts>> Facts() override { return Fail("this browser shows no films here."); }
    std::optional<VideoPicture> TakeDue(double) override { return std::nullopt; }
    void Seek(double) override {}
};

} // namespace

std::unique_ptr<VideoWorker> VideoWorker::Open(const Path&, Patience) {
    return std::make_unique<NoVideo>();
}

} // namespace engine
