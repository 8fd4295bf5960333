#pragma once

#include "engine/core/Result.h"
#include "game/frame/Game.h"
#include "game/puzzle/board/level/Cell.h"

#include <optional>
#include <string_view>
#include <vector>

namespace game::drawing {

using Words = std::vector<std::string_view>;

Words WordsOf(std::string_view text);
/// "6,2" is column 6 of row 2.
std::optional<Cell> ParsePlace(std::string_view word);

/// What a line of a drawing says after a piece's name or its own keyword: "8 hits, to 7,3". A comma and a blank part
/// the phrases. Each reader takes the phrases that it knows; one that nobody takes is a mistake.
class Settings {
public:
    Settings() = default;
    explicit Settings(std::string_view text);

    /// The words after `word`: "via 6,2 6,5".
    std::optional<Words> TakeAfter(std::string_view word);
    /// The one number that stands with these words, before or after them: "8 hits", "every 4", "2 at once", or "2".
    std::optional<int> TakeNumber(std::string_view words = {});
    /// The first phrase that is left: "12 red".
    std::optional<Words> TakeNext();
    Result<> CheckAllTaken() const;

private:
    std::vector<Words> mPhrases;
};

} // namespace game::drawing
