#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

struct TextRow {
    int index = 0;
    std::string text;

    DESCRIBED(TextRow);
};

/// The game's texts in the player's language.
struct TextTable : TextRow {
    DESCRIBED(TextTable, TextRow);
};

/// The texts that are needed before any package is open.
struct ResourceTextTable : TextRow {
    DESCRIBED(ResourceTextTable, TextRow);
};

/// A word that names and chat must not hold.
struct FilterTable : TextRow {
    DESCRIBED(FilterTable, TextRow);
};

struct ResourceFontTable {
    int index = 0;
    std::string text;
    std::string font_num;
    std::string font_label;
    std::string font;

    DESCRIBED(ResourceFontTable);
};

/// A country whose players must accept the terms.
struct EuropeTable {
    int index = 0;
    std::string code;
    std::string country;

    DESCRIBED(EuropeTable);
};

} // namespace game
