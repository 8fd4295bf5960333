/*
 * Drives the window manager through opening and reuse, the order of panels, closing with its
 * callbacks, the back key, the end of a scene and the history. Windows come either from an opening
 * call on the manager or from Place, which puts one into the scene and lets it register itself.
 * Callbacks and event listeners write words into the diary, and TakeDiary gives their order and
 * empties it. Closing may play an animation, so tests call Settle before they look at its end.
 */
#include "game/ui/windows/UIManager.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/WindowRows.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIBasePopup.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIResource.h"
#include "game/ui/windows/UIWindowCache.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "game/ui/windows/UIWindowToast.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using Dialog = UIWindowDialogCommon;
using enum SortingLayerType;
constexpr LayerInOrderType kFront = LayerInOrderType::Front;
constexpr std::string_view kDialogFile = "builtin/templates/ui/dialog_common.prefab";
constexpr std::string_view kQuitQuestion = "Leave the game?";

// StopVideo clears the flag that IsVideoPlaying returns, and topBar keeps the latest list only,
// replacing the one before.
struct Features : UIServices {
    bool IsVideoPlaying() const override { return video; }
    void StopVideo() override { video = false; }
    bool IsRewardedAdPlaying() const override { return advertisement; }
    void ShowTopBar(std::span<const int> widgets, bool) override { topBar.assign(widgets.begin(), widgets.end()); }

    bool video = false;
    bool advertisement = false;
    std::vector<int> topBar;
};

class UIManagerTest : public WindowTest, public Referable {
protected:
    static Dialog& Open(std::string text, const UICreateData& request = {}) {
        return *Windows().OpenModelessWindow<Dialog>(UIWindowDialogCommonData{.mDescriptionString = std::move(text)},
                                                     request);
    }

    /// A window that stands in the scene, and so makes itself known on its first frame.
    UIBaseWindow& Place(std::string_view xml) {
        auto& window = Instantiate(*Prefab::FromText(xml), &UIRoot::Get().Object()).Get<UIBaseWindow>();
        Tick();
        return window;
    }

    static Features& InstallFeatures() {
        UIServices::Install(std::make_unique<Features>());
        return static_cast<Features&>(UIServices::Current());
    }

    static Panel& PanelOf(const UIBaseWindow& window) { return window.Object().Get<Panel>(); }

public:
    // These are public because each test is a class derived from this one, and C++ does not let it
    // form &UIManagerTest::NoteBanner from a protected member.
    void NoteBanner(const UIActiveBannerData& banner) { Note(banner.isOn ? "banner" : "no-banner")(); }
    void NoteClosed(const UICloseData& closed) { Note(std::string(closed.mUIType->name))(); }
    void NoteSaving() { Note("saving")(); }
};

TEST_F(UIManagerTest, EveryRegisteredWindowHasARowAndThoseThatAreBuiltOpenFromIt) {
    int built = 0;
    for (const auto& [id, className] : UIResource::Entries()) {
        SCOPED_TRACE(className);
        const RowRef<iUIPrefab> row = WindowTables::GetPrefabData(id);
        ASSERT_TRUE(row);
        const TypeInfo* type = UIResource::GetResourceType(id);
        // A registered id without a type has a row but no class to build, so it stays out of the
        // count.
        if (!type) continue;
        Windows().PreLoading(*row);
        EXPECT_EQ(TakeProblems(), "");
        ++built;
    }
    // As many windows exist as were preloaded, and none of them is shown.
    EXPECT_EQ(UIRoot::Get().Object().FindAllBelow<UIBaseWindow>(Inactive::Include).size(), built);
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

TEST_F(UIManagerTest, APreloadedWindowIsTheOneThatOpens) {
    for (int times = 0; times < 2; ++times) Windows().PreLoading(*UIResource::GetPrefabData(Dialog::StaticType()));
    EXPECT_FALSE(Windows().FindUIWindow<Dialog>(Inactive::Skip));
    const Dialog* preloaded = Windows().FindUIWindow<Dialog>(Inactive::Include);
    EXPECT_EQ(&Open("A"), preloaded);
    EXPECT_EQ(preloaded->Object().Name(), "dialog_common");
    EXPECT_EQ(preloaded->Object().Parent()->Name(), "Middle");
}

TEST_F(UIManagerTest, WhatCannotOpenIsNull) {
    EXPECT_FALSE(Windows().OpenModalWindow<UIBasePopup>({}, {.successCallback = Note("opened")}));
    // The file now holds a window of another class than the one asked for. The opening must fail,
    // name the wanted class in the problems and leave successCallback uncalled.
    AddContent(kDialogFile, "<UIBasePopup use='common/popup'/>");
    EXPECT_FALSE(Windows().OpenModalWindow<Dialog>({}, {.successCallback = Note("opened")}));
    EXPECT_NE(TakeProblems().find("UIWindowDialogCommon"), std::string::npos);
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIManagerTest, AnAnimationThatWouldNeverCloseItsWindowIsNamed) {
    AddContent("templates/stuck.anim", "<Animation><State name='Open'/></Animation>");
    Prefab::FromText("\n<UIBasePopup use='common/popup'><Animator name='motion' controller='stuck'/></UIBasePopup>",
                     "mine.prefab");
    const std::string problems = TakeProblems();
    EXPECT_TRUE(problems.starts_with("mine.prefab:2") && problems.find("CloseAction") != std::string::npos) << problems;
}

TEST_F(UIManagerTest, ModelessWindowsJoinEachOtherAndAModalOneTakesTheNewestOverWithoutItsCallbacks) {
    Dialog& first = Open("A");
    Dialog& second = Open("B");
    EXPECT_NE(&first, &second);
    // With two of one class shown, this search gives the older, while the modal opening below
    // takes over the newer.
    EXPECT_EQ(Windows().FindUIWindow<Dialog>(Inactive::Skip), &first);
    second.SetCloseCallBack(Note("stale"));
    second.SetInActiveCallBack(Note("stale"));

    EXPECT_EQ(Windows().OpenModalWindow<Dialog>(UIWindowDialogCommonData{.mDescriptionString = "C"}), &second);
    EXPECT_EQ(second.Description(), "C");
    EXPECT_EQ(Windows().ShownWindows().size(), 2u);
    first.Close();
    second.Close();
    Settle();
    EXPECT_EQ(TakeDiary(), "");
    EXPECT_EQ(&Open("D"), &second);
}

TEST_F(UIManagerTest, NewerPanelsLieInFrontAndClosingAnOlderOneClosesTheGap) {
    Dialog& a = Open("A");
    Dialog& b = Open("B");
    Dialog& c = Open("C");
    const auto orders = [](const auto&... windows) { return std::vector{PanelOf(windows).Order()...}; };
    EXPECT_EQ(orders(a, b, c), (std::vector{1, 2, 3}));
    Windows().InActiveWindow(b);
    // c moves from 3 to 2 when b goes. A new window takes the highest order plus one, so the 7 set
    // by hand below leads to 8.
    EXPECT_EQ(orders(a, c), (std::vector{1, 2}));
    PanelOf(c).SetOrder(7);
    EXPECT_EQ(orders(Open("D")), std::vector{8});

    Dialog& front = Open("E", {Top, kFront});
    EXPECT_EQ(orders(front, Open("F", {Top, kFront})), (std::vector{900, 901}));
    EXPECT_EQ(PanelOf(front).GetSortingLayer(), SortingLayer::Top);

    const UIBaseWindow& placed = Place("<UIBaseWindow use='common/window' sortingLayer='Back'><Panel name='list' "
                                       "bind='mChildPanel[0]'/></UIBaseWindow>");
    // The child panel takes the order after its window, 2 after 1, and the next window in the
    // layer goes above both with 3.
    EXPECT_EQ(PartOf(placed, "list").Get<Panel>().Order(), 2);
    EXPECT_EQ(orders(Open("G", {Back})), std::vector{3});
}

TEST_F(UIManagerTest, TheOrderOfTheTwoCallbacksDependsOnWhetherThereIsAnAnimation) {
    UIEvent::AddEvent<UICloseEvent, &UIManagerTest::NoteClosed>(*this);
    UIEvent::AddEvent<UIWriteCacingEvent, &UIManagerTest::NoteSaving>(*this);
    // Without an animation the inactive callback comes before the close callback and the event;
    // with one, the window closes first and goes inactive when the animation has ended.
    // UIWindowCache also raises the saving event first and last.
    const std::pair<std::string_view, std::string_view> kCases[] = {
        {"<UIBasePopup use='common/window'/>", "inactive close UIBasePopup"},
        {"<UIBasePopup use='common/popup'/>", "close UIBasePopup inactive"},
        {"<UIWindowCache/>", "saving inactive close UIWindowCache saving"},
    };
    for (const auto& [xml, expected] : kCases) {
        UIBaseWindow& window = Place(xml);
        window.SetCloseCallBack(Note("close"));
        window.SetInActiveCallBack(Note("inactive"));
        window.Close();
        window.Close();
        Settle();
        EXPECT_EQ(TakeDiary(), expected);
    }
}

TEST_F(UIManagerTest, AWindowThatItsInactiveCallbackOpensAgainStaysOpen) {
    // Replaces the dialog by one without an animation, so Close runs through at once and the diary
    // can be read without Settle.
    AddContent(kDialogFile, "<UIWindowDialogCommon use='common/window'><Widget bind='mFrame'/><Grid bind='mColumn'/>"
                            "<Label bind='mDescription, mSubDescription'/></UIWindowDialogCommon>");
    Dialog& dialog = Open("A");
    dialog.SetCloseCallBack(Note("first"));
    // The callback opens the same dialog in the midst of its closing. The rest of that closing
    // must neither shut it again nor call the callback just set.
    dialog.SetInActiveCallBack([this] { Open("B").SetCloseCallBack(Note("second")); });
    dialog.Close();
    EXPECT_EQ(TakeDiary(), "first");
    EXPECT_FALSE(dialog.IsClose());

    // Closed inside its own opening.
    EXPECT_TRUE(Windows().OpenModalWindow(Dialog::StaticType())->IsClose());
    EXPECT_TRUE(Windows().ShownWindows().empty());
    // The modal opening took the dialog over from B and dropped the callback that would have noted
    // second.
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIManagerTest, AClosingWindowTakesNoClicksNotEvenOfAFingerThatWasDown) {
    // The cooldown of 0 matters: with a longer one, the button itself could swallow the later
    // clicks and the test would prove nothing about closing.
    UIBaseWindow& popup = Place("<UIBasePopup use='common/popup'><Picture name='frame'>"
                                "<Button name='buy' size='200,200' cooldown='0'/></Picture></UIBasePopup>");
    PartOf(popup, "buy").Get<Button>().onClick.Add(*this, Note("bought"));
    Settle();
    Tap(popup, "buy");
    EXPECT_EQ(TakeDiary(), "bought");

    const Vec2 buy = ScreenPointOf(PartOf(popup, "buy"));
    player::Do({InputEvent::Kind::Press, buy, 1});
    Tap(popup, "close");
    player::Do({InputEvent::Kind::Release, buy, 1});
    player::Tap(buy);
    EXPECT_TRUE(popup.IsClose() && popup.Object().IsActive());
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIManagerTest, TheEndOfASceneLeavesOnlyTopAndWhatDoesNotDestroyItself) {
    // A Ref turns false when its object is destroyed, which tells destruction from mere hiding.
    const Ref<Dialog> shown = Open("A");
    const Ref<Dialog> lasting = Open("B", {Back});
    const Ref<Dialog> top = Open("C", {Top});
    const Ref<Dialog> waiting = Open("D");
    shown->SetInActiveCallBack(Note("told"));
    lasting->SetSelfDestroy(false);
    Windows().InActiveWindow(*waiting);

    Windows().RemoveUISubTopLayer();
    EXPECT_TRUE(!shown && !waiting);
    EXPECT_TRUE(lasting->Object().IsActive() && top->Object().IsActive());
    EXPECT_EQ(Windows().FindUIWindow<Dialog>(Inactive::Include), top.Get());
    EXPECT_EQ(TakeDiary(), "");

    // Destroyed behind the manager's back.
    top->Object().Destroy();
    EXPECT_EQ(Windows().GetTopUI(), lasting.Get());
    // Order 1 shows that the destroyed window no longer holds a place in the Top layer.
    EXPECT_EQ(PanelOf(Open("E", {Top})).Order(), 1);
}

TEST_F(UIManagerTest, RetiredWindowsAreNotOpenedAgain) {
    const Ref<Dialog> shown = Open("A");
    const Ref<Dialog> waiting = Open("B");
    Windows().InActiveWindow(*waiting);
    ReloadContent();
    // A window waiting for reuse is destroyed by the reload. A shown one lives on, but is
    // destroyed when it closes and not kept.
    EXPECT_TRUE(shown && !waiting);
    shown->Close();
    Settle();
    EXPECT_FALSE(shown);
}

TEST_F(UIManagerTest, BannerAndTopBarFollowTheTopWindow) {
    // prefabName ties a row to a window by its name: lobby puts widget 5 into the bar,
    // dialog_common widget 6.
    AddContent("tables/widget_switch.csv", "index,prefabName,lobbyUi,widgetList\n1,lobby,1,5\n2,dialog_common,0,6\n");
    ReloadContent();
    const Features& features = InstallFeatures();
    UIEvent::AddEvent<UIActiveBannerEvent, &UIManagerTest::NoteBanner>(*this);
    Place("<UIBasePopup name='lobby' use='common/window' sortingLayer='Back' HasBanner='true'/>");
    EXPECT_EQ(features.topBar, std::vector{5});

    Dialog& dialog = Open("A");
    UIWindowToast::Open("It plays no part", 0.1f);
    EXPECT_EQ(features.topBar, std::vector{6});
    dialog.Close();
    Settle();
    EXPECT_EQ(features.topBar, std::vector{5});
    // Only changes are told: opening the dialog gives no-banner and closing it gives banner, while
    // placing the lobby and opening the toast add nothing.
    EXPECT_EQ(TakeDiary(), "no-banner banner");
}

TEST_F(UIManagerTest, TheBackKeyClosesFromTheTopAndThenAsksOnceWhetherToQuit) {
    Open("", {Middle, kFront}).SetCloseCallBack(Note("front"));
    Open("", {Middle}).SetCloseCallBack(Note("older"));
    Place("<UIBasePopup use='common/popup'/>").SetCloseCallBack(Note("newer"));
    Open("", {Top}).SetCloseCallBack(Note("top"));
    Open("", {Back}).SetCloseCallBack(Note("back"));
    Place("<UIBaseWindow use='common/window' sortingLayer='Top'/>").SetCloseCallBack(Note("plain"));
    const auto pressBack = [this] {
        PressBack();
        Settle();
        return Shows(kQuitQuestion);
    };
    for (int times = 0; times < 5; ++times) EXPECT_FALSE(pressBack());
    // Top comes before Middle and Middle before Back. Within Middle the order decides, so front
    // precedes newer though it opened earlier. The plain UIBaseWindow in Top is passed over and
    // keeps its place.
    EXPECT_EQ(TakeDiary(), "top front newer older back");

    EXPECT_TRUE(pressBack());
    // This press takes the open question away, so the next one can ask again.
    EXPECT_FALSE(pressBack());
    EXPECT_TRUE(pressBack());
    EXPECT_FALSE(GetEngine().QuitRequested());
    ASSERT_TRUE(player::TapWords("OK"));
    EXPECT_TRUE(GetEngine().QuitRequested());
}

TEST_F(UIManagerTest, WhatKeepsTheBackKeyFromTheQuitQuestion) {
    Features& features = InstallFeatures();
    // Each entry switches one hindrance on and off. Switching the video off changes nothing, so
    // its second round passes only if the back key has stopped it in the first.
    const std::function<void(bool)> kHindrances[] = {
        [](bool on) { UIUtils::SetClickLock(on); },
        [&](bool on) { features.video = features.video || on; }, // The key itself stops it.
        [&](bool on) { features.advertisement = on; },
        [](bool on) { Windows().SetQuitDialogLocked(on); },
        [](bool on) { on ? UIFade::FadeOut({}, 0.1f) : UIFade::FadeIn(0.1f); },
    };
    for (int index = 0; const auto& hinder : kHindrances) {
        SCOPED_TRACE(index++);
        for (const bool hindered : {true, false}) {
            hinder(hindered);
            Settle();
            PressBack();
            Settle();
            EXPECT_EQ(Shows(kQuitQuestion), !hindered);
        }
        // Takes away the question and whatever the fade has left, so the next hindrance starts
        // without windows.
        Windows().RemoveAllUI();
    }
}

TEST_F(UIManagerTest, TheHistoryBringsWindowsBackWithTheirRecordsAndPlaces) {
    // Back and kFront are not what an opening gets by default, so finding them again at the end
    // proves that the history has kept them along with the text.
    Open("Noted", {Back, kFront});
    Windows().HistorySaveAndOpenWindow<UIWindowSceneLoading>({}, {Middle});
    EXPECT_FALSE(Windows().FindUIWindow<Dialog>(Inactive::Skip));
    Windows().LoadHistory();
    TickFor(1.2f);
    ASSERT_EQ(Windows().ShownWindows().size(), 1u);
    EXPECT_TRUE(Shows("Noted"));
    EXPECT_EQ(Windows().GetTopUI()->CurrentLayer(), Back);
    EXPECT_EQ(Windows().GetTopUI()->CurrentOrder(), kFront);
}

} // namespace
} // namespace game
