/*
 * Covers the steps from block positions to matches: which places are neighbours, which neighbours
 * form groups, how far each member lies from a start, and which colours are drawn for new or stuck
 * blocks. NeighbourTable is built from places alone, and GroupFinder then combines it with the
 * kinds. Random sources have fixed seeds, so a failure can be repeated.
 */
#include "game/puzzle/board/match/Groups.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/match/Recoloring.h"
#include "support/EngineTest.h"

namespace game {
namespace {

/// Rows parted by '/'; each letter is a kind, '.' joins nothing.
struct Drawn {
    // Places and kinds grow together, so an index means the same block in both. A slash adds no
    // entry; it only returns to x 0 one row further on.
    explicit Drawn(std::string_view rows) {
        Vec2 place;
        for (const char letter : rows) {
            if (letter != '/') {
                places.push_back(place);
                kinds.push_back(letter == '.' ? kLoner : letter);
            }
            place = letter == '/' ? Vec2{0, place.y + 1} : place + Vec2{1, 0};
        }
    }
    std::vector<Vec2> places;
    std::vector<int> kinds;
};

using GroupsTest = EngineTest;

TEST_F(GroupsTest, NeighboursAreThoseThatPhysicsFinds) {
    Physics::Get().BeginWorld(BoardPhysicsSettings());
    SceneObject::Create("block").Add<PieceCollider>(FlowCell::Open, kCellSize);
    std::vector<Collider*> found;
    const auto physicsFinds = [&](Vec2 gap) {
        Physics::Get().OverlapCircle(gap * kCellSize, 0.75f * kCellSize, LayerMask::All(), found);
        return !found.empty();
    };
    Random random(3);
    for (int i = 0; i < 2000; ++i) {
        const Vec2 gap{random.Range(-1.5f, 1.5f), random.Range(-1.5f, 1.5f)};
        // If shrinking or growing the gap by 2% changes the physics answer, rounding could decide
        // the result, so the sample is dropped.
        if (physicsFinds(gap * 0.98f) != physicsFinds(gap * 1.02f)) continue; // On the edge.
        ASSERT_EQ(AreNeighbours(gap), physicsFinds(gap)) << gap.x << ", " << gap.y;
    }
}

TEST_F(GroupsTest, AGroupIsTwoOrMoreOfAKindThatTouchSideways) {
    const std::pair<std::string_view, std::vector<size_t>> cases[] = {
        {"ab/ba", {}}, {"../..", {}}, {"aab/cbb", {2, 3}}, {"aba/aba/aaa", {7, 2}}, {"aa.aa", {2, 2}}, {"", {}},
    };
    // Table and finder are shared by all cases, so leftovers from a larger drawing would show up
    // in the smaller ones after it.
    NeighbourTable table;
    GroupFinder finder;
    for (const auto& [rows, expected] : cases) {
        const Drawn drawn(rows);
        table.Build(drawn.places);
        std::vector<size_t> sizes;
        for (const auto group : finder.Find(table, drawn.kinds)) sizes.push_back(group.size());
        EXPECT_EQ(sizes, expected) << rows;
    }
}

TEST_F(GroupsTest, RingsFollowTheGroupRoundItsBends) {
    // The ends are two cells apart in a straight line but four steps apart along the group, hence
    // ring 4.
    const std::vector<Vec2> horseshoe{{0, 0}, {0, 1}, {1, 1}, {2, 1}, {2, 0}};
    EXPECT_EQ(RingsAround(0, horseshoe), std::vector({0, 1, 2, 3, 4}));
    EXPECT_EQ(RingsAround(2, horseshoe), std::vector({2, 1, 0, 1, 2}));
}

TEST_F(GroupsTest, AStartColourMakesNoLineAndNoSquareIfItCanHelpIt) {
    using enum BlockColor;
    // Two reds left of {2, 2}, two in its column, and three that would complete a square with it.
    const std::vector<std::vector<Cell>> reds = {{{1, 2}, {0, 2}}, {{2, 1}, {2, 0}}, {{1, 2}, {2, 1}, {1, 1}}};
    engine::Random random(1);
    for (const auto& cells : reds) {
        const std::function colorAt = [&](Cell cell) { return std::ranges::count(cells, cell) ? Red : None; };
        for (int i = 0; i < 20; ++i) EXPECT_EQ(DrawEligibleColor(std::array{Red, Blue}, {2, 2}, colorAt, random), Blue);
        // With Red as the sole choice the rule gives way, so a colour is still returned.
        EXPECT_EQ(DrawEligibleColor(std::array{Red}, {2, 2}, colorAt, random), Red);
    }
}

TEST_F(GroupsTest, RecolouringMakesAMoveInPlayAlsoWhereChanceRarelyDoes) {
    using enum BlockColor;
    const std::array colors{Blue, Green, Orange, Purple, Red, Yellow, Brown, White, Black};
    const std::vector<StuckBlock> blocks{
        {{0, 0}, Red, false}, {{1, 0}, Blue}, {{0, 5}, Red, true, false}, {{1, 5}, Red, true, false}};
    for (uint64_t seed = 0; seed < 40; ++seed) {
        engine::Random random(seed);
        const std::vector<BlockColor> painted = Recolor(blocks, colors, [](int) { return true; }, random);
        // With nine colours, independent picks would seldom make both neighbours Red, yet every
        // one of the 40 seeds must do so. The red pair in row 5 does not spare the first two from
        // being matched.
        EXPECT_TRUE(painted[0] == Red && painted[1] == Red) << seed;
    }
}

} // namespace
} // namespace game
