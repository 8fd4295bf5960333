/*
 * Plays the town's windows as a player would, from the tap on a field to the town at rest again.
 * Most tests prepare the save first, then show the town, open a window, tap its buttons by name
 * and compare the save with what it held before. Time passes only through Settle, Tick and
 * TickFor, so two taps in a row reach the same window before it can close. Many tests end with
 * IsTownAtRest, because a window that goes away must also give back the zoom and the touches.
 */
#include "game/town/windows/UIVeriRodCostumePopup.h"
#include "game/town/windows/UIWindowBuild.h"
#include "game/town/windows/UIWindowBuildButton.h"
#include "game/town/windows/UIWindowBuildInfo.h"
#include "game/town/windows/UIWindowBuildMove.h"
#include "game/town/windows/UIWindowVerirodDebuff.h"
#include "game/town/windows/UIWindowVessels.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "gallery/RunningTown.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/UploadForms.h"
#include "game/scenes/GameSceneManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/town/commands/BuildingSell.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/ui/util/ClickLock.h"
#include "support/SaveTest.h"

namespace game {
namespace {

constexpr int kOpenField = 1001;
constexpr int kCottage = 61;
constexpr int kPip = 4001;
constexpr int kMoss = 4002;
constexpr int kCocoa = 3001;

/// A new player's town, without the lobby.
class TownWindowsTest : public SaveTest {
protected:
    TownWindowsTest() { GameSceneManager::Instance(); } // Commands reach their handlers through it.

    static WorldManager& Town() { return *WorldManager::Instance(); }
    static auto& Residents() { return Save().GameCache().worldCache.pims; }
    static int StandingOn(int fieldId) { return Town().GetConstrutedBuilding(fieldId)->type(); }
    static int64_t Stars() { return Save().GetItemCount(GoodsType::Star); }

    /// Puts a building there, for nothing.
    static void Place(int building, int fieldId) {
        // Only the type of a record that already lies on the field is changed; its id stays, and a
        // field without a record stays bare. The tests call it before the town is shown, so that
        // the town comes up with the building in place.
        for (auto& [id, record] : Save().GameCache().worldCache.buildings) {
            if (record.p == fieldId) record.type = building;
        }
        Save().DirtyCaching();
        Save().WriteDirtyCaching();
    }
    /// Zooms in as a tap on the field does.
    template <class Window> Window& OpenAt(int fieldId) {
        // What opens depends on what stands there: an open field brings UIWindowBuild, a cottage
        // UIWindowBuildInfo. The wait lets the zoom end before the window is looked for.
        WorldController::GetCurrentWorld()->OnClickField(*WorldController::GetCurrentWorld()->GetField(fieldId));
        TickFor(1.2f);
        return Shown<Window>();
    }
    template <class Window> static Window& Shown() {
        auto* window = Windows().FindUIWindow<Window>(Inactive::Skip);
        // A missing window ends the test with its name, where a null reference would bring down
        // the whole run.
        if (!window) throw std::runtime_error(std::string(Window::StaticType().name) + " isn't shown.");
        return *window;
    }
    // Being at rest takes all three: input is on, the zoom is back at 1 and the click lock is
    // released. A window that closes halfway through a zoom could leave one of them behind.
    static bool IsTownAtRest() {
        const WorldController& controller = *WorldController::Instance();
        return controller.IsInputEnabled() && controller.GetZoomScale() == 1 && !UIUtils::GetClickLock();
    }
};

TEST_F(TownWindowsTest, APreviewIsPaidOnceHoweverOftenTheTickIsTapped) {
    gallery::ShowTown();
    auto& build = OpenAt<UIWindowBuild>(kOpenField);
    // Counted before the first card is chosen, so that a price taken too early, for the preview,
    // would show as well.
    const int64_t stars = Stars();
    Tap(build, "0/choose");
    Settle();
    auto& buttons = Shown<UIWindowBuildButton>();
    Tap(buttons, "flip");
    // During the preview the model still holds the open field; the cottage and its flip arrive
    // only with the tick.
    EXPECT_EQ(Town().GetConstrutedBuilding(kOpenField)->mainTable()->functionType, BuildingFunctionType::Field);
    Tap(buttons, "confirm");
    // No time passes between the taps, so the second finds the window still there. The cottage
    // costs 3 stars, and a second payment would make it 6.
    Tap(buttons, "confirm");
    TickFor(2);
    EXPECT_EQ(StandingOn(kOpenField), kCottage);
    EXPECT_TRUE(Town().GetConstrutedBuilding(kOpenField)->IsFlip());
    EXPECT_EQ(Stars(), stars - 3);
    EXPECT_TRUE(IsTownAtRest());
}

// While a preview stands on the field, the field's own building is hidden. The first press of back
// ends the preview and must show it again; the second closes the cards and zooms out.
TEST_F(TownWindowsTest, APreviewThatIsCancelledLeavesTheFieldAndAllCardsAsTheyWere) {
    const World& world = gallery::ShowTown();
    OpenAt<UIWindowBuild>(kOpenField).OnClickBuild(0);
    Settle();
    const BuildingField& field = *world.GetField(kOpenField);
    EXPECT_FALSE(field.GetBuilding()->Object().IsActive());
    PressBack();
    Settle();
    EXPECT_TRUE(field.GetBuilding()->Object().IsActive());
    PressBack();
    TickFor(1);
    EXPECT_TRUE(Windows().ShownWindows().empty());
    EXPECT_TRUE(IsTownAtRest());
}

// The upgrade from 61 to 62 costs 500 gold, and the second tap on the question must not take
// another 500 or lead on to 63.
TEST_F(TownWindowsTest, AnUpgradeIsPaidOnceAndAWindowWhoseBuildingIsSoldCloses) {
    Place(kCottage, kOpenField);
    Save().AddItem(GoodsType::Gold, 10'000);
    gallery::ShowTown();
    const int64_t gold = Save().GetItemCount(GoodsType::Gold);
    auto& info = OpenAt<UIWindowBuildInfo>(kOpenField);
    Tap(info, "upgrade");
    Settle();
    // Kept from before the taps, so that both go to the same question and not to whatever is on
    // top by then.
    UIBaseWindow& question = *Windows().GetTopUI();
    Tap(question, "confirm");
    Tap(question, "confirm");
    TickFor(1);
    EXPECT_EQ(StandingOn(kOpenField), kCottage + 1);
    EXPECT_EQ(Save().GetItemCount(GoodsType::Gold), gold - 500);

    OpenAt<UIWindowBuildInfo>(kOpenField);
    // The sale goes out as a command behind the window's back, so the window has to notice by
    // itself that its building is gone.
    EXPECT_TRUE(Send(BuildingSellMsg{Town().GetConstrutedBuilding(kOpenField)->id(), {}}));
    TickFor(1);
    EXPECT_TRUE(Windows().ShownWindows().empty());
    EXPECT_TRUE(IsTownAtRest());
}

// The flip takes effect at once, without a tick to confirm it. The spot that is tapped belongs to
// field 1002, and the open field left behind at 1001 shows that the cottage moved and wasn't
// copied.
TEST_F(TownWindowsTest, ABuildingIsFlippedAndMovesToTheFieldThatIsTapped) {
    Place(kCottage, kOpenField);
    gallery::ShowTown();
    auto& info = OpenAt<UIWindowBuildInfo>(kOpenField);
    Tap(info, "flip");
    EXPECT_TRUE(Town().GetConstrutedBuilding(kOpenField)->IsFlip());
    Settle();
    Tap(info, "move");
    TickFor(1);
    Tap(Shown<UIWindowBuildMove>(), "spots/spot/choose");
    TickFor(3);
    EXPECT_EQ(StandingOn(1002), kCottage);
    EXPECT_EQ(Town().GetConstrutedBuilding(kOpenField)->mainTable()->functionType, BuildingFunctionType::Field);
    EXPECT_TRUE(IsTownAtRest());
}

TEST_F(TownWindowsTest, ACureTakesOneCup) {
    Save().AddPim(kMoss);
    // A new player has no residents, so the first record is the one just added. Any s other than 0
    // means that it ails.
    Residents().begin()->second.s = 4;
    gallery::ShowTown();
    const int64_t cups = Save().GetItemCount(kCocoa);
    const int64_t moss = Residents().begin()->first;
    auto& cure = *Windows().OpenModalWindow<UIWindowVerirodDebuff>(
        {.pimId = moss, .onCured = [this](int64_t) { Note("cured")(); }});
    Settle();
    Tap(cure, "cure");
    Tap(cure, "cure");
    Settle();
    // The diary holds a single entry, so the second tap neither called onCured again nor took
    // another cup.
    EXPECT_EQ(TakeDiary(), "cured");
    EXPECT_EQ(Save().GetItemCount(kCocoa), cups - 1);
    EXPECT_FALSE(Town().GetPim(moss)->IsAiling());
}

TEST_F(TownWindowsTest, AClockThatWasSetBackKeepsNoClipAwayFromTheIll) {
    constexpr int kCuringClip = 19;
    Save().AddPim(kMoss);
    Residents().begin()->second.s = 4;
    // The next clip is put a whole day ahead, as if it had been watched before the clock was set
    // back. The button has to show regardless.
    Save().SetAdCoolTime(kCuringClip, Now() + 86400);
    gallery::ShowTown();
    const auto& cure = *Windows().OpenModalWindow<UIWindowVerirodDebuff>({.pimId = Residents().begin()->first});
    Settle();
    EXPECT_TRUE(cure.Object().FindChild("ad", Depth::Descendants)->IsActive());
}

// There is only one straw hat. Pip wears it first, so the first card must not give it to Moss as
// well; the same tap on Pip's own card then takes it off, which leaves c at 0.
TEST_F(TownWindowsTest, TwoResidentsNeverWearTheSameCostumeAndASecondTapTakesItOff) {
    constexpr int kStrawHat = 4011;
    Save().AddPim(kPip);
    Save().AddPim(kMoss);
    Save().AddItem(kStrawHat, 1);
    gallery::ShowTown();
    const auto dress = [this](int64_t pimId) {
        auto& wardrobe = *Windows().OpenModalWindow<UIVeriRodCostumePopup>({.pimId = pimId});
        Settle();
        Tap(wardrobe, "0/wear");
        Settle();
        // The wardrobe is closed before the next resident's opens, so that each one starts from
        // the save as it is by then.
        wardrobe.Close();
        Settle();
        return Residents()[pimId].c;
    };
    const int64_t pip = Residents().begin()->first;
    const int64_t moss = std::next(Residents().begin())->first;
    EXPECT_EQ(dress(pip), kStrawHat);
    EXPECT_NE(dress(moss), kStrawHat);
    EXPECT_EQ(dress(pip), 0);
}

TEST_F(TownWindowsTest, ADeviceWhoseClockIsFastOffersNoClipBeforeTheBalloonsAreBack) {
    constexpr int kDock = 151;
    constexpr int kBigField = 1011;
    Place(kDock, kBigField);
    // The server is 600 seconds behind the device. A voyage that ended 300 seconds ago by the
    // device's clock has 300 seconds to go by the server's, and the server's time has to decide.
    TimeManager::Instance()->SetRealServerTime(Now() - 600);
    gallery::ShowTown();
    Town().GetConstrutedBuilding(kBigField)->data().e = Now() - 300;
    AttendanceCache& attend = Save().GameCache().userCache.attend;
    attend.shipExpire = 20270228; // All voyages of another day
    attend.shipCnt = 7;
    const auto& window = *Windows().OpenModalWindow<UIWindowVessels>();
    Settle();
    EXPECT_FALSE(window.Object().FindChild("here", Depth::Descendants)->IsActive());
    // One second more than the 300 that were left, and the window has to find out while it stays
    // open.
    Clock::Get().PretendSleep(301);
    Tick(2);
    EXPECT_TRUE(window.Object().FindChild("here", Depth::Descendants)->IsActive());
}

TEST_F(TownWindowsTest, PastMidnightTheBalloonsShowTheFirstTripAgain) {
    constexpr int kDock = 151;
    constexpr int kBigField = 1011;
    constexpr int kDay = 24 * 60 * 60;
    Place(kDock, kBigField);
    gallery::ShowTown();
    AttendanceCache& attend = Save().GameCache().userCache.attend;
    // With today's mark the six trips count, so the seventh is next. After a day they no longer
    // do, and the open window has to go back to the first.
    attend.shipExpire = TimeManager::Instance()->DayExpire();
    attend.shipCnt = 6;
    const auto& window = *Windows().OpenModalWindow<UIWindowVessels>();
    Settle();
    const auto isNext = [&](std::string_view trip) {
        return window.Object().FindChild(trip, Depth::Descendants)->FindChild("next", Depth::Descendants)->IsActive();
    };
    EXPECT_TRUE(isNext("trip_7"));
    // A whole day crosses midnight exactly once, at whatever hour the test runs.
    Clock::Get().PretendSleep(kDay);
    Tick(2);
    EXPECT_TRUE(isNext("trip_1") && !isNext("trip_7")) << "the clip would bring another gift than it promises";
}

// Each dock is away once while the other has been back for long, since its e is 1. A window that
// looked only at the first dock it finds would fail in one of the two rounds.
TEST_F(TownWindowsTest, BalloonsAreUnpackedAtWhicheverDockTheyAreBack) {
    constexpr int kDock = 151;
    constexpr int kBigFields[] = {1010, 1011};
    for (const int field : kBigFields) Place(kDock, field);
    gallery::ShowTown();
    for (const int away : kBigFields) {
        for (const int field : kBigFields)
            Town().GetConstrutedBuilding(field)->data().e = field == away ? Now() + 600 : 1;
        Save().DirtyCaching();
        const auto& window = *Windows().OpenModalWindow<UIWindowVessels>();
        Settle();
        EXPECT_TRUE(window.Object().FindChild("here", Depth::Descendants)->IsActive()) << away;
        Windows().GetTopUI()->Close();
        Settle();
    }
}

TEST_F(TownWindowsTest, AReplacedSaveLeavesNoWindowWithAnOldState) {
    constexpr int kDock = 151;
    Place(kDock, 1011);
    gallery::ShowTown();
    // The present save goes through an upload and comes back as a download. What the player owns
    // stays the same, but the records behind the windows are replaced.
    const auto download = [] { Save().WriteDownloadCaching({CompleteUpload(Save().GameCache(), 0)}, 9); };
    const auto& balloons = *Windows().OpenModalWindow<UIWindowVessels>();
    const SceneObject& purse = *Instantiate("ui/town/satisfaction", nullptr);
    Settle();
    Save().AddPim(kMoss);
    download();
    TickFor(1.1f);
    EXPECT_TRUE(balloons.Object().FindChild("here", Depth::Descendants)->IsActive());
    // Moss was added after the label was made, so a 1 means that it has read the new save.
    EXPECT_EQ(purse.FindChild("residents", Depth::Descendants)->Get<Label>().Text(), "1");
    Windows().GetTopUI()->Close();
    Settle();

    // The second download arrives in the middle of a preview. It must close the windows, bring
    // back the field's hidden building and zoom out, just as cancelling would.
    OpenAt<UIWindowBuild>(kOpenField).OnClickBuild(0);
    Settle();
    download();
    TickFor(1);
    EXPECT_TRUE(Windows().ShownWindows().empty());
    EXPECT_TRUE(WorldController::GetCurrentWorld()->GetField(kOpenField)->GetBuilding()->Object().IsActive());
    EXPECT_TRUE(IsTownAtRest());
}

TEST_F(TownWindowsTest, TheFirstCottageIsTaughtByTaps) {
    constexpr int kLesson = 600302;
    gallery::ShowTown();
    TutorialManager::Instance()->RunStep(kLesson);
    // The lesson lies over the town's windows and takes every tap itself. It stays the same window
    // to the end, so one reference is enough.
    const UIBaseWindow& lesson = *Windows().GetTopUI();
    const auto listen = [&](std::string_view talk) {
        for (int taps = 0; taps < 2; ++taps, Settle()) Tap(lesson, talk); // The first completes the line.
    };
    // The waits leave time for the zoom and for the windows that the lesson opens; a tap that
    // comes too early would find its target not yet there.
    TickFor(2.5f);
    listen("offer/talk");
    Tap(lesson, "field");
    TickFor(1.5f);
    Tap(lesson, "card");
    TickFor(0.7f);
    Tap(lesson, "tick");
    TickFor(3);
    EXPECT_EQ(StandingOn(kOpenField), kCottage);
    listen("praise/talk");
    EXPECT_TRUE(TutorialManager::IsCompleteStep(kLesson));
    EXPECT_TRUE(Windows().ShownWindows().empty());
    EXPECT_TRUE(IsTownAtRest());
}

TEST_F(TownWindowsTest, TheLessonOfCocoaNeverLeavesTheTownZoomedIn) {
    constexpr int kLesson = 604300;
    Save().AddPim(kMoss);
    Residents().begin()->second.s = 4;
    Residents().begin()->second.p = 0;
    gallery::ShowTown();
    // The lesson is broken off at three moments, shortly after it begins, a little later and well
    // into it. All rounds share one town, so each also needs the one before to have left it at
    // rest.
    for (const float secondsToSkip : {0.1f, 1.0f, 4.0f}) {
        SCOPED_TRACE(secondsToSkip);
        TutorialManager::CreateStepClass("TutorialStep3")->Play(TableStore::GetData<TutorialTable>(kLesson), {});
        TickFor(secondsToSkip);
        Windows().GetTopUI()->Close();
        TickFor(2);
        EXPECT_TRUE(IsTownAtRest());
    }
}

} // namespace
} // namespace game
