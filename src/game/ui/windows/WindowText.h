#pragma once

#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

#include <string>

namespace game {

/// A parameter that takes words, or the id of a text in the tables.
struct WindowText {
    WindowText(std::string text) : words(std::move(text)) {}
    WindowText(std::string_view text) : words(text) {}
    WindowText(const char* text) : words(text) {}
    WindowText(int id) : words(TextTables::GetText(id)) {}
    WindowText(TextId id) : words(TextTables::GetText(id)) {}

    std::string words;
};

} // namespace game
