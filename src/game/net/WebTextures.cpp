/*
 * Turns pictures from the image repository or from a full address into textures for a callback. A
 * named picture is looked for in the player's folder first and downloaded only if no fitting copy
 * is there. Both kinds of download take the same path: a size check, a trial decoding that spans
 * frames, a write to disk if a copy is wanted, and then the callback.
 */
#include "game/net/WebTextures.h"

#include "engine/core/DiskQueue.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/ImageSize.h"
#include "engine/render/PictureDecoder.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/PlainFileName.h"
#include "game/net/SendWebRequestSync.h"
#include "game/net/WebManager.h"

namespace game {
namespace {

// 8 * 2^20, which is 8,388,608 bytes.
constexpr uint64_t kLargestFile = 8 << 20;
constexpr int kLongestSide = 4096;
/// Picture services answer with a placeholder of this size.
constexpr int kPlaceholderSide = 8;

bool IsFit(std::string_view bytes) {
    // Each side is judged by itself: 4096 passes and 4097 doesn't, and 8 by 200 is refused just as
    // 8 by 8 is.
    const auto isFit = [](int side) { return side > 0 && side <= kLongestSide && side != kPlaceholderSide; };
    const std::optional<ImageSize> size = ImageSize::Of(bytes);
    return size && isFit(size->width) && isFit(size->height);
}

/// Also on the disk's thread.
Result<> Keep(const Path& copy, std::string_view bytes) {
    Result<> kept = WriteFile(copy, bytes);
    if (!kept) Engine::Get().Post([reason = kept.Reason()] { LogWarning("{}", reason); });
    return kept;
}

/// Tries the picture beside the game: decoding one takes longer than a frame has.
Routine TakeOver(std::string bytes, Path copy, TextureCallback callback) {
    // `bytes` is a parameter by value, so it lives in the routine across the wait below. A picture
    // of unfit size starts no decoder.
    const std::unique_ptr<PictureDecoder> trial = IsFit(bytes) ? PictureDecoder::Start(bytes) : nullptr;
    if (trial) co_await Until([&trial] { return trial->IsDone(); });
    if (!trial || !trial->IsReadable()) co_return callback(nullptr);
    // The task takes its own copy of the bytes, since the next line moves them away. The callback
    // doesn't wait for the write.
    if (!copy.empty()) DiskQueue::Get().Add([copy, bytes] { return Keep(copy, bytes); });
    callback(Texture::FromFile(std::move(bytes)));
}

/// An empty `copy` keeps none.
void Download(std::string address, Path copy, TextureCallback callback) {
    const auto onResponse = [copy = std::move(copy), callback = std::move(callback)](const HttpResponse& response) {
        WebManager::Instance()->StartRoutine(TakeOver(response.body, copy, callback));
    };
    WebManager::Instance()->StartRoutine(
        SendWebRequestSync({.url = std::move(address), .maxBytes = kLargestFile}, onResponse));
}

} // namespace

void RequestTextureURL(std::string_view fileName, TextureCallback callback) {
    fileName = Trim(fileName);
    // The name becomes part of a path and of an address, so it is checked before either is built.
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
