/*
 * Keeps a registry from readable words to what they refer to, so that a field carries only a
 * string and its meaning can still be found. The functions in means compose the words and register
 * them, and MeaningOf looks up a field's words later. AtLeast, Needed and Saying copy the meaning
 * of the words they are given and register it under longer ones. Words that were not registered
 * refer to nothing.
 */
#include "game/tables/Meaning.h"

#include "engine/core/Text.h"

namespace game {
namespace {

TextMap<Meaning>& Known() {
    // Local to the function, so that it exists from the first call on, in whatever order other
    // files set up their statics.
    static TextMap<Meaning> known;
    return known;
}

std::string_view Say(std::string words, Meaning meaning) {
    // The first meaning stays when the same words come again, so equal words must mean the same.
    // The view points into the stored key: entries must never be removed, and keys must stay in
    // place as the map grows.
    return Known().try_emplace(std::move(words), std::move(meaning)).first->first;
}

std::string_view Say(std::string words, Refers refers, std::string_view place = "", std::string_view column = "") {
    return Say(std::move(words), Meaning{refers, std::string(place), std::string(column)});
}

Meaning MeaningOfWords(std::string_view words) {
    const auto found = Known().find(words);
    return found == Known().end() ? Meaning{} : found->second;
}

std::string_view SayLeast(int least, std::string words, std::string_view meaning) {
    Meaning bounded = MeaningOfWords(meaning);
    // Only the copy gets the bound, and the outermost one wins: Needed(AtLeast(3, "seconds")) ends
    // with 1.
    bounded.least = least;
    // AtLeast(1, "seconds") gives "seconds, at least 1"; without a meaning it is just "at least
    // 1".
    return Say(meaning.empty() ? std::move(words) : fmt::format("{}, {}", meaning, words), std::move(bounded));
}

} // namespace

Meaning MeaningOf(const Field& field) {
    return MeaningOfWords(field.meaning);
}

namespace means {

std::string_view Text() {
    return Say("text id", Refers::Text);
}

std::string_view Sound() {
    return Say("sound id", Refers::Sound);
}

std::string_view Effect() {
    return Say("effect id", Refers::Row, "EffectTable", "index");
}

std::string_view Item() {
    return Say("item id", Refers::Row, "ItemTable", "index");
}

std::string_view ItemAndAmount() {
    return Say("{item id, amount}", {Refers::Row, "ItemTable", "index", true, 0});
}

std::string_view Block() {
    return Say("block id", Refers::Row, "BlockData", "index");
}

std::string_view Row(std::string_view rowType, std::string_view column) {
    return Say(fmt::format("{} of {}", column, rowType), Refers::Row, rowType, column);
}

std::string_view Level() {
    return Say("level id", Refers::Level);
}

std::string_view Sprite() {
    return Say("sprite name", Refers::Sprite);
}

std::string_view Template(std::string_view folder) {
    return Say(folder.empty() ? "template by its path" : fmt::format("template in {}", folder), Refers::Template,
               folder);
}

std::string_view File(std::string_view folder) {
    return Say(fmt::format("file in {}", folder), Refers::File, folder);
}

std::string_view SoundClip() {
    return Say("clip in the folder of its soundType", Refers::SoundClip);
}

std::string_view PriceIn(std::string_view currency) {
    return Say(fmt::format("price in {}", currency), {Refers::Price, std::string(currency), "", false, 0});
}

std::string_view PriceInItemOf(std::string_view column) {
    // The place stays empty and the column is set, the reverse of PriceIn: that tells the two
    // kinds of price apart.
    return Say(fmt::format("price in the item that {} names", column),
               {Refers::Price, "", std::string(column), false, 0});
}

std::string_view AmountOf(std::string_view column) {
    return Say(fmt::format("how many of {}", column), {Refers::Amount, "", std::string(column), false, 0});
}

std::string_view AtLeast(int least, std::string_view meaning) {
    return SayLeast(least, fmt::format("at least {}", least), meaning);
}

std::string_view Needed(std::string_view meaning) {
    return SayLeast(1, "needed", meaning);
}

std::string_view Saying(std::string_view words, std::string_view meaning) {
    // Saying("the cure", Item()) gives "item id: the cure" and refers to the same rows as Item();
    // a bound is carried over too.
    return Say(fmt::format("{}: {}", meaning, words), MeaningOfWords(meaning));
}

} // namespace means
} // namespace game
