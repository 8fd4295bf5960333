#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/TouchRouter.h"
#include "gallery/pages/blocks/SoftBlock.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "play/Session.h"
#include "script/Player.h"
#include "support/Allocations.h"
#include "support/NoErrors.h"

namespace gallery {
namespace {

using namespace game;

class BlocksPageTest : public testing::Test {
protected:
    static constexpr int kSide = 9;
    static constexpr int kPaint = 5;
    using Cells = std::vector<std::pair<int, int>>; ///< Column and row.

    BlocksPageTest() : mFirstCell(AllBlocks().front()->Object().WorldPosition()) {}

    static std::vector<SoftBlock*> AllBlocks() { return World::Get().FindAll<SoftBlock>(Inactive::Skip); }
    static int Heard(std::string_view sound) { return SilentSpeaker::Get().Count(sound); }

    Vec2 Middle(int column, int row) const {
        return mFirstCell + Vec2{static_cast<float>(column), static_cast<float>(-row)} * kCellSize;
    }
    Vec2 OnScreen(int column, int row) const { return TouchRouter::FindCamera()->WorldToScreen(Middle(column, row)); }
    /// A block or a stone.
    static Collider* PieceAt(Vec2 point) {
        std::vector<Collider*> found;
        Physics::Get().OverlapPoint(point, LayerMask::All(), found);
        return found.empty() ? nullptr : found.front();
    }
    Ref<SoftBlock> BlockAt(int column, int row) const {
        const Collider* piece = PieceAt(Middle(column, row));
        return piece ? piece->Object().Find<SoftBlock>() : nullptr;
    }

    /// Chequers the board, and gives these cells one colour of their own.
    std::vector<Ref<SoftBlock>> Paint(const Cells& cells) const {
        for (int row = 0; row < kSide + 2; ++row) {
            for (int column = 0; column < kSide; ++column) {
                if (const Ref<SoftBlock> block = BlockAt(column, row)) block->SetColor((column + row) % 2);
            }
        }
        std::vector<Ref<SoftBlock>> painted;
        for (const auto& [column, row] : cells) painted.emplace_back(BlockAt(column, row))->SetColor(kPaint);
        return painted;
    }

    NoErrors mNoErrors;
    play::Session mSession{[] {
        play::Options options = play::Options::ForGallery("Blocks");
        options.developer = true;
        return options;
    }()};
    Vec2 mFirstCell;
};

TEST_F(BlocksPageTest, AGroupAnswersThePressAtOnceAndPopsOutwardsWithRisingNotes) {
    const auto painted = Paint({{2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 1}});
    player::Do({.kind = InputEvent::Kind::Press, .position = OnScreen(5, 0)});
    const SceneObject& picture = painted[0]->Object().FindBelow<SpriteRenderer>(Inactive::Skip)->Object();
    EXPECT_LT(picture.Scale().y, 0.98f);

    player::Do({.kind = InputEvent::Kind::Release, .position = OnScreen(5, 0)});
    EXPECT_EQ(Heard("play/pop"), 1);
    player::Wait(0.14f);
    EXPECT_TRUE(painted[0] && !painted[3]);
    player::Wait(0.2f);
    EXPECT_FALSE(painted[0] || painted[1] || painted[2]);
    EXPECT_TRUE(painted[4]) << "It touches only at a corner.";

    std::vector<long> semitones;
    for (const auto& start : SilentSpeaker::Get().Starts()) {
        if (start.clip->Name() == "play/pop") semitones.push_back(std::lround(12 * std::log2(start.playback.pitch)));
    }
    EXPECT_EQ(semitones, (std::vector<long>{0, 2, 4, 7}));
}

TEST_F(BlocksPageTest, NothingPopsAloneOrBehindTheCloudsOrAfterADrag) {
    Paint({{2, 8}, {2, 9}, {3, 9}, {6, 0}, {7, 0}});
    player::Tap(OnScreen(2, 8));
    EXPECT_EQ(Heard("play/nope"), 1);
    player::Tap(Lerp(OnScreen(3, 8), OnScreen(3, 9), 0.6f));
    player::Drag(OnScreen(6, 0), OnScreen(7, 0), 0.1f);
    player::Wait(1);
    EXPECT_EQ(Heard("play/pop"), 0);
    EXPECT_EQ(Heard("play/land"), 0);
}

TEST_F(BlocksPageTest, TheConsoleTunesTheRunningBoard) {
    ConsoleManager::Instance()->Initialize().Execute("flow rise 0");
    ConsoleManager::Instance()->Initialize().Execute("flow rise 1e30");
    Paint({{1, 0}, {2, 0}});
    player::Tap(OnScreen(2, 0));
    player::Wait(1);
    EXPECT_FALSE(BlockAt(2, 0));
    ConsoleManager::Instance()->Initialize().Execute("flow rise 25");
    player::Wait(1);
    EXPECT_TRUE(BlockAt(2, 0));
}

TEST_F(BlocksPageTest, ABoardWhoseOnlyPairIsHiddenAfterAPopGetsNewColours) {
    Paint({{2, 8}, {3, 8}});
    player::Wait(1);
    EXPECT_EQ(Heard("play/shuffle"), 0);
    player::Tap(OnScreen(2, 8));
    player::Wait(0.65f);
    Paint({{6, 9}, {7, 9}});
    player::Wait(1);
    EXPECT_EQ(Heard("play/shuffle"), 1);

    SilentSpeaker::Get().Forget();
    for (int column = 0; column < kSide; ++column) player::Tap(OnScreen(column, 0));
    EXPECT_GT(Heard("play/pop"), 0);
}

TEST_F(BlocksPageTest, FillsUpAfterWildTappingAndThenAllocatesNothing) {
    const size_t places = AllBlocks().size();
    Random random(3);
    for (int round = 0; round < 20; ++round) {
        for (int tap = 0; tap < 20; ++tap) {
            player::Tap(OnScreen(random.Range(0, kSide), random.Range(0, kSide)));
            player::Wait(random.Range(0.0f, 0.3f));
        }
        player::Wait(3);
        for (int cell = 0; cell < kSide * (kSide + 1); ++cell) {
            ASSERT_TRUE(PieceAt(Middle(cell % kSide, cell / kSide))) << "round " << round << ", cell " << cell;
        }
        ASSERT_LE(AllBlocks().size(), places + 2 * kSide) << "Spare blocks pile up.";
    }
    EXPECT_GT(Heard("play/land"), 0);

    const size_t before = AllocationCount();
    player::Wait(1);
    EXPECT_EQ(AllocationCount(), before);
}

} // namespace
} // namespace gallery
