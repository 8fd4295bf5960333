// The first visit to a friend who has moved into the town.

#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "game/account/SendLoginScene.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/PimBubbles.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "support/PlayTest.h"

namespace game {
namespace {

constexpr int kPipVisit = 601202;
constexpr int kMoss = 4002;
constexpr int kMossVisit = 602702;
constexpr int kNibVisit = 606702;

class NewFriendTest : public PlayTest {
protected:
    // 0 when no visit or other lesson is playing.
    static int Visit() { return TutorialManager::Instance()->PlayingTutorialIndex(); }
    /// What the resident wears, as the save has it; 0 is Pip's pyjamas.
    static int LookOf(int kind) {
        // A look of -1 means that no such resident is in the save, as against 0 for one who hasn't
        // been dressed.
        for (const auto& [id, resident] : CachingManager::Instance()->GameCache().worldCache.pims) {
            if (resident.type == kind) return resident.c;
        }
        return -1;
    }
    /// The small figures, and the bubbles over them.
    static bool ShowsResidents() {
        // A hidden figure is still in the world, but its renderer doesn't run. One visible figure
        // or one bubble is enough for true, so false means that all of them are hidden.
        const auto isShown = [](const PimWrappingData* resident) {
            const Pim& figure = *WorldController::GetCurrentWorld()->GetPim(resident->id());
            return figure.Object().FindBelow<Renderer>(Inactive::Skip)->IsRunning();
        };
        return std::ranges::any_of(WorldManager::Instance()->GetMyPimList(), isShown) ||
               engine::World::Get().FindFirst<PimBubble>(Inactive::Skip);
    }
    static void ReachLobby() {
        // The scene alone isn't enough, since the tests use the current world right after this
        // without a check.
        WaitUntil([] { return Scene() == GameSceneType::LobbyScene && WorldController::GetCurrentWorld(); });
    }
    void WinAndGoHome(int stage) {
        Begin(fmt::format("--reached {} --lessons", stage));
        Play("win; tap @home");
        ReachLobby();
    }
    // For use after a restart or a crash, when the game stands at the login scene again.
    void EnterFromLogin() {
        Tap("play");
        ReachLobby();
        Play("wait 0.5");
    }
};

TEST_F(NewFriendTest, TheFirstVisitAfterPipHasComeShowsHimAndGoesBackByItself) {
    // Pip's visit must come whether the player goes home at once or plays another stage first.
    for (const std::string_view way : {"win; tap @home", "win; tap @next; win; tap @home"}) {
        SCOPED_TRACE(way);
        Begin("--reached 12 --lessons");
        Play(way);
        ReachLobby();
        EXPECT_EQ(Visit(), kPipVisit);
        const SceneObject& town = WorldController::GetCurrentWorld()->Object();
        // Copies, since town refers to the live object that the visit moves and enlarges.
        // Afterwards both must be exactly as they were.
        const std::pair before{town.Position(), town.Scale()};
        Play("until \"Pip\"");
        EXPECT_GT(town.Scale().x, before.second.x * 4);
        Play("wait 2.5");
        EXPECT_EQ(std::pair(town.Position(), town.Scale()), before);
        EXPECT_TRUE(play::LobbyTakesTaps() && play::CanTap("shop"));
        Play("restart");
        EnterFromLogin();
        // The restart shows that the visit was saved as seen, and not just ended.
        EXPECT_EQ(Visit(), 0);
    }
}

TEST_F(NewFriendTest, OneTapDressesMossAndTheTownIsAsBefore) {
    WinAndGoHome(27);
    const SceneObject& town = WorldController::GetCurrentWorld()->Object();
    const Vec2 position = town.Position();
    const Vec2 scale = town.Scale();
    Play("until \"Dress Moss\"; wait 0.5");
    EXPECT_NE(town.Scale(), scale);
    EXPECT_FALSE(ShowsResidents());
    // Showing the world anew in the middle of the visit must not bring the hidden residents back.
    WorldController::Instance()->ShowAnew(); // The save of another device has come.
    EXPECT_FALSE(ShowsResidents());
    Play("tap @tap_friend; wait 0.55");
    // About half a second after the tap the next stage's window is already open to taps, while the
    // lobby's shop isn't yet.
    EXPECT_TRUE(play::CanTap("start"));
    EXPECT_FALSE(play::CanTap("shop"));
    Play("wait 1.5");
    EXPECT_EQ(LookOf(kMoss), kMoss);
    EXPECT_EQ(town.Position(), position);
    EXPECT_EQ(town.Scale(), scale);
    EXPECT_TRUE(WorldController::Instance()->IsInputEnabled());
    EXPECT_TRUE(play::LobbyTakesTaps() && play::CanTap("shop") && play::CanTap("menu") && ShowsResidents());
}

TEST_F(NewFriendTest, ItComesAgainUntilMossIsDressedWhateverInterruptsIt) {
    WinAndGoHome(27);
    // Each moment is used twice, first for a return to the login and then for a crash, so the
    // visit is broken off early, midway and late. Nothing of it may count as seen by then.
    for (const std::string_view moment : {"wait 0.2", "wait 1", "wait 2.5"}) {
        SCOPED_TRACE(moment);
        Play(moment);
        SendLoginScene();
        WaitUntil([] { return Scene() == GameSceneType::LoginScene; });
        EnterFromLogin();
        EXPECT_EQ(Visit(), kMossVisit);
        Play(moment);
        Play("crash");
        EnterFromLogin();
        EXPECT_EQ(Visit(), kMossVisit);
    }
    // Only 0.2 seconds lie between the tap and the crash, so the dress and the end of the visit
    // must be saved at the tap, and not after the scene has played out.
    Play("until \"Dress Moss\"; wait 0.5; tap @dress; wait 0.2; crash");
    EnterFromLogin();
    EXPECT_EQ(Visit(), 0);
    EXPECT_EQ(LookOf(kMoss), kMoss);
}

TEST_F(NewFriendTest, TheBackKeyLeavesItForGood) {
    WinAndGoHome(27);
    // Unlike a crash, the back key counts as having seen the visit: it doesn't come again, and
    // Moss stays undressed with a look of 0.
    Play("wait 1; back; wait 1");
    EXPECT_TRUE(play::LobbyTakesTaps() && play::CanTap("shop") && ShowsResidents());
    Play("restart");
    EnterFromLogin();
    EXPECT_EQ(Visit(), 0);
    EXPECT_EQ(LookOf(kMoss), 0);
}

TEST_F(NewFriendTest, TheAdvertisementAndTheDailyGiftWaitTheirTurn) {
    WinAndGoHome(47);
    // The skipped day makes the daily gift due. First comes the visit, then the window of the next
    // stage with nothing over it, and "Day 1" only once that is closed.
    Play("skip 1d; until \"Dress Tuck\"; wait 0.5; tap @dress; wait 0.55; tap @start; wait 2");
    EXPECT_TRUE(play::CanTap("helper_1")) << "nothing lies over the window of the next stage";
    Play("tap @close; until \"Day 1\"; restart");
}

TEST_F(NewFriendTest, AnOldPlayerVisitsOnlyWhoHasComeLast) {
    Begin("--reached 70");
    Play("enter");
    UserCache& user = CachingManager::Instance()->GameCache().userCache;
    // Takes the later visits out of the seen ones: 602702 and 606702 end in 02 and are above
    // 602700, while Pip's 601202 stays.
    std::erase_if(user.tutorialList, [](int seen) { return seen % 100 == 2 && seen > 602700; });
    // The save holds the list a second time as text joined by commas, so both are changed alike
    // before it is marked for saving.
    user.user.tutorials = fmt::format("{}", fmt::join(user.tutorialList, ","));
    CachingManager::Instance()->DirtyCaching();
    Play("restart");
    EnterFromLogin();
    EXPECT_EQ(Visit(), kNibVisit);
    Play("until \"Dress Nib\"; wait 0.5; tap @dress; wait 2; restart");
    EnterFromLogin();
    // After Nib's visit none of the others removed above comes up, so they are passed over for
    // good and not just put off.
    EXPECT_EQ(Visit(), 0);
}

} // namespace
} // namespace game
