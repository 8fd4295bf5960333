/*
 * Checks the lobby window by tapping its parts and reading what is shown or saved: which buttons a
 * stage unlocks, which stage is offered next, how chests pay out, and how the window hides and
 * returns. OpenLobbyAfter sets the last cleared stage and gives the window to look at. Tests that
 * need the town create the scene and show the town before they open the lobby, and changed tables
 * must be reloaded before it opens too.
 */
#include "engine/device/Screen.h"
#include "engine/scene/Prefab.h"
#include "game/lobby/Shortcuts.h"
#include "game/lobby/UIBoxRewardPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/LobbyTest.h"
#include "support/Pictures.h"

namespace game {
namespace {

class UIWindowLobbyTest : public LobbyTest {
protected:
    /// One after stage 15 with 300 gold, and the last after stage 25.
    void PlaceTwoChests() {
        // Both chests draw from type 1, whose only row is 300 of item 10, so the reward does not
        // depend on chance.
        AddContent("tables/stage_reward.csv", "index,stageIndex,gachaType\n1,10015,1\n2,10025,1\n");
        AddContent("tables/gacha.csv", "index,type,probability,itemId,count\n1,1,1,10,300\n");
        ReloadContent();
    }
};

TEST_F(UIWindowLobbyTest, Picture) {
    PlaceTwoChests();
    Screen::Get().Resize(540, 960);
    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    OpenLobbyAfter(10011);
    const Result<Image> picture = player::TakePicture();
    ASSERT_TRUE(picture) << picture.Reason();
    // The picture is taken at 540 by 960 and halved before it is compared with the approved one.
    EXPECT_TRUE(LooksAsApproved(picture->Resized(270, 480), "lobby"));
}

TEST_F(UIWindowLobbyTest, AButtonShowsOnceItsFeatureIsOpen) {
    const std::pair<int, std::string_view> cases[] = {
        {10006, "start chest stars"},
        {10007, "start chest stars shop quests mail friends"},
        {10034, "start chest stars shop quests mail challenge friends"},
        {10040, "start chest stars shop quests mail challenge friends guild"},
    };
    for (const auto& [cleared, expected] : cases) {
        const UIWindowLobby& lobby = OpenLobbyAfter(cleared);
        // The diary follows the order of this list, not the order in which features unlock. That
        // is why "challenge", which comes at 10034, stands before "friends", which comes at 10007.
        for (const char* part :
             {"start", "chest", "stars", "shop", "quests", "mail", "challenge", "friends", "guild"}) {
            if (IsShown(lobby, part)) Note(part)();
        }
        EXPECT_EQ(TakeDiary(), expected) << cleared;
    }
}

TEST_F(UIWindowLobbyTest, StartOffersTheNextStageAndSoDoesItsShortcut) {
    const UIWindowLobby& lobby = OpenLobbyAfter(10011);
    EXPECT_TRUE(Shows("12"));
    Tap(lobby, "start");
    EXPECT_TRUE(Windows().FindUIWindow<UIWindowStageReady>(Inactive::Skip));
    EXPECT_EQ(Save().GetLastSelectStage().index, 10012);

    // With 10012 cleared, a shortcut that wrongly reacted would select 10013, so the unchanged
    // 10012 below proves that these four words do nothing. Case counts: "stage" is ignored and
    // "STAGE" works.
    Save().SetFinalStage(10012);
    for (const char* nothing : {"stage", "", "SCORE", "99"}) UIUtils::ShortcutsUI(nothing);
    EXPECT_EQ(Save().GetLastSelectStage().index, 10012);
    UIUtils::ShortcutsUI("STAGE");
    EXPECT_EQ(Save().GetLastSelectStage().index, 10013);
}

TEST_F(UIWindowLobbyTest, StagesThatOpenAtASetTimeOpenInARunningGame) {
    // The first row lies in the past, so stages up to 10020 are open. Those up to 10030 follow in
    // 60 seconds and those up to 10040 in 120.
    AddContent("tables/stage_schedule.csv",
               fmt::format("index,openStage,openTime\n1,10020,1\n2,10030,{}\n3,10040,{}\n", Now() + 60, Now() + 120));
    ReloadContent();
    Save().ExpireDataInitialize();
    const UIWindowLobby& lobby = OpenLobbyAfter(10020);
    // Stage 20 is cleared and 21 is still shut, so the lobby offers 20 again.
    EXPECT_TRUE(Shows("Play again") && Shows("20"));
    SetDate(Now() + 60);
    Save().ExpireDataRefresh();
    Tick();
    EXPECT_TRUE(Shows("Stage") && Shows("21"));

    Save().SetFinalStage(10030);
    SetDate(Now() + 60);
    // Neither a refresh nor a tick comes between the new date and this tap, so the tap itself has
    // to find that 10031 is open.
    Tap(lobby, "start");
    EXPECT_EQ(Save().GetLastSelectStage().index, 10031);
}

TEST_F(UIWindowLobbyTest, AShortcutBehindTheGateSaysWhenItOpens) {
    OpenLobbyAfter(10006);
    UIUtils::ShortcutsUI(Shortcuts::BINGO);
    Settle();
    // The player is one stage short: once 10007 is cleared, stage 8 is next and the gate opens.
    EXPECT_TRUE(Shows("Opens at stage 8."));
}

TEST_F(UIWindowLobbyTest, AButtonHangsOverTheDockWhoseBalloonsSailedBeforeThePlayerCame) {
    constexpr int kDock = 151;
    constexpr int kBigField = 1011;
    // The dock is put into the save before the town is shown and the lobby opened, so the button
    // cannot depend on seeing the balloons leave.
    for (auto& [id, building] : Save().GameCache().worldCache.buildings) {
        if (building.p == kBigField) building.type = kDock;
    }
    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    EXPECT_TRUE(IsShown(OpenLobbyAfter(10011), "balloons"));
}

TEST_F(UIWindowLobbyTest, AChestOpensAtItsStageOnceAndThenNamesTheNext) {
    PlaceTwoChests();
    const int64_t gold = Save().GetGoldCount();
    Tap(OpenLobbyAfter(10014), "chest");
    Settle();
    EXPECT_TRUE(Shows("Stage 15"));
    EXPECT_TRUE(Shows("Clear more stages"));

    const UIWindowLobby& lobby = OpenLobbyAfter(10015);
    Tap(lobby, "chest");
    // The second tap must neither open the chest again nor pay twice: the gold at the end is up by
    // 300, not 600.
    Tap(lobby, "chest");
    const auto* popup = Windows().FindUIWindow<UIBoxRewardPopup>(Inactive::Skip);
    ASSERT_TRUE(popup);
    // The lid opens between 0.6 and 0.9 seconds after the taps.
    TickFor(0.6f);
    EXPECT_TRUE(IsShown(*popup, "shut"));
    TickFor(0.3f);
    EXPECT_FALSE(IsShown(*popup, "shut"));
    EXPECT_TRUE(Shows("x300"));
    EXPECT_TRUE(Shows("Stage 25"));
    // Reading the gold after a restart proves that the reward was written to the save and not just
    // shown.
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), gold + 300);
}

TEST_F(UIWindowLobbyTest, AfterTheLastChestThereIsNone) {
    PlaceTwoChests();
    EXPECT_TRUE(IsShown(OpenLobbyAfter(10025), "chest"));
    // Stage 25 was cleared before this line too. What removes the chest is that its reward now
    // counts as taken.
    Save().SetClearGachaStage(10025);
    EXPECT_FALSE(IsShown(OpenLobbyAfter(10025), "chest"));
}

TEST_F(UIWindowLobbyTest, HiddenItTakesNoTapsAndTheBackKeyWaitsForTheFade) {
    const UIWindowLobby& lobby = OpenLobbyAfter(10011);
    Tap(lobby, "hide");
    // This press falls into the fade and must be swallowed. If it counted, the lobby would come
    // back and more than one text would be left on screen.
    PressBack();
    Settle();
    EXPECT_EQ(AllShownWords().size(), 1u);
    Tap(lobby, "start");
    EXPECT_FALSE(Windows().FindUIWindow<UIWindowStageReady>(Inactive::Skip));

    PressBack();
    Settle();
    EXPECT_TRUE(Shows("12") && Shows("Full"));
    // The press that brings the lobby back must not also open a dialog.
    EXPECT_FALSE(Windows().FindUIWindow<UIWindowDialogCommon>(Inactive::Skip));
}

TEST_F(UIWindowLobbyTest, ABuildingThatIsTappedWhileItIsHiddenBringsAllOfItBack) {
    constexpr int kTower = 1009;
    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    const UIWindowLobby& lobby = OpenLobbyAfter(10011);
    Tap(lobby, "hide");
    Settle();
    World& town = *WorldController::GetCurrentWorld();
    town.OnClickField(*town.GetField(kTower));
    TickFor(1.5f);
    // The tap on the building brings back the bar at the top but not yet the lobby's own buttons.
    // Those return with the back key.
    EXPECT_TRUE(IsShown(Bar(), "gold"));
    EXPECT_FALSE(IsShown(lobby, "start"));
    PressBack();
    TickFor(1);
    EXPECT_TRUE(IsShown(lobby, "start"));
    EXPECT_EQ(Windows().GetTopUI(), &lobby);
}

} // namespace
} // namespace game
