/*
 * Finds and reads the bytes of a table file. Built-in tables come from their own folder; others
 * are first looked up in the packages, if these are up.
 */
#include "game/tables/csv/TableSource.h"

#include "engine/core/Assets.h"
#include "game/packages/AssetBundleManager.h"

namespace game {

std::string ContentPathOf(TableSource source, std::string_view file) {
    return fmt::format("{}{}", source == TableSource::BuiltIn ? "builtin/" : "", file);
}

std::optional<std::string> ReadTableFile(TableSource source, std::string_view file) {
    // In a package, letter case doesn't count.
    const bool asksPackages = source != TableSource::BuiltIn && AssetBundleManager::IsInstance();
    // A file that no package has is read from its content path instead.
    const std::optional<std::string> packed = asksPackages ? AssetBundleManager::Instance()->Find(file) : std::nullopt;
    Result<std::string> bytes = Assets::Get().Read(packed.value_or(ContentPathOf(source, file)));
    return bytes ? std::optional(std::move(*bytes)) : std::nullopt;
}

} // namespace game
