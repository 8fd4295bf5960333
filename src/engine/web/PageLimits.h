// A page is read and laid out in one go, while the game stands still. These turn away what would take seconds.
#pragma once

#include <string>
#include <string_view>

namespace litehtml {
class document;
}

namespace engine {

/// Asked before the page is read.
bool IsTooIntricate(const std::string& html);
/// Of a style sheet, or of a page with styles in it. Each rule is tried on each tag.
bool HasTooManyRules(std::string_view text);
/// Asked after the page is read, since only its styles tell which boxes float or are tables.
bool TakesTooLongToLayOut(litehtml::document& document);

} // namespace engine
