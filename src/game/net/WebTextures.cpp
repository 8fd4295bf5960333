#include "game/net/WebTextures.h"

#include "engine/core/DiskQueue.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/ImageSize.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/PlainFileName.h"
#include "game/net/SendWebRequestSync.h"
#include "game/net/WebManager.h"

namespace game {
namespace {

constexpr uint64_t kLargestFile = 8 << 20;
constexpr int kLongestSide = 4096;
/// Picture services answer with a placeholder of this size.
constexpr int kPlaceholderSide = 8;

bool IsFit(std::string_view bytes) {
    const auto isFit = [](int side) { return side > 0 && side <= kLongestSide && side != kPlaceholderSide; };
    const std::optional<ImageSize> size = ImageSize::Of(bytes);
    return size && isFit(size->width) && isFit(size->height);
}

std::shared_ptr<Texture> DecodeNow(std::string_view bytes) {
    if (!IsFit(bytes)) return nullptr;
    Result<Image> image = Image::Decode(bytes);
    return image ? Texture::FromImage(std::move(*image)) : nullptr;
}

/// Also on the disk's thread.
Result<> Keep(const Path& copy, std::string_view bytes) {
    Result<> kept = WriteFile(copy, bytes);
    if (!kept) Engine::Get().Post([reason = kept.Reason()] { LogWarning("{}", reason); });
    return kept;
}

/// An empty `copy` keeps none.
void Download(std::string address, Path copy, TextureCallback callback) {
    const auto onResponse = [copy = std::move(copy), callback = std::move(callback)](const HttpResponse& response) {
        std::shared_ptr<Texture> texture = DecodeNow(response.body);
        if (texture && !copy.empty()) DiskQueue::Get().Add([copy, bytes = response.body] { return Keep(copy, bytes); });
        callback(std::move(texture));
    };
    WebManager::Instance()->StartRoutine(
        SendWebRequestSync({.url = std::move(address), .maxBytes = kLargestFile}, onResponse));
}

} // namespace

void RequestTextureURL(std::string_view fileName, TextureCallback callback) {
    fileName = Trim(fileName);
    if (!IsPlainFileName(fileName)) return callback(nullptr);

    const Path copy = Engine::Get().PlayerFolder() / "texture" / fileName;
    // Only what could be decoded has been kept.
    if (Result<std::string> bytes = ReadFile(copy); bytes && IsFit(*bytes))
        return callback(Texture::FromFile(std::move(*bytes)));
    const std::string repository = GameConfiguration::Current().GetResourcePatchUrl("img");
    if (repository.empty() || !WebManager::IsConnectInternet()) return callback(nullptr);
    Download(repository + std::string(fileName), copy, std::move(callback));
}

void RequestTextureURL2(std::string address, TextureCallback callback) {
    Download(std::move(address), {}, std::move(callback));
}

} // namespace game
