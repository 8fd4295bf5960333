#pragma once

// What the number or name in a cell stands for: `FIELD(rewardId).Means(means::Item())`. The content check, the
// designers' guide and the gallery's table page follow these. A number below 1 or an empty name refers to nothing;
// in a list each entry has the meaning. What refers to nothing may be said in plain words: `.Means("seconds")`.

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

enum class Refers {
    Nothing,
    Text,      ///< See `TextTables::GetText`.
    Sound,     ///< See `EffectTables::GetSoundData`.
    Row,       ///< The rows of the type `place` whose field `column` holds this number.
    Level,     ///< "levels/NUMBER.json"
    Sprite,    ///< By its name.
    Template,  ///< By its name in the folder `place`.
    File,      ///< By its name in the folder `place`: a font, a picture, a film.
    SoundClip, ///< By its name in the folder of the row's `soundType`.
    Price,     ///< Paid in the item that the field `column` names or, without one, in `place`.
    Amount,    ///< Given of the item that the field `column` names.
};

struct Meaning {
    Refers refers = Refers::Nothing;
    std::string place;
    std::string column;
    /// The list is {what, how many}: only its first entry refers to something.
    bool firstEntryOnly = false;
    /// A number below it ends or breaks the game for players. Above 0, a list needs an entry and a setting its row.
    std::optional<int> least;
};

Meaning MeaningOf(const Field& field);

/// Each answers the words for `Field::meaning`, which a designer can read.
namespace means {

std::string_view Text();
std::string_view Sound();
std::string_view Effect();
std::string_view Item();
std::string_view ItemAndAmount();
std::string_view Block();
std::string_view Row(std::string_view rowType, std::string_view column = "index");
std::string_view Level();
std::string_view Sprite();
std::string_view Template(std::string_view folder);
std::string_view File(std::string_view folder);
std::string_view SoundClip();
std::string_view PriceIn(std::string_view currency);
std::string_view PriceInItemOf(std::string_view column);
std::string_view AmountOf(std::string_view column);

// Around any of these, or around plain words: `Needed(Item())`, `AtLeast(1, "seconds")`. Prices and amounts are
// at least 0 anyway.

std::string_view AtLeast(int least, std::string_view meaning = "");
/// Players can't do without what it refers to.
std::string_view Needed(std::string_view meaning);
/// What it is there for: `Saying("the cure", Item())`.
std::string_view Saying(std::string_view words, std::string_view meaning);

} // namespace means
} // namespace game
