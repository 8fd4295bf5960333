/*
 * Registers the 2 x 2 bosses and the pieces that travel to a goal cell. The readers take their
 * phrases by the leading word, so "to 4,7, eats 10 red" works in either order. Goal cells are
 * looked up after the pieces stand, which lets a way end on a capital drawn further down.
 */
#include "game/puzzle/board/level/drawing/Legend.h"
#include "engine/core/Text.h"

namespace game::drawing {
namespace {

constexpr int kBombHare = 703;
constexpr int kFlaskHare = 711;

/// "hunts f" chooses among the hare's rows.
Result<> ReadPrey(Draft&, Figure& figure) {
    const std::optional<Words> prey = figure.settings.TakeAfter("hunts");
    // Without the phrase, or with "hunts *", the block 703 from the sign stays. A bare "hunts"
    // isn't taken and remains among the settings.
    if (!prey || prey == Words{"*"}) return {};
    if (prey != Words{"f"}) return Fail("a hare hunts * or f.");
    figure.tile->index = kFlaskHare;
    return {};
}

Result<> ReadWay(Draft& draft, Figure& figure) {
    const std::optional<Words> end = figure.settings.TakeAfter("to");
    if (!end || end->size() != 1) return Fail("a {} needs the end of its way, like \"to 4,7\".", figure.sign->word);
    const Result<int> cell = draft.CellNamed(end->front());
    if (!cell) return cell.Why();
    figure.tile->As<PatrolMobTile>()->goalAnchor = *cell;
    return {};
}

// "eats 10 red" gives count 10 and the red block. A missing phrase, a wrong word count, a bad
// number or a number below 1 all end as count 0 or less, so the one test of `block` catches them.
Result<> ReadWayAndWish(Draft& draft, Figure& figure) {
    const Words wish = figure.settings.TakeAfter("eats").value_or(Words());
    const int count = wish.size() == 2 ? ParseNumber<int>(wish.front()).value_or(0) : 0;
    const std::optional<int> block = count > 0 ? BlockNamed(wish.back()) : std::nullopt;
    if (!block) return Fail("a muncher needs a wish, like \"eats 10 red\".");
    PatrolMobTile& muncher = *figure.tile->As<PatrolMobTile>();
    muncher.collectBlockID = *block;
    muncher.collectBlockCount = count;
    // The wish comes on top of the way, so a muncher without "to" fails here.
    return ReadWay(draft, figure);
}

} // namespace

void Legend::AddBosses() {
    // clang-format off
    signs.insert(signs.end(), {
        {.word = "fox", .block = 701, .size = {2, 2}, .plural = "foxes"},
        {.word = "robot", .block = 702, .size = {2, 2}},
        {.word = "hare", .block = kBombHare, .size = {2, 2}, .finish = ReadPrey},
        {.word = "yeti", .block = 704, .size = {2, 2}},
        {.word = "snail", .block = 705, .size = {2, 2}},
        {.word = "crab", .block = 706, .record = "PatrolMobTile", .finish = ReadWay},
        {.word = "muncher", .block = 707, .record = "PatrolMobTile", .finish = ReadWayAndWish},
        {.word = "ghost", .block = 708, .record = "PatrolMobTile", .finish = ReadWay},
        {.word = "jelly", .block = 709, .record = "PatrolMobTile", .finish = ReadWay, .plural = "jellies"},
    });
    // clang-format on
}

} // namespace game::drawing
