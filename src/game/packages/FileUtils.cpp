/*
 * Reads a whole text, by origin through `ResourcesManager` or straight from a file on the device,
 * and decodes its bytes to UTF-8; a failed read gives no value and no reason.
 */
#include "game/packages/FileUtils.h"

#include "engine/text/Decode.h"

namespace game::FileUtils {

std::optional<std::string> CreateStreamReader(std::string_view path, Origin origin) {
    std::optional<std::string> bytes = ResourcesManager::LoadText(path, origin);
    return bytes ? std::optional(DecodeText(std::move(*bytes)).utf8) : std::nullopt;
}

std::optional<std::string> CreateStreamReader(const Path& file) {
    Result<std::string> bytes = ReadFile(file);
    return bytes ? std::optional(DecodeText(std::move(*bytes)).utf8) : std::nullopt;
}

} // namespace game::FileUtils
