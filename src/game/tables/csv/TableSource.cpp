#include "game/tables/csv/TableSource.h"

#include "engine/core/Assets.h"

namespace game {

std::string ContentPathOf(TableSource source, std::string_view file) {
    return fmt::format("{}{}", source == TableSource::BuiltIn ? "builtin/" : "", file);
}

std::optional<std::string> ReadTableFile(TableSource source, std::string_view file) {
    Result<std::string> bytes = Assets::Get().Read(ContentPathOf(source, file));
    return bytes ? std::optional(std::move(*bytes)) : std::nullopt;
}

} // namespace game
