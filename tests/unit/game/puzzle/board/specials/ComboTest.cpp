/*
 * Plays special blocks, alone and next to a partner, on a fixed board of eight by six without
 * refill. Lay builds the board and puts the pieces in place, Play taps and checks that this cost
 * one move and one turn, and the tests then look at which pieces are gone, what was logged in
 * mRound.destroyed and what was scored. Since gaps stay open, a lost piece can be told from a Ref
 * taken before the tap.
 */
#include "support/BoardTest.h"
#include "support/Specials.h"

#include <set>

namespace game {
namespace {

constexpr Cell kTapped{3, 1};
constexpr Cell kPartner{4, 1};

// Red is commonest, then yellow. Missiles go for the thin crate first.
constexpr std::string_view kHead = "colors: red blue green yellow\ngoals: crates\n";
// No two equal colours touch near the tapped cell, so what is lost there is the work of the
// specials. The thin crate is at (7, 5) and the other at (0, 5), which is why most missile cases
// lose the last cell.
constexpr std::string_view kRows = R"(rbgyrbgy
                                      gyrbgyrb
                                      rbgyrbgy
                                      gyrbgyrb
                                      rbgyrbgy
                                      2rrbgyr1)";

struct Case {
    const char* name;
    int tapped;
    int partner;        ///< 0 for none.
    int specialsScore;  ///< For the two, and for what they merge into.
    std::string_view x; ///< The cells that lose their piece.
};

// Row 1 and column 3, the lines through the tapped cell.
constexpr std::string_view kCross = "...x..../xxxxxxxx/...x..../...x..../...x..../...x....";
// The same cross three cells thick: rows 0 to 2 and columns 2 to 4.
constexpr std::string_view kWideCross = "xxxxxxxx/xxxxxxxx/xxxxxxxx/..xxx.../..xxx.../..xxx...";
// Three cells each way from (3, 1): columns 0 to 6 and rows -2 to 4, of which the board has 0 to
// 4.
constexpr std::string_view kSevenWide = "xxxxxxx./xxxxxxx./xxxxxxx./xxxxxxx./xxxxxxx./........";

// clang-format off
constexpr Case kCases[] = {
    {"Row",            kRow,     0,        200,  "......../xxxxxxxx/......../......../......../........"},
    {"Column",         kColumn,  0,        200,  "...x..../...x..../...x..../...x..../...x..../...x...."},
    {"Bomb",           kBomb,    0,        300,  "..xxx.../..xxx.../..xxx.../......../......../........"},
    {"BigBomb",        kBigBomb, 0,        400,  ".xxxxx../.xxxxx../.xxxxx../.xxxxx../......../........"},
    {"Missile",        kMissile, 0,        100,  "......../...x..../......../......../......../.......x"},
    {"Rainbow",        kRainbow, 0,        500,  "x...x.../..xx..x./x...x.../..x...x./x...x.../.xx...xx"},

    {"RowRow",         kRow,     kRow,     800,  kCross},
    {"RowColumn",      kRow,     kColumn,  800,  kCross},
    {"ColumnColumn",   kColumn,  kColumn,  800,  kCross},
    {"RowBomb",        kRow,     kBomb,    1000, kWideCross},
    {"BombColumn",     kBomb,    kColumn,  1000, kWideCross},
    {"BombBomb",       kBomb,    kBomb,    1100, kSevenWide},
    {"BigBombBomb",    kBigBomb, kBomb,    1200, kSevenWide},
    {"BigBombBigBomb", kBigBomb, kBigBomb, 1300, kSevenWide},

    {"RowBigBomb",     kRow,     kBigBomb, 600,  ".xxxxx../xxxxxxxx/.xxxxx../.xxxxx../......../........"},
    {"MissileRow",     kMissile, kRow,     300,  "......../xxxxxxxx/......../......../......../.......x"},
    {"ColumnMissile",  kColumn,  kMissile, 300,  "...x..../...xx.../...x..../...x..../...x..../...x...x"},
    {"BombMissile",    kBomb,    kMissile, 400,  "..xxx.../..xxx.../..xxx.../......../......../.......x"},
    {"MissileMissile", kMissile, kMissile, 200,  "......../...xx.../......../......../......../.......x"},
    {"RainbowMissile", kRainbow, kMissile, 600,  "x...x.../..xxx.x./x...x.../..x...x./x...x.../xxx...xx"},
    {"RainbowRainbow", kRainbow, kRainbow, 1000, "x..xx..x/.xxxxxx./x..xx..x/.xx..xx./x..xx..x/.xx..xxx"},
};
// clang-format on

class ComboTest : public BoardTest {
protected:
    void Lay(int tapped, int partner) {
        Begin(WithoutRefill(LevelOf(kRows, kHead)));
        TurnInto(*At(kTapped), tapped);
        if (partner != 0) TurnInto(*At(kPartner), partner);
        // Forgets what was logged while the board was laid, so that Destroyed counts the play
        // alone.
        mRound.destroyed.clear();
    }
    void Play() {
        Tap(kTapped);
        Settle();
        // A round starts with 100 moves, so exactly one was spent, however many specials went off.
        EXPECT_EQ(mRound.limit, 99);
        EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
    }
    auto Destroyed(int blockID) const { return std::ranges::count(mRound.destroyed, blockID); }
};

class ComboTable : public ComboTest, public testing::WithParamInterface<Case> {};

TEST_P(ComboTable, HitsItsCellsForOneMove) {
    Lay(GetParam().tapped, GetParam().partner);
    std::vector<std::pair<Ref<Tile>, int>> scores;
    for (int index = 0; index < Board().CurrentLevel().GetTotalCount(); ++index) {
        Tile* tile = At(Grid().CellOf(index));
        // A special counts as 0 here, because specialsScore already holds the points for the
        // tapped pair. The points are read now, as a destroyed tile can't be asked later.
        scores.emplace_back(tile, tile->IsExplodeRoutine() ? 0 : tile->GetScore());
    }
    Play();

    std::string lost;
    int score = GetParam().specialsScore;
    for (const auto& [tile, points] : scores) {
        // Puts a slash after every eight cells. With the slashes counted in, that is at lengths 8,
        // 17, 26 and so on, each of which leaves 8 when divided by 9.
        if (lost.size() % 9 == 8) lost += '/';
        // The Ref follows its piece, not the cell, so a piece that has floated elsewhere still
        // counts as kept.
        lost += tile ? '.' : 'x';
        if (!tile) score += points;
    }
    EXPECT_EQ(lost, GetParam().x);
    EXPECT_EQ(mRound.state.score, score);
}

INSTANTIATE_TEST_SUITE_P(, ComboTable, testing::ValuesIn(kCases), [](const auto& each) { return each.param.name; });

TEST_F(ComboTest, ARainbowMakesSevenMoreOfABombFromAnyOfTheLevelsColours) {
    constexpr int kPurple = 104; // The level has none of its own.
    Lay(kBomb, kRainbow);
    // A whole row of purple offers the rainbow a colour that the level does not list, and it must
    // not take it.
    for (int x = 0; x < 8; ++x) TurnInto(*At({x, 4}), kPurple);
    mRound.destroyed.clear();
    Play();
    EXPECT_EQ(Destroyed(kBomb), 1 + 7);
    std::vector<int> turned = mRound.destroyed;
    std::erase_if(turned, [](int id) { return id >= kRow; });
    // Blocks that turn into bombs are logged ahead of those the blasts destroy, so the first seven
    // plain entries are the ones the rainbow chose.
    turned.resize(7);
    const std::set colors(turned.begin(), turned.end());
    EXPECT_GT(colors.size(), 2u);
    EXPECT_FALSE(colors.contains(kPurple));
    // The seven blocks that became bombs give no points.
    const auto blocks = std::ranges::count_if(mRound.destroyed, [](int id) { return id < kRow; }) - 7;
    const int crates = (At({0, 5}) ? 0 : 1) + (At({7, 5}) ? 0 : 1);
    // The rainbow's 500 and eight bombs at 300 make 2900, and the blocks and crates that were hit
    // come on top.
    EXPECT_EQ(mRound.state.score, 500 + 8 * 300 + blocks * 20 + crates * 100);
}

TEST_F(ComboTest, ARainbowMakesLinesOfBothDirections) {
    Lay(kRainbow, kRow);
    Play();
    // The tapped partner line and the seven new ones, whichever way each of them points.
    EXPECT_EQ(Destroyed(kRow) + Destroyed(kColumn), 1 + 7);
    EXPECT_GT(Destroyed(kColumn), 0);
}

TEST_F(ComboTest, TheStrongestPartnerIsTaken) {
    Lay(kBomb, kMissile);
    // The tapped bomb now has a missile on its right, a bomb on its left and a row above it to
    // choose from.
    TurnInto(*At({2, 1}), kBomb);
    TurnInto(*At({3, 0}), kRow);
    Play();
    EXPECT_EQ(Destroyed(205), 1);
}

TEST_F(ComboTest, ATapBesideARainbowPopsTheGroup) {
    Begin(WithoutRefill(LevelOf("rr@\nbgr")));
    Tap({1, 0});
    // Just the two reds are logged, so the rainbow beside them was not set off.
    EXPECT_EQ(mRound.destroyed, (std::vector{105, 105}));
}

TEST_F(ComboTest, APartnerThatIsLostOnItsWayStillEndsTheTurn) {
    Lay(kBomb, kBomb);
    const Ref<Tile> partner = At(kPartner);
    Tap(kTapped);
    // Far enough for the partner to be on its way, but before the two have merged.
    Tick(3);
    partner->Destroy(Exit::Quiet, Scoring::Unscored);
    // The same object comes back as another piece, far from the blast.
    const Ref<Tile> stranger = TurnInto(*At({7, 4}), kBomb);
    Settle();
    // A combo that went by the object and not by the Ref would destroy this bomb as well.
    EXPECT_TRUE(stranger);
    EXPECT_EQ(Destroyed(kBomb), 2);
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
}

} // namespace
} // namespace game
