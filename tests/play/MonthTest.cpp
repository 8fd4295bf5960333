// A month in the life of a new player, from the first start to the last stage and a complete town: with a purchase, a
// crash, a week offline, a patch, a second phone, and some days away.
//
// On request: LOFT_PICTURES=FOLDER takes a picture of all that the player meets, LOFT_DIARY=1 prints each step with the
// goods, LOFT_FRAMES=1 draws and times each tick, and LOFT_KEEP=1 ends it after some days, and puts all that later
// versions must get along with into tests/former/.

#include "app/desktop/BundledServer.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/render/Sprite.h"
#include "engine/scene/World.h"
#include "engine/ui/Picture.h"
#include "engine/ui/UIRoot.h"
#include "game/packages/Folders.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/town/windows/UIItemShopBuild.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/windows/UIManager.h"
#include "script/Ticks.h"
#include "server/LocalServer.h"
#include "support/DrawnFrame.h"
#include "support/EventVisits.h"
#include "support/FormerLife.h"
#include "support/Ledger.h"
#include "support/Patches.h"
#include "support/PatientPlayer.h"
#include "support/Soak.h"
#include "support/TownPlayTest.h"

#include <fmt/chrono.h>

namespace game {
namespace {

// Each step names itself by Step(), does its taps and mostly ends with mPlayer.GoHome(), so that
// the next one finds the lobby's buttons. What must outlast a restart of the game, such as the
// day, the goods paid and the sights already met, is kept here and not in the game.
class Month : public TownPlayTest {
protected:
    Month() {
        // The patient player's own sights go through TakePicture() as well, and so fall under the
        // same rule of once for each sight.
        mPlayer.onLook = [this](std::string_view what) { TakePicture(what); };
        if (std::getenv("LOFT_FRAMES")) player::PassTicksWith([this] { TimeFrame(); });
    }
    // Members are destroyed after this body, so the game ends while mPlayer and the phones'
    // folders still exist.
    ~Month() override {
        End();
        // The constructor's hook captures this fixture, so plain ticks are put back before it is
        // gone. Without LOFT_FRAMES that changes nothing.
        player::PassTicksWith([] { Engine::Get().Tick(); });
    }

    void SetUp() override {
        if (__has_feature(address_sanitizer)) GTEST_SKIP() << "It takes a minute without the sanitizers.";
    }

    /// Names what the player is about to do.
    void Step(std::string_view what) {
        // Step("stage 12") on day 3 gives "day 3, stage 12" for the diary, and "stage" as the
        // kind. The kind leaves out the number, so that a sight met in one stage isn't new again
        // in the next.
        mStep = fmt::format("day {}, {}", mDay, what);
        mKindOfStep = what.substr(0, what.find(' '));
        mLedger.SetStep(mStep);
        if (std::getenv("LOFT_DIARY")) fmt::print("{}: {}\n", mStep, play::Goods());
    }

    /// Of what the player sees for the first time. They look at it as long without a picture, so that each month is the
    /// same.
    void TakePicture(std::string_view what) {
        // The key is the kind of step, what is seen and the windows on the screen. The day isn't
        // part of it, so a sight counts as known on later days unless the caller puts the day into
        // the words, as LookAround() does for the lobby.
        std::string sight = fmt::format("{} {}", mKindOfStep, what);
        for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows()) sight += window->Type().name;
        if (!mSights.insert(sight).second) return;

        player::Wait(1.5f); // Until all has come to its place.
        if (!kPictures) return;
        // The number is the count of sights with this one included, so the first is 001 and the
        // files sort in the order in which the player met them.
        const std::string name = fmt::format("{:03} {}, {}.png", mSights.size(), mStep, what);
        const Result<Image> picture = player::TakePicture();
        ASSERT_TRUE(picture) << picture.Reason();
        const Result<> saved = picture->Resized(540, 960).SavePng(Path(kPictures) / name);
        ASSERT_TRUE(saved) << saved.Reason();
    }

    void TimeFrame() {
        constexpr double kMostMilliseconds = 8;
        // The server works within the same tick, and its share is taken off below. A tick of 12 ms
        // with 5 ms of server work counts as 7 and stays unmentioned, being under the limit of 8.
        const double served = Device().Server()->MillisecondsAtWork();
        DrawnFrame frame = DrawFrame([] { Engine::Get().Tick(); });
        frame.milliseconds -= Device().Server()->MillisecondsAtWork() - served;
        if (!frame.isInSight || frame.milliseconds <= kMostMilliseconds) return;
        fmt::print("{}: a frame took {:.1f} ms, its drawing {:.1f}, with", mStep, frame.milliseconds, frame.drawing);
        for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows())
            fmt::print(" {}", window->Type().name);
        fmt::print("\n");
    }

    // The folder stands for the phone and outlives End(), so beginning again on the same folder
    // goes on with the same player, as KeepLife() does.
    void BeginOn(const TemporaryFolder& phone, std::string_view options = "") {
        Begin(fmt::format("--zips --player {} {}", phone.Where().string(), options));
    }

    // A badge alone isn't enough, since the callers tap the button next: it must be active, lit
    // and open to a tap.
    static bool HasNews(std::string_view button) {
        const auto isLit = [button](const UICustomBadgeButton* each) {
            return each->Object().Name() == button && HasBadge(each->Object());
        };
        return std::ranges::any_of(World::Get().FindAll<UICustomBadgeButton>(Inactive::Skip), isLit) &&
               play::CanTap(button);
    }

    /// Opens that place of the lobby if it has news.
    void See(std::string_view place, std::string_view steps) {
        if (!HasNews(place)) return;
        Step(place);
        Tap(place);
        Play("wait 1");
        TakePicture(place);
        Play(steps);
        mPlayer.GoHome();
    }

    // Like See(), but the number of rewards isn't known beforehand, so TakeRewards() taps for as
    // long as one is lit.
    void TakePassRewards() {
        if (!HasNews("pass")) return;
        Step("pass");
        Tap("pass");
        Play("wait 1");
        TakePicture("pass");
        TakeRewards();
        mPlayer.GoHome();
    }

    /// Each that is lit, out of the popup that then shows it.
    static void TakeRewards() {
        // The window is remembered to tell a popup from it. If another one is on top after a tap
        // on "ready", the reward is taken there; if not, the loop just looks for the next lit one.
        // The limit of 20 ends the loop should a button stay lit.
        const Ref<UIBaseWindow> place = UIManager::Instance()->GetTopUI();
        for (int taps = 0; taps < 20 && play::CanTap("ready"); ++taps) {
            std::ignore = play::TapObject("ready");
            player::Wait(2);
            if (UIManager::Instance()->GetTopUI() != place.Get() && play::TapObject("take")) player::Wait(1);
        }
    }

    void LookAround() {
        mPlayer.GoHome();
        Step("residents");
        // With the day in its words this sight is new each day, so there is one picture of the
        // lobby for each morning as the town grows.
        TakePicture(fmt::format("the lobby on day {}", mDay));
        VisitResidents();
        See("chest", "wait 1");
        See("quests", "tap @take_all; wait 1");
        See("mail", "tap @take_all; wait 1");
        TakePassRewards();
        for (const EventVisit& event : kEventVisits) VisitEvent(event);
    }

    void VisitEvent(const EventVisit& event) {
        // FindEventButton() is asked first, and where it finds nothing, the badge isn't looked for
        // at all.
        if (!FindEventButton(event.button) || !HasNews(event.button)) return;
        Step(event.button);
        Tap(event.button);
        Play("wait 1");
        TakePicture(event.button);
        TakeRewards();
        // The deed is done only where it can be tapped, and event.then is played only after it.
        if (play::TapObject(event.deed)) Play(event.then);
        mPlayer.GoHome();
    }

    // BuildOn() calls back for each deed, which makes it a step and a sight of its own. Its result
    // is kept, since BuyGold() and BuyHearts() depend on whether the town still needs anything.
    void BuildTown() {
        mIsTownComplete = BuildOn([this](std::string_view deed) {
            Step(deed);
            TakePicture(deed);
        });
        mPlayer.GoHome();
    }

    static int LastStage() { return GameTableManager::Instance()->GetNormalMaxStage(); }
    static bool IsThrough() { return CachingManager::Instance()->GetBestClearStageNormal() == LastStage(); }

    // The count is of tries and not of wins. A try that finds no heart uses one up too: if the
    // second of three does and hearts are bought, one more try is left.
    void PlayStages(int count) {
        for (int tries = 0; tries < count; ++tries) {
            if (IsThrough()) ChooseStage();
            else Step(fmt::format("stage {}", CachingManager::Instance()->GetBestStageNormalNum()));
            const PatientPlayer::Outcome outcome = mPlayer.TryStage();
            NoteTry(outcome);
            // BuyHearts() is reached only when a heart is lacking. If it buys none, the session
            // counts as heartless and ends here.
            if (outcome != PatientPlayer::Outcome::NoHeart || BuyHearts()) continue;
            ++mHeartlessSessions;
            break;
        }
        mPlayer.GoHome();
    }

    // Lost, lost, won, lost makes sinceWin go 1, 2, 0, 1, while mostInARow stays at 2. A try
    // without a heart played no stage, and would otherwise be counted for the one selected before.
    void NoteTry(PatientPlayer::Outcome outcome) {
        if (outcome == PatientPlayer::Outcome::NoHeart) return;
        Losses& losses = mLosses[PuzzleStageManager::Instance()->LastSelectedStage];
        losses.sinceWin = outcome == PatientPlayer::Outcome::Lost ? losses.sinceWin + 1 : 0;
        losses.mostInARow = std::max(losses.mostInARow, losses.sinceWin);
    }

    /// The week's challenge, or else an old stage, if possible one that still has stars to give.
    void ChooseStage() {
        mPlayer.GoHome();
        // The challenge goes first until its last stage is reached; only then do old stages get
        // their turn.
        if (!CachingManager::Instance()->IsMaxChallengeStage()) {
            Step("the challenge");
            return Play("tap @challenge; wait 1");
        }
        Step("an old stage");
        Play("tap @stars; wait 1; tap @incomplete; wait 1");
        // Without a stage to play among the incomplete ones, the list of all is opened instead, so
        // that there is something to tap "play" on.
        if (!play::CanTap("play")) Play("tap @all; wait 1");
        Play("tap @play; wait 1");
    }

    // The shelves hold several buttons named "buy", so a tap by name couldn't tell them apart.
    // This one goes to the object's own place on the screen.
    static void TapOn(const SceneObject& object) {
        player::Tap(UIRoot::Get().GetCamera().WorldToScreen(object.WorldPosition()));
    }

    /// Gold buys stars in the toy shop, and a few diamonds buy another look at its shelves.
    void BuyStars() {
        constexpr int kToyShop = 101;
        constexpr int kSpareDiamonds = 80;               // For the carousel.
        const TownWish& last = *std::rbegin(kWholeTown); // From then on only gold is lacking.
        // Two reasons to stay away: the toy shop doesn't stand yet, or the last wish of the town
        // is already built.
        if (StandingOn(kToyShopField) != kToyShop || StandingOn(last.field) == last.building) return;
        if (CachingManager::Instance()->GetGoldCount() < 3000) return;
        Step("toy shop");
        Visit(kToyShopField, "function");
        Play("wait 1");
        TakePicture("toy shop");
        // If no star can be bought, the shelves are renewed once, and only with more than 80
        // diamonds. With exactly 80 the player leaves.
        if (!BuyOnShelf("icon_star") && CachingManager::Instance()->GetDiamondCount() > kSpareDiamonds) {
            Play("tap @renew; wait 1; tap @confirm; wait 1");
            BuyOnShelf("icon_star");
        }
        mPlayer.GoHome();
    }

    /// Half an hour of endless ones, once the town has no use for the gold.
    bool BuyHearts() {
        if (!mBuysHearts || !mIsTownComplete || CachingManager::Instance()->GetGoldCount() < 3000) return false;
        Step("hearts from the toy shop");
        Visit(kToyShopField, "function");
        Play("wait 1");
        const bool isBought = BuyOnShelf("icon_heart_endless");
        mPlayer.GoHome();
        return isBought;
    }

    static bool BuyOnShelf(std::string_view picture) {
        for (UIItemShopBuild* offer : World::Get().FindAll<UIItemShopBuild>(Inactive::Skip)) {
            const SceneObject& goods = *offer->Object().FindChild("goods", Depth::Descendants);
            const SceneObject& buy = *offer->Object().FindChild("buy", Depth::Descendants);
            // An offer with a hidden button is passed over, and the search goes on to a later one
            // with the same picture. Each offer must have both "goods" and "buy" beneath it, as
            // they are used without a check.
            if (goods.Get<Picture>().GetSprite()->name != picture || !buy.IsActive()) continue;
            TapOn(buy);
            player::Wait(2);
            return true;
        }
        return false;
    }

    void TakePocketMoney() {
        // The exchange notes today and returns the day noted before. On day 1 the first session
        // gets 0 and goes on; the second gets 1 and leaves.
        if (std::exchange(mPocketMoneyDay, mDay) == mDay) return;
        Step("pocket money");
        Play("tap @gold; wait 1; tap @buy; wait 1; tap @confirm; wait 1");
        mPlayer.GoHome();
    }

    /// Towards the end of the month, for the last upgrades.
    void BuyGold() {
        constexpr int kPrice = 50;
        constexpr int kCarousel = 60;
        CachingManager& save = *CachingManager::Instance();
        if (mDay < 20 || mIsTownComplete || save.GetGoldCount() > 2500) return;
        // The purchase needs 60 + 50 = 110 diamonds, so that 60 are left after paying the 50.
        if (save.GetDiamondCount() < kCarousel + kPrice) return;
        Step("a sack of gold");
        // The price is also the button's label, so the player taps the text "50".
        Play(fmt::format("tap @gold; wait 1; tap \"{}\"; wait 1; tap @confirm; wait 1", kPrice));
        mPlayer.GoHome();
    }

    void BuyBasket() {
        if (mHasBasket || !play::CanTap("basket")) return;
        // Noted before the taps, so the basket is tried for once only, whatever comes of them.
        mHasBasket = true;
        Step("the basket");
        Play("tap @basket; wait 1; tap @buy; wait 1; tap @confirm; wait 1; tap @store_buy; wait 2");
        mPlayer.GoHome();
    }

    /// Their button tells of nothing until they have been visited.
    void VisitFriends() {
        // The day is exchanged last, after both other checks. A session that is offline, or in
        // which the button can't be tapped, so doesn't use up the day's visit.
        if (mIsOffline || !play::CanTap("friends") || std::exchange(mFriendsDay, mDay) == mDay) return;
        Step("friends");
        Play("tap @friends; wait 1");
        TakePicture("friends");
        for (int taps = 0; taps < 12 && play::TapObject("take"); ++taps) Play("wait 1");
        if (play::CanTap("send_all")) Play("tap @send_all; wait 1");
        Play("tap @invitations; wait 1");
        TakePicture("invitations");
        for (int taps = 0; taps < 12 && play::TapObject("accept"); ++taps) Play("wait 1");
        mPlayer.GoHome();
    }

    // The order matters. Gifts are taken before anything is spent, BuildTown() brings
    // mIsTownComplete up to date before BuyGold() and BuyHearts() read it, and the stages come
    // last because they may end without a heart.
    void SpendSession(int stages) {
        LookAround();
        VisitFriends();
        TakePocketMoney();
        BuyBasket();
        BuildTown();
        BuyStars();
        BuyGold();
        PlayStages(stages);
    }

    /// Until eight in the morning. The phone forgets the game meanwhile.
    void Sleep(int days = 1) {
        constexpr int64_t kDay = 24 * 60 * 60;
        constexpr int64_t kWakesAt = 8 * 60 * 60;
        Step("the night");
        const int64_t now = Clock::Get().UtcSeconds();
        // Midnight of the present day, in UTC, plus the days and eight hours. At 19:00 one night
        // skips 24 + 8 - 19 = 13 hours, and five days skip 109. With at least one day the skip is
        // always longer than eight hours.
        Play(fmt::format("skip {}s", (now / kDay + days) * kDay + kWakesAt - now));
        mDay += days;
        Restart("restart");
    }

    // A restart brings the server back too, so on offline days it is stopped again each time. The
    // first morning after mIsOffline is cleared is online without any further step. The ledger has
    // to watch the new run as well.
    void Restart(std::string_view how) {
        Play(how);
        mLedger.Watch();
        if (mIsOffline) Play("server stop");
    }

    void CrashInAStage() {
        Step("a crash");
        ASSERT_TRUE(mPlayer.GoToStage());
        // The goods are noted within the stage but before the move, and must be the same at home
        // after the crash.
        const std::string goods = play::Goods();
        // A fixed seed, so that the bot makes the same choice on each run.
        Random whim(1);
        play::TapMove(simulator::Bot::GoalSeeker, whim);
        Restart("crash");
        mPlayer.GoHome();
        EXPECT_EQ(play::Goods(), goods);
    }

    void TakePatch() {
        constexpr int kSeconds = 1100;
        Step("a patch");
        // Published while the game runs, but looked for only after the restart. The new number
        // then stays for the rest of the month.
        PublishHeartSeconds(Device().Server()->Web(), kSeconds);
        Restart("restart");
        mPlayer.GoHome();
        EXPECT_EQ(GameTableManager::Instance()->ContentsConf()->heartRegen, kSeconds);
    }

    void TakeReturnGift() {
        mPlayer.GoHome();
        Step("the gift for coming back");
        Play("tap @mail; wait 1");
        for (int taps = 0; taps < 5 && play::TapObject("take"); ++taps) Play("wait 2");
        mPlayer.GoHome();
    }

    /// Both reach the same server.
    void MoveToSecondPhone() {
        Step("a second phone");
        for (const char* button : {"link", "go"}) Tap(button);
        // The account needs the login scene, and its button must be ready before SignInAs() goes
        // on.
        WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });
        SignInAs("maple");
        Play("until \"Linked\"");
        mPlayer.GoHome();
        const std::string goods = play::Goods();
        const int64_t now = Clock::Get().UtcSeconds();
        // The game ends before its server's folder is moved, and the time is read before that,
        // while there still is a clock to ask.
        End();

        // Only the server's data moves to the second phone. What the first phone kept for itself
        // stays behind, so equal goods at the end must have come by way of the account.
        std::filesystem::rename(app::BundledServer::DataFolderIn(mFirstPhone.Where()),
                                app::BundledServer::DataFolderIn(mSecondPhone.Where()));
        // The date carries the game's own time over. Without it the skipped days would be lost.
        BeginOn(mSecondPhone, fmt::format("--date {:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(now)));
        SignInAs("maple");
        Play("until \"Which game?\"; tap @load; wait 1");
        // The question comes up only in some cases, so it is answered only if it is there.
        if (play::CanTap("confirmation")) Play("tap @confirmation; type \"delete\"; key enter");
        Play("until \"Linked\"");
        mPlayer.GoHome();
        EXPECT_EQ(play::Goods(), goods);
        mLedger.Watch();
    }

    /// The morning with a mail that is opened and some that aren't, and then what the game sends in a session.
    void KeepLife() {
        // Each version of the app gets a folder of its own, so a new one doesn't write over the
        // life kept by another.
        const Path life = ProjectFolder() / "tests/former" / engine::Device::Get().AppVersion();
        mPlayer.GoHome();
        Play("tap @mail; wait 1; tap @take; wait 2; tap @take; wait 2"); // The basket, and one of the things in it.
        mPlayer.GoHome();
        const std::string options = fmt::format("--date {:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(Clock::Get().UtcSeconds()));
        const std::string goods = play::Goods();
        // The player's folder is kept only once the game has ended. It then begins again at the
        // same date, and KeepRequests() comes before the session whose requests are to be kept.
        End();
        FormerLife::KeepPlayer(life, mFirstPhone.Where(), options, goods);
        FormerLife::KeepRecords(life);
        BeginOn(mFirstPhone, options);
        FormerLife::KeepRequests(life, *Device().Server());
        SpendSession(3);
    }

    struct Losses {
        int sinceWin = 0;
        int mostInARow = 0;
    };

    static constexpr int kCocoa = 3001;
    static constexpr int kToyShopField = 1005;
    // Null without the variable, in which case TakePicture() still waits but saves nothing.
    static inline const char* const kPictures = std::getenv("LOFT_PICTURES");

    int mDay = 1;
    // Sessions cut short because no heart was left and none was bought.
    int mHeartlessSessions = 0;
    std::map<int, Losses> mLosses; ///< By the stage's index.
    bool mBuysHearts = false;
    std::set<std::string> mSights;
    // Set in the evening, and takes effect at the next Restart().
    bool mIsOffline = false;
    bool mIsTownComplete = false;
    bool mHasBasket = false;
    // Days begin at 1, so 0 means not yet, here and for mFriendsDay.
    int mPocketMoneyDay = 0;
    int mFriendsDay = 0;
    std::string mStep;
    std::string mKindOfStep;
    Ledger mLedger;
    PatientPlayer mPlayer;
    TemporaryFolder mFirstPhone;
    TemporaryFolder mSecondPhone;
};

TEST_F(Month, BringsANewPlayerToTheLastStageAndACompleteTown) {
    constexpr int kDays = 30;
    BeginOn(mFirstPhone);
    mLedger.Watch();
    PlayStages(12);
    while (true) {
        // Returns before the expectations at the end, as a life of four days can't meet them.
        if (std::getenv("LOFT_KEEP") && mDay == 4) return KeepLife();
        SpendSession(3);
        if (mDay == 5) CrashInAStage();
        if (mDay == 17) TakePatch();
        if (mDay == 19) MoveToSecondPhone();
        Play("skip 10h; wait 1");
        SpendSession(2);
        // Asked after the second session and before the night, so day 30 is played in full.
        if (mDay >= kDays) break;
        // Decided in the evening for the next morning: true on the evenings of days 7 to 13 makes
        // days 8 to 14 offline, which is a week. Day 15 is online again.
        mIsOffline = mDay >= 7 && mDay < 14;
        // From day 22 the player sleeps to day 27, so days 23 to 26 aren't played, and the gift
        // for coming back is due on that very morning.
        Sleep(mDay == 22 ? 5 : 1);
        if (mDay == 27) TakeReturnGift();
    }
    EXPECT_TRUE(IsThrough());
    EXPECT_TRUE(mIsTownComplete);
    EXPECT_GT(mLedger.Paid(kCocoa), 0); // It goes to ailing residents alone.
    if (std::getenv("LOFT_DIARY")) fmt::print("Gold: {}\n", mLedger.Totals(static_cast<int>(GoodsType::Gold)));
}

struct Habit {
    std::string_view name;
    int sessions = 0; ///< A day.
    int tries = 0;    ///< A session; each takes about two and a half minutes.
    simulator::Bot bot{};
};

/// `./test soak Habits` prints where players stand after a month in which they neither pay nor watch advertisements.
class Habits : public Month, public testing::WithParamInterface<Habit> {
protected:
    void NoteMilestones() {
        const int stage = CachingManager::Instance()->GetBestClearStageNormal();
        // Stage 50 has the index 10050, and Tell() gets the number back by the remainder of 1000.
        // Each milestone keeps the first day on which it was met, with 0 for not yet.
        if (mHalfwayDay == 0 && stage >= 10050) mHalfwayDay = mDay;
        if (mLastStageDay == 0 && IsThrough()) mLastStageDay = mDay;
        if (mTownDay == 0 && mIsTownComplete) mTownDay = mDay;
    }

    // The number of sessions is worked out and not counted: 27 days with two sessions each make
    // 54. A milestone that was never reached shows as day 0.
    void Tell() const {
        CachingManager& save = *CachingManager::Instance();
        fmt::print("{}: stage {} on day {}; stage 50 on day {}, the last on day {}, the whole town on day {}; {} of {} "
                   "sessions "
                   "ended without a heart; gold {}, diamonds {}, stars {}, helpers",
                   GetParam().name, save.GetBestClearStageNormal() % 1000, mDay, mHalfwayDay, mLastStageDay, mTownDay,
                   mHeartlessSessions, mDay * GetParam().sessions, save.GetGoldCount(), save.GetDiamondCount(),
                   save.GetCopyStarData().star);
        for (const int helper : {1001, 1002, 1003, 1011, 1012, 1013}) fmt::print(" {}", save.GetItemCount(helper));
        fmt::print(", cocoa {}\n{}: losses in a row: {}\n", save.GetItemCount(kCocoa), GetParam().name, Walls());
    }

    /// Where one loses often before a win, the worst first: "18 at 60, 7 at W7", with a W for the weekly challenge.
    std::string Walls() const {
        constexpr int kWorthTelling = 3;
        // Sorted by losses from the most to the fewest. Equal ones stay in the order of their
        // stages, since mLosses is walked in that order.
        std::multimap<int, std::string, std::greater<>> walls;
        for (const auto& [stage, losses] : mLosses) {
            // The index 10060 becomes "60", and 20007, being past the first challenge, becomes
            // "W7".
            const std::string_view mode = stage < kFirstChallenge ? "" : "W";
            if (losses.mostInARow >= kWorthTelling)
                walls.emplace(losses.mostInARow, fmt::format("{} at {}{}", losses.mostInARow, mode, stage % 1000));
        }
        return walls.empty() ? "few" : fmt::format("{}", fmt::join(std::views::values(walls), ", "));
    }

    static constexpr int kFirstChallenge = 20001;

    int mHalfwayDay = 0;
    int mLastStageDay = 0;
    int mTownDay = 0;
};

TEST_P(Habits, LeaveNobodyAtAWall) {
    if (!IsSoak()) GTEST_SKIP() << "It takes minutes.";
    constexpr int kDays = 27;
    constexpr int kMostLosses = 15;
    const Habit& habit = GetParam();
    mPlayer.bot = habit.bot;
    // Taken as bought already, so that BuyBasket() returns at once and nobody pays.
    mHasBasket = true;
    mBuysHearts = true;
    BeginOn(mFirstPhone);
    PlayStages(8); // Then there is a town.
    while (true) {
        for (int session = 1; session <= habit.sessions; ++session) {
            // Sessions of a day lie five hours apart, so with three of them the player comes at
            // about eight, one and six o'clock.
            if (session > 1) Play("skip 5h; wait 1");
            SpendSession(habit.tries);
            NoteMilestones();
        }
        // Each night here is a single day, so the day can't jump past the last one.
        if (mDay == kDays) break;
        Sleep();
        Chance::Get().Reseed(mDay); // Or each morning's first board would be the same.
    }
    Tell();
    for (const auto& [stage, losses] : mLosses) EXPECT_LE(losses.mostInARow, kMostLosses) << stage;
}

// Sessions times tries times two and a half minutes gives the name: 1 x 4 makes 10 minutes, 2 x 6
// makes 30 and 3 x 8 makes 60. Each amount is played once by either bot.
INSTANTIATE_TEST_SUITE_P(Of, Habits,
                         testing::Values(Habit{"ten minutes a day", 1, 4, simulator::Bot::GoalSeeker},
                                         Habit{"ten careless minutes", 1, 4, simulator::Bot::Careless},
                                         Habit{"half an hour a day", 2, 6, simulator::Bot::GoalSeeker},
                                         Habit{"half a careless hour", 2, 6, simulator::Bot::Careless},
                                         Habit{"an hour a day", 3, 8, simulator::Bot::GoalSeeker},
                                         Habit{"a careless hour", 3, 8, simulator::Bot::Careless}));

} // namespace
} // namespace game
