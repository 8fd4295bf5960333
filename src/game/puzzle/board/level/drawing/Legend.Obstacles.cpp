/*
 * Registers the obstacles that cover, hide or hold other pieces, and the "spreads" line. Several
 * kinds are families of neighbouring rows in the block table: the sign gives the first row, and
 * its finish function adds an offset worked out from the settings, the shield or the drawn shape.
 * Others use finish to check the layers above or below them, which works in any drawing order
 * because the pieces stand by then. Goo and "spreads" meet in one shared spawner in the level.
 */
#include "game/puzzle/board/level/drawing/Legend.h"

#include "game/frame/Collections.h"

#include <array>

namespace game::drawing {
namespace {

// The first rows of their families in the block table. The lists tell what the rows from there on differ in.
constexpr int kIceBlock = 441;
// Ice has this many rows, 441 to 443, so Thicken can move the index up by 2 at most.
constexpr int kThickestIce = 3;
constexpr int kParcelBlock = 451;
// The position in the list is the offset from the first row, so the order must match the block
// table. Block 201 is at position 6, which makes its parcel block 457.
constexpr std::array kParcelContents{101, 102, 103, 104, 105, 106, 201, 202, 203};
constexpr int kSackBlock = 461;
constexpr std::array kSackContents{401, 402, 403};
constexpr int kPictureBlock = 481;
// Width comes first: a picture 1 wide and 3 high is at position 2, block 483.
constexpr std::array kPictureSizes{Cell{2, 2}, Cell{3, 3}, Cell{1, 3}, Cell{3, 1}};
constexpr int kLetterBlock = 491;
// The position is again the offset, so "M" gives 493. Lower case isn't found.
constexpr std::string_view kLetters = "LUMIOFT";
constexpr int kGooBlock = 520;
constexpr int kBasketBlock = 535;

// Looks at the first cell alone, which is enough for the one-cell pieces that use it. Callers must
// expect null.
const LevelTile* PieceAt(const Draft& draft, TileLayer layer, const Figure& figure) {
    return draft.level.GetTile(layer, draft.IndexOf(figure.cells.front()));
}

// The sign has no record, so `figure.tile` is null here and the post is set on the level by its
// cell.
Result<> AddPost(Draft& draft, Figure& figure) {
    const int cell = draft.IndexOf(figure.cells.front());
    if (draft.level.IsHole(cell)) return Fail("a post stands in an open cell.");
    draft.level.SetTileGoalpost(cell);
    return {};
}

/// Its first hits are looks of their own, and only further ones a shield.
Result<> Thicken(Draft&, Figure& figure) {
    // A shield of 5 becomes block 443 with shield 3, a shield of 1 becomes block 442 with shield
    // 0, and without a shield the ice stays 441.
    const int layers = std::min(figure.tile->shield, kThickestIce - 1);
    figure.tile->index += layers;
    figure.tile->shield -= layers;
    return {};
}

// "of 2" on a sack is looked up as the letter '2', block 402, at position 1 of its list, which
// gives block 462. The contents may be named by colour, word or letter.
template <const auto& kContents> Result<> Fill(Draft&, Figure& figure) {
    const std::optional<Words> words = figure.settings.TakeAfter("of");
    if (!words || words->size() != 1) return Fail("say what the {} holds: \"of ...\".", figure.sign->word);
    // An unknown word becomes 0, which is in neither list and so ends in the failure below.
    const int row = GetIndexOf(kContents, BlockNamed(words->front()).value_or(0));
    if (row < 0) return Fail("there is no {} of {}.", figure.sign->word, words->front());
    figure.tile->index += row;
    return {};
}

Result<> ChoosePicture(Draft& draft, Figure& figure) {
    const Cell first = figure.cells.front();
    // Cells are listed row by row, so the first and last are opposite corners of a full rectangle:
    // 3,2 and 4,3 give 2 x 2.
    const Cell size{figure.cells.back().x - first.x + 1, figure.cells.back().y - first.y + 1};
    // Checking columns is enough, as the row order already keeps the cells between the first and
    // last row. Together with the cell count this rules out gaps and ragged shapes.
    const auto isInside = [&](Cell cell) { return cell.x >= first.x && cell.x < first.x + size.x; };
    const int row = GetIndexOf(kPictureSizes, size);
    if (row < 0 || std::ssize(figure.cells) != size.x * size.y || !std::ranges::all_of(figure.cells, isInside))
        return Fail("a picture is drawn 2 x 2, 3 x 3, 1 x 3 or 3 x 1; two that touch need a capital for one.");
    const auto isHidden = [&](Cell cell) { return draft.level.GetTile(TileLayer::Lower, cell.x, cell.y); };
    // One covered cell will do; the carpet needn't hide the whole picture.
    if (std::ranges::none_of(figure.cells, isHidden)) return Fail("a picture needs a carpet over it.");
    figure.tile->index += row;
    return {};
}

// Takes the first phrase left, which must be a single character. Anything else becomes npos, like
// a letter that isn't in the list.
Result<> ChooseLetter(Draft&, Figure& figure) {
    const std::optional<Words> words = figure.settings.TakeNext();
    const size_t row =
        words && words->size() == 1 && words->front().size() == 1 ? kLetters.find(words->front()) : kLetters.npos;
    if (row == kLetters.npos) return Fail("a letter is one of {}.", kLetters);
    figure.tile->index += static_cast<int>(row);
    return {};
}

Result<> StartClam(Draft&, Figure& figure) {
    // Without "start" the clam begins at 0.
    const int start = figure.settings.TakeNumber("start").value_or(0);
    if (start < 0) return Fail("a clam starts 0 or more moves into its cycle.");
    figure.tile->As<StateChangeTile>()->startTurnCount = start;
    return {};
}

ProliferationLevelSpawner* FindGooSpawner(const Draft& draft) {
    for (const auto& spawner : draft.level.spawners) {
        if (auto* goo = spawner->As<ProliferationLevelSpawner>()) return goo;
    }
    return nullptr;
}

// Runs for each goo drawn, but only the first adds a spawner. FindGooSpawner depends on that, as
// it returns the first it meets.
Result<> LetGooGrow(Draft& draft, Figure&) {
    if (FindGooSpawner(draft)) return {};
    auto& spawner = Draft::Add<ProliferationLevelSpawner>(draft.level.spawners);
    spawner.groupID = Draft::kBottomGroup;
    spawner.availableCount = 0;
    spawner.blockID = kGooBlock;
    return {};
}

Result<> ReadSpreads(Draft& draft, Settings& settings) {
    ProliferationLevelSpawner* spawner = FindGooSpawner(draft);
    if (!spawner) return Fail("there is no goo that could spread.");
    // A missing number becomes 0 and fails the test below, just like "0". The spawner exists by
    // now because keyword lines are read after the pieces are finished.
    spawner->proliferationCount = settings.TakeNumber().value_or(0);
    if (spawner->proliferationCount < 1) return Fail("goo spreads over 1 or more blocks at a time.");
    return {};
}

// The counterpart of CheckBasket: a duck must have a basket, while a basket may also stand over an
// empty centre.
Result<> CheckDuck(Draft& draft, Figure& figure) {
    const LevelTile* cover = PieceAt(draft, TileLayer::Upper, figure);
    if (!cover || cover->index != kBasketBlock) return Fail("a duck needs a basket over it.");
    return {};
}

/// It is solid, and would squeeze a block out of its cell.
Result<> CheckBasket(Draft& draft, Figure& figure) {
    const LevelTile* beneath = PieceAt(draft, TileLayer::Center, figure);
    // An empty centre gives null and passes. Otherwise the piece must have the duck's block, 530.
    if (beneath && beneath->index != BlockNamed("duck")) return Fail("a basket stands on \"_\" or on a duck.");
    return {};
}

} // namespace

// A new letter here must differ from those in the other groups, or the assertion in Legend::Get()
// fails. A family's `block` must stay its first row, since the finish functions add to it.
void Legend::AddObstacles() {
    using enum TileLayer;
    // clang-format off
    signs.insert(signs.end(), {
        {.word = "balloon", .letter = 'i', .block = 430},
        {.letter = '$', .record = "", .layer = Upper, .finish = AddPost},
        {.word = "ice", .letter = 'z', .block = kIceBlock, .layer = Upper, .finish = Thicken},
        {.word = "parcel", .block = kParcelBlock, .finish = Fill<kParcelContents>},
        {.word = "sack", .block = kSackBlock, .finish = Fill<kSackContents>},
        {.word = "windmill", .letter = 'x', .block = 470, .size = {2, 2}},
        {.word = "picture", .letter = 'a', .block = kPictureBlock, .record = "CollectTile", .layer = Lowest, .size = kAsDrawn, .finish = ChoosePicture},
        {.word = "letter", .block = kLetterBlock, .finish = ChooseLetter},
        {.word = "sorter", .letter = 'm', .block = 500},
        {.word = "machine", .block = 505, .size = {2, 2}},
        {.word = "cactus", .letter = 'h', .block = 510, .plural = "cacti"},
        {.word = "clam", .block = 515, .record = "StateChangeTile", .finish = StartClam},
        {.word = "goo", .letter = 's', .block = kGooBlock, .finish = LetGooGrow, .goalRecord = "DestroyAllProliferationGoal"},
        {.word = "duck", .letter = '?', .block = 530, .finish = CheckDuck},
        {.word = "basket", .letter = 'u', .block = kBasketBlock, .layer = Upper, .finish = CheckBasket},
    });
    // clang-format on
    keywords.push_back({"spreads", ReadSpreads});
}

} // namespace game::drawing
