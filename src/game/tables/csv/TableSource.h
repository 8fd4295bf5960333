#pragma once

#include "game/frame/Game.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

/// Built-in tables are there from the first frame; those of the packages can be patched.
enum class TableSource { Package, BuiltIn };

/// Where "tables/item.csv" lies below `content/`.
std::string ContentPathOf(TableSource source, std::string_view file);

/// The one door through which table files come. Nothing is cached, so that a reload shows what was edited.
std::optional<std::string> ReadTableFile(TableSource source, std::string_view file);

} // namespace game
