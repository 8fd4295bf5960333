/*
 * Checks the town as it is drawn and touched: what stands on the fields, how the view pans and
 * zooms, and how residents and balloons move. Build and MoveIn write to the save, ShowTown then
 * shows it, and the scene is compared with the records or with its own earlier place. Input comes
 * as taps, drags and wheel turns in screen pixels, and effects are read after ticks.
 */
#include "engine/device/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/buildings/VesselsBuilding.h"
#include "game/ui/util/ClickLock.h"
#include "support/Allocations.h"
#include "support/TownTest.h"

namespace game {
namespace {

constexpr int kCottage = 61;
constexpr int kClockTower = 51;
constexpr int kPip = 4001;

using TownWorldTest = TownTest;

TEST_F(TownWorldTest, EachFieldShowsWhatTheSaveSays) {
    Build(1001, kCottage).d = 2;
    ShowTown();
    EXPECT_EQ(Field(1001).GetBuilding()->ShownType(), kCottage);
    // A d of 2 means flipped, which is drawn by a negative scale in x.
    EXPECT_LT(Field(1001).GetBuilding()->Object().Scale().x, 0);
    EXPECT_EQ(Field(1009).GetBuilding()->ShownType(), kClockTower);
    EXPECT_EQ(Field(1002).GetBuilding()->State(), FieldState::Field);
    EXPECT_EQ(Field(2006).GetBuilding()->State(), FieldState::Rock);
    EXPECT_EQ(Town().GetField(2007), nullptr);
    EXPECT_EQ(Town().GetField(BuildingWrappingData::DELTE_FIELD_ID), nullptr);
}

TEST_F(TownWorldTest, ResidentsAreDrawnBeforeAndBehindTheHousesThatTheyPass) {
    Build(1001, kCottage);
    MoveIn(kPip);
    ShowTown();
    Pim& pip = *Town().GetPim(100 + kPip);
    const BuildingField& cottage = Field(1001);
    const Vec2 door = cottage.Object().Position();
    // Above the door a resident is behind the house, below it in front. The highest order of one
    // must lie under the lowest of the other, or parts of them would mix, even at a quarter of a
    // unit.
    for (const float step : {1.0f, -1.0f, 0.25f, -0.25f}) {
        pip.SetPosition(door + Vec2{0, step});
        const bool isBehind = pip.GetMaxSortingOrder() < cottage.GetMinSortingOrder();
        const bool isInFront = pip.GetMinSortingOrder() > cottage.GetMaxSortingOrder();
        EXPECT_EQ(std::pair(isBehind, isInFront), std::pair(step > 0, step < 0)) << step;
    }
}

// From the tap until the window has closed, input is off and the click lock is held. Closing has
// to undo the zoom to 6 as well as the shift, so that the player is back at the same place.
TEST_F(TownWorldTest, ATapOnAFieldZoomsInUntilItsWindowCloses) {
    const Vec2 place = Town().Object().Position();
    TapField(1001);
    EXPECT_FALSE(Controller().IsInputEnabled());
    EXPECT_TRUE(UIUtils::GetClickLock());
    TickFor(1);
    EXPECT_FLOAT_EQ(Town().Object().Scale().x, 6);
    PressBack();
    EXPECT_TRUE(TickUntil([] { return Controller().IsInputEnabled(); }));
    EXPECT_LT(Distance(Town().Object().Position(), place), 0.01f);
    EXPECT_FALSE(UIUtils::GetClickLock());
}

TEST_F(TownWorldTest, LeavingTheLobbyWhileItZoomsGivesTheTouchesBack) {
    TapField(1001);
    ASSERT_TRUE(UIUtils::GetClickLock());
    // Clear cuts the zoom short, so its end never comes to release the lock.
    Controller().Clear();
    Tick(2);
    EXPECT_FALSE(UIUtils::GetClickLock());
}

TEST_F(TownWorldTest, APanGlidesOnAndNeverTaps) {
    const SceneObject& town = Town().Object();
    const Vec2 start = town.Position();
    // 300 pixels in 0.2 seconds are fast enough to glide: the town goes on for more than 40 units
    // after the finger is lifted and then stands still. That input stays on shows that no field
    // was opened.
    player::Drag({540, 900}, {540, 1200}, 0.2f);
    EXPECT_TRUE(Controller().IsInputEnabled());
    const float released = town.Position().y;
    EXPECT_GT(released, start.y + 100);
    TickFor(4);
    const float rested = town.Position().y;
    EXPECT_GT(rested, released + 40);
    Tick(10);
    EXPECT_EQ(town.Position().y, rested);
}

TEST_F(TownWorldTest, TheTownCoversTheScreenHoweverItIsPannedAndZoomed) {
    const auto covers = [] {
        // The town's size at scale 1, with its position as the centre and the middle of the screen
        // as the origin. The extra 2 units forgive rounding at the edges.
        const Vec2 size = Vec2{1000, 2285} * Town().Object().Scale();
        const Rect town = Rect::Around(Town().Object().Position(), size + Vec2{1, 1} * 2);
        const Vec2 half = Screen::Get().UISize() / 2;
        return town.Contains(half) && town.Contains(-half) && town.Contains({half.x, -half.y});
    };
    for (const Vec2 pixels : {Vec2{1080, 1920}, Vec2{2560, 1080}, Vec2{1080, 2640}, Vec2{1536, 2048}}) {
        Screen::Get().Resize(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        Tick(2);
        EXPECT_TRUE(covers()) << pixels.x;
        // Far more notches than needed, so that both ends of the zoom are reached. The drag
        // towards a corner then tries to pull the town's edge into view.
        for (const float notches : {-30.0f, 30.0f, -30.0f}) {
            player::Do({.kind = InputEvent::Kind::Wheel, .position = pixels / 3, .amount = notches});
            player::Drag(pixels / 2, {0, pixels.y}, 0.1f);
            TickFor(1);
            EXPECT_TRUE(covers()) << pixels.x << ", zoomed by " << notches;
        }
    }
}

TEST_F(TownWorldTest, OnAScreenThatIsTurnedAndTurnedBackThePlayerSeesTheSameAgain) {
    const auto turnTo = [this](int width, int height) {
        Screen::Get().Resize(width, height);
        Tick(2);
    };
    const SceneObject& town = Town().Object();
    player::Do({.kind = InputEvent::Kind::Wheel, .position = {300, 600}, .amount = 2});
    const Vec2 scale = town.Scale();
    const Vec2 place = town.Position();
    // Without a shift to the side, a place lost by turning wouldn't be noticed.
    ASSERT_GT(place.x, 1);
    for (const bool looksAtField : {false, true}) {
        turnTo(2340, 1080);
        EXPECT_GT(town.Scale().x, 2 * scale.x);
        // Divided by the scale, the position says which part of the town is in the middle, and
        // turning must not change that height.
        EXPECT_NEAR(town.Position().y / town.Scale().y, place.y / scale.y, 0.01f);
        // The second round also visits a field while the screen is turned. Zooming in and out
        // there must not overwrite the view that is remembered for the upright screen.
        if (looksAtField) {
            TapField(1009);
            ASSERT_FALSE(Controller().IsInputEnabled());
            TickFor(1);
            PressBack();
            ASSERT_TRUE(TickUntil([] { return Controller().IsInputEnabled(); }));
        }
        turnTo(1080, 1920);
        EXPECT_EQ(town.Scale(), scale) << looksAtField;
        EXPECT_LT(Distance(town.Position(), place), 0.01f) << looksAtField;
    }
}

TEST_F(TownWorldTest, ItIsShownAnewWhenTheSaveIsReplaced) {
    WorldManager::Instance()->OnEnterLobby();
    Build(1001, kCottage);
    MoveIn(kPip);
    UIEvent::Invoke<EventSaveReplaced>();
    ASSERT_EQ(Field(1001).GetBuilding()->ShownType(), kCottage);
    // Looking right isn't enough: the scene has to hold the very wrappers that the manager has
    // now, or later changes would go to the old ones.
    EXPECT_EQ(Field(1001).GetBuilding()->Data(), WorldManager::Instance()->GetConstrutedBuilding(1001));
    EXPECT_EQ(Town().GetPim(100 + kPip)->Data(), WorldManager::Instance()->GetPim(100 + kPip));
}

TEST_F(TownWorldTest, TheBalloonsAreAwayForAsLongAsTheirVoyageLasts) {
    constexpr int kDock = 151;
    ClearStages(10);
    Build(1011, kDock).e = Now() + 60;
    ShowTown();
    // The cast throws if the field shows any other kind of building.
    const auto& dock = dynamic_cast<const VesselsBuilding&>(*Field(1011).GetBuilding());
    using enum VesselsBuilding::VesselsState;
    EXPECT_EQ(dock.Sailing(), SaillingFinish);
    // The state is set by hand, so the test needn't wait out the 60 seconds. Coming back is a trip
    // of about 3 seconds before the balloons lie at anchor.
    dock.Data()->SetProduceState(ProduceStateType::COMPLETE);
    Tick();
    EXPECT_EQ(dock.Sailing(), SailBack);
    TickFor(3.1f);
    EXPECT_EQ(dock.Sailing(), Anchor);
    dock.Data()->SetProduceState(ProduceStateType::PRODUCE);
    Tick();
    EXPECT_EQ(dock.Sailing(), Sailling);
}

TEST_F(TownWorldTest, AnAilingResidentStandsStillUntilItIsCured) {
    PimData& record = MoveIn(4002);
    record.s = static_cast<int>(VeriRodDebuffStateType::Hunger);
    ShowTown();
    const Pim& moss = *Town().GetPim(record.id);
    const Vec2 place = moss.Object().Position();
    TickFor(10);
    EXPECT_EQ(moss.Object().Position(), place);
    // The record is changed directly in the save, and the resident must notice without being told.
    // It may take up to 30 seconds to set off.
    record.s = 0;
    EXPECT_TRUE(TickUntil([&] { return moss.Object().Position() != place; }, 30));
}

TEST_F(TownWorldTest, LivesWithoutAskingForMemory) {
    for (const int resident : {4001, 4002, 4003, 4004}) MoveIn(resident);
    ShowTown();
    WorldManager::Instance()->OnEnterLobby();
    // The first 20 seconds may still ask for memory while everything is used for the first time.
    // After that, a single allocation in any tick fails the test.
    TickFor(20);
    const size_t allocations = AllocationCount();
    TickFor(20);
    EXPECT_EQ(AllocationCount() - allocations, 0u);
}

} // namespace
} // namespace game
