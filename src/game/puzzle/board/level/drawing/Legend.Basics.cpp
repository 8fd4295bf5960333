/*
 * Registers the plain signs: colour blocks, holes and slopes, crates, the carpet, walls and the
 * special pieces, together with the "drops" line. A sign is mostly a row of data, and its `finish`
 * function does what a single record in a single cell can't express. The finish functions and
 * ReadDrops look signs up through Legend::Get(), so they may run only once the whole legend is
 * built; AddBasics just stores pointers to them.
 */
#include "game/puzzle/board/level/drawing/Legend.h"
#include "engine/core/Text.h"

namespace game::drawing {
namespace {

constexpr int kShelfBlock = 421;
constexpr int kUprightBlock = 422;

// Uses the cast without a check, so a sign with this finish must have the record "ColorTile", as
// ColorSign gives it.
template <BlockColor kColor> Result<> Paint(Draft&, Figure& figure) {
    figure.tile->As<ColorTile>()->color = kColor;
    return {};
}

// `word` stays empty, so FindWord can't find a colour. BlockNamed asks ColorNamed for it first.
template <BlockColor kColor> Sign ColorSign(char letter) {
    return {.letter = letter, .block = BlockOf(kColor), .record = "ColorTile", .finish = Paint<kColor>};
}

template <BlockAnchor kSolidSide> Result<> Slant(Draft& draft, Figure& figure) {
    draft.level.SetSlopeTile(draft.IndexOf(figure.cells.front()), kSolidSide);
    return {};
}

// A '+' is two walls in one cell: its own sign puts the shelf in the Row layer, and this puts the
// ']' in the Column layer, so neither replaces the other.
Result<> AddUprightWall(Draft& draft, Figure& figure) {
    draft.Put(*Legend::Get().FindLetter(']'), figure.cells.front());
    return {};
}

// Turns each phrase into a spawner of its own: "4 *" gives amount 4 and block 203.
Result<> ReadDrops(Draft& draft, Settings& settings) {
    while (const std::optional<Words> words = settings.TakeNext()) {
        const std::optional<int> amount = words->size() == 2 ? ParseNumber<int>(words->front()) : std::nullopt;
        const Sign* sign = words->back().size() == 1 ? Legend::Get().FindLetter(words->back().front()) : nullptr;
        // Colours are refused although they have a block, and so are signs without one, such as
        // '#' and '_'.
        if (!amount || !sign || sign->block == 0 || sign->record == "ColorTile")
            return Fail("\"{}\" is no number of pieces like \"4 *\".", fmt::join(*words, " "));
        auto& spawner = Draft::Add<AssignmentLevelSpawner>(draft.level.spawners);
        spawner.groupID = Draft::kBottomGroup;
        spawner.priority = 0; // Before the colour blocks have filled the gaps.
        spawner.availableCount = 0;
        spawner.blockID = sign->block;
        spawner.maxSpawnCount = *amount;
        spawner.activityLimitCount = 1;
    }
    return {};
}

} // namespace

// Signs that share a word are told apart by their letters. Their order counts, because FindWord
// returns the first: "crate" means block 401, and "wall" means the shelf.
void Legend::AddBasics() {
    using enum BlockColor;
    using enum TileLayer;
    // clang-format off
    signs.insert(signs.end(), {
        ColorSign<Random>('.'), ColorSign<Blue>('b'), ColorSign<Green>('g'), ColorSign<Orange>('o'),
        ColorSign<Purple>('p'), ColorSign<Red>('r'), ColorSign<Yellow>('y'),
        {.letter = '_', .record = ""},
        {.letter = '#', .record = "HoleTile"},
        {.letter = 'L', .record = "HoleTile", .finish = Slant<BlockAnchor::Left>},
        {.letter = 'R', .record = "HoleTile", .finish = Slant<BlockAnchor::Right>},
        {.letter = '-', .block = 201, .record = "SpecialTile"},
        {.letter = '!', .block = 202, .record = "SpecialTile"},
        {.letter = '*', .block = 203, .record = "SpecialTile"},
        {.letter = '^', .block = 206, .record = "SpecialTile"},
        {.letter = '@', .block = 301, .record = "RainbowTile"},
        {.word = "crate", .letter = '1', .block = 401},
        {.word = "crate", .letter = '2', .block = 402},
        {.word = "crate", .letter = '3', .block = 403},
        {.word = "carpet", .letter = 'c', .block = 411, .layer = Lower},
        {.word = "wall", .letter = '~', .block = kShelfBlock, .record = "PartitionTile", .layer = Row},
        {.word = "wall", .letter = ']', .block = kUprightBlock, .record = "PartitionTile", .layer = Column},
        {.word = "wall", .letter = '+', .block = kShelfBlock, .record = "PartitionTile", .layer = Row, .finish = AddUprightWall},
        {.word = "flask", .letter = 'f', .block = 425},
    });
    // clang-format on
    keywords.push_back({"drops", ReadDrops});
}

} // namespace game::drawing
