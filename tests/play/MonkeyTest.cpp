// A monkey gets hold of the phone. Whatever it does, the game goes on, nobody loses or owes anything, and there is a
// way back to the lobby. Each deed is a line of a script before it is done, so that a failure can be played again.

#include "app/standins/AdStandIn.h"
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "engine/overlay/ConsoleWindow.h"
#include "engine/scene/World.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/UIRoot.h"
#include "game/account/SaveSync.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/packages/Folders.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/ui/windows/UIManager.h"
#include "script/Script.h"
#include "server/LocalServer.h"
#include "support/EventVisits.h"
#include "support/PlayTest.h"
#include "support/Soak.h"

#include <fstream>

namespace game {
namespace {

/// The long form comes to a million steps.
const int kRuns = IsSoak() ? 400 : 6;
// 400 runs of 2500 steps make the million; the short form has 6 runs of 150, which is 900.
const int kSteps = IsSoak() ? 2500 : 150;

Path MonkeyFolder() {
    return ProjectFolder() / "build/monkey";
}

/// Where it finds the game: every other one of these players sees lessons, and two timed events run.
std::string OptionsOf(int seed) {
    // The lists are walked at different paces, so neighbouring seeds differ in several ways. Seed
    // 5 gets the phone 1440x1920, 36 stages reached and the developer option, but no lessons and
    // no zips.
    constexpr std::array kReached{0, 9, 23, 100, 4, 36, 16, 60, 12, 80, 30};
    const std::vector<LimitedEvent> events = BuiltEvents();
    constexpr std::array kPhones{"1080x1920", "1080x2340", "1440x1920"};
    std::string options =
        fmt::format("--seed {} --size {} --event {} --event {}", seed, kPhones[seed % kPhones.size()],
                    EnumName(events[seed % events.size()]), EnumName(events[(seed / 3 + 5) % events.size()]));
    // A zero, as for seed 11, leaves the option out.
    if (const int reached = kReached[seed % kReached.size()]) options += fmt::format(" --reached {}", reached);
    if (seed % 2 == 0) options += " --lessons";
    if (seed % 7 == 0) options += " --device country=KR";
    if (seed % 4 == 1) options += " --developer";
    if (seed % 5 == 3) options += " --zips";
    options += fmt::format(" --ads {}", EnumOf<AdStandInMode>().Names()[seed % EnumOf<AdStandInMode>().Names().size()]);
    return options;
}

// Converts to the script's own coordinates and rounds to whole numbers, so what is played is
// exactly what is written down.
std::string AtPoint(Vec2 screenPoint) {
    const Vec2 point = ScreenToScript(screenPoint);
    return fmt::format("{:.0f} {:.0f}", point.x, point.y);
}

// Three names, from the grandparent down, identify a thing for counting its taps. Missing parents
// leave their places empty, as in "//Button", and things with the same three names share one
// count.
std::string WayTo(const SceneObject& object) {
    const SceneObject* parent = object.Parent();
    const SceneObject* window = parent ? parent->Parent() : nullptr;
    return fmt::format("{}/{}/{}", window ? window->Name() : "", parent ? parent->Name() : "", object.Name());
}

bool IsInReach(const HitBox& box, Vec2 point) {
    // Boxes beyond the screen's edge are found in the world too, but no finger gets there.
    if (!Rect{{}, Screen::Get().Size()}.Contains(point)) return false;
    const HitBox* hit = TouchRouter::TopmostAt(point);
    // The box must be the topmost one at its point. If nothing is hit there at all, a box outside
    // the UI layer still counts, while one in the UI layer doesn't.
    return hit == &box || (!hit && box.Object().GetLayer() != kUILayer);
}

class MonkeySoak : public PlayTest, public testing::WithParamInterface<int> {
protected:
    void SetUp() override {
        const std::string options = OptionsOf(GetParam());
        std::filesystem::create_directories(MonkeyFolder());
        mScript.open(ScriptFile());
        // Ending the line with a flush puts it on disk at once, so the script is complete even if
        // the whole process dies at the next step.
        mScript << "#! " << options << std::endl;
        LogInfo("To see it again: ./play --script {}", ScriptFile().string());
        Begin(options);
        // Seeds 3, 6, 9 and so on are rich. Of those with a remainder of 1, the ones that have
        // reached a stage lack a helper. This comes after Begin, since the gifts are steps of the
        // play.
        if (GetParam() % 3 == 0) GetRich();
        if (options.find("--reached") != options.npos && GetParam() % 3 == 1)
            Do("give 1011 -3"); // One helper is sold out.
    }

    void TearDown() override {
        End();
        // The script of a failed run stays.
        if (!HasFailure()) std::filesystem::remove(ScriptFile());
        // Opened for appending, as all runs of the long form add their windows to the same list.
        if (IsSoak())
            std::ofstream(MonkeyFolder() / "seen.txt", std::ios::app) << fmt::format("{}\n", fmt::join(mSeen, "\n"));
    }

    /// Half of the shop and of the town is for those who can pay.
    void GetRich() {
        for (const char* gift : {"star 500", "gold 300000", "diamond 5000"}) Do(fmt::format("give {}", gift));
    }

    // Writes the step down, plays it and then checks that nothing is owed. The assertion leaves
    // only this method, which is why the loops outside ask for failures themselves.
    void Do(const std::string& step) {
        // "back" is exempt, or closing the console would call itself without end.
        if (step != "back" && IsConsoleOpen()) Do("back"); // It would take all taps, the bots' too.
        // Written before it is played, so that the step that breaks the game is the script's last
        // line.
        mScript << step << std::endl;
        Play(step);
        // A step such as "back" may quit the game. The next step needs a running one, so it is
        // started again; the exemption keeps "restart" from repeating itself.
        if (player::HasQuit() && step != "restart") Do("restart");
        for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows()) mSeen.insert(window->Type().name);
        ASSERT_EQ(Debt(), "") << "after " << step;
    }

    void DoSomething() {
        int chance = mWhim.Range(0, 1000);
        // Takes one share after another from the number until it falls below zero. 750 becomes
        // 350, then 35, then -5, and so two quick taps are done. The shares add up to 979 of 1000,
        // which leaves 21 for winning, losing or the console.
        const auto isNext = [&chance](int share) { return (chance -= share) < 0; };
        if (isNext(400)) Do("tap " + AtPoint(SomethingToTap()));
        else if (isNext(315)) Do("tap " + AtPoint(Anywhere()));
        else if (isNext(40)) TapTwiceAtOnce();
        else if (isNext(70))
            Do(fmt::format("drag {} {} {:.1f}", AtPoint(SomethingToTap()), AtPoint(Anywhere()),
                           mWhim.Range(0.0f, 0.6f)));
        else if (isNext(80)) Do("back");
        else if (isNext(25)) Do(fmt::format("type \"{}\"", OneOf(kTexts)));
        else if (isNext(15)) Do(fmt::format("key {}", OneOf(kKeys)));
        else if (isNext(8)) Do(fmt::format("wheel {} {}", AtPoint(Anywhere()), mWhim.Range(-5, 6)));
        else if (isNext(6)) Do(fmt::format("server {}", OneOf(std::array{"stop", "start", "start"})));
        else if (isNext(6)) Do(fmt::format("{} {}", OneOf(std::array{"skip", "away", "clock"}), OneOf(kSpans)));
        else if (isNext(2)) Do(fmt::format("clock -{}", OneOf(kSpans)));
        else if (isNext(5)) CrashAndCount();
        else if (isNext(2)) Do("restart");
        else if (isNext(5) && Scene() >= GameSceneType::LobbyScene) Do(fmt::format("give {}", OneOf(kGifts)));
        else if (play::StageTakesTaps()) Do(OneOf(std::array{"win", "win", "lose"}));
        else if (ConsoleManager::IsInstance() && play::LobbyTakesTaps()) Do("console \"guild\"");
        // The pause may be zero, so the next deed can fall into the middle of a movement or a
        // change of scene.
        Do(fmt::format("wait {:.2f}", mWhim.Range(0.0f, 0.8f)));
    }

    /// By the back key, and by winning the stages to which that leads: before the eighth there is no lobby yet.
    void ComeHome() {
        constexpr int kPatience = 60;
        constexpr std::array kButtons{"home", "next"};
        // The monkey may have stopped the server.
        Do("server start");
        for (int tries = 0; !play::LobbyTakesTaps(); ++tries) {
            const auto button = std::ranges::find_if(kButtons, play::CanTap);
            // The order of attempts: win a stage that can be played, else tap a button that leads
            // on, else go back. Every eighth try "enter" takes the place of "back", for screens
            // that the back key doesn't leave.
            if (play::StageTakesTaps()) Do("win");
            else if (button != kButtons.end()) Do(fmt::format("tap @{}", *button));
            else Do(tries % 8 == 7 ? "enter" : "back"); // What keeps the back key has a button.
            Do("wait 1");
            ASSERT_LT(tries, kPatience) << "there is no way to the lobby.";
        }
    }

    void CrashAndCount() {
        // Up to the start scene the balance isn't worth comparing, so both readings wait until
        // that scene is behind. Without the second wait the new start would be measured too early.
        const auto waitForSave = [this] {
            while (Scene() <= GameSceneType::StartScene) Do("wait 0.1");
        };
        waitForSave();
        const std::string before = Balance();
        Do("crash");
        waitForSave();
        // What the player had just before the crash must all be there again, without a step in
        // between that could have saved it.
        ASSERT_EQ(Balance(), before);
    }

    /// The server, whole again, takes what the player has and keeps the same.
    void CompareWithServer() {
        Do("enter");
        std::optional<ResponseError> answer;
        SaveSync::RequestUploadChangedCache([&answer](bool, ResponseError code) { answer = code; });
        // The answer is written into a local variable by reference, so this method has to stay
        // until it has come.
        WaitUntil([&answer] { return answer.has_value(); }, 60);
        ASSERT_EQ(*answer, ResponseError::NONE);
        const auto kept = Device().Server()->TabsOf(CachingManager::Instance()->GameCache().userKey);
        ASSERT_TRUE(kept) << "The server doesn't know the player.";
        // Both sides go through the same text form, so a difference shows all four numbers at
        // once.
        EXPECT_EQ(BalanceOf(kept->gold, kept->diamond, kept->star), Balance());
    }

private:
    static constexpr std::array kKeys{"left",   "right", "up",  "enter", "backspace",
                                      "delete", "home",  "end", "tab",   "paste"};
    // The day stands here twice and thus comes up in two of eight draws.
    static constexpr std::array kSpans{"40s", "31m", "5h", "1d", "1d", "3d", "8d", "35d"};
    static constexpr std::array kGifts{"gold 5000", "diamond 200", "star 30", "heart 5", "heart -5", "1011 2"};
    static constexpr std::array kTexts{"Lumi",
                                       "a",
                                       "0",
                                       "-1",
                                       "가나다",
                                       "🙂👩‍👩‍👧",
                                       "{0} [b]%s</b>",
                                       "' OR 1=1 --",
                                       "   ",
                                       "../..",
                                       "WELCOME",
                                       "A very long text that goes on and on, far beyond any field that it could fit"};

    static Path ScriptFile() { return MonkeyFolder() / fmt::format("{}.play", GetParam()); }

    // Needs a list that isn't empty. The pointers stay good after a temporary array is gone, since
    // they lead to string literals.
    const char* OneOf(const auto& list) { return list[mWhim.Range(0, static_cast<int>(list.size()))]; }

    Vec2 Anywhere() { return Vec2{mWhim.Range(0.0f, 1.0f), mWhim.Range(0.0f, 1.0f)} * Screen::Get().Size(); }

    /// Of a few things in reach the one that it has tapped least, which leads it to ever new places.
    Vec2 SomethingToTap() {
        constexpr int kLooks = 12;
        constexpr int kChoices = 4;
        const std::vector<HitBox*> boxes = World::Get().FindAll<HitBox>(Inactive::Skip);
        // Sorted by the number of taps, so the first entry is the least tapped. With counts of 3,
        // 0 and 3 the second 3 is dropped, because emplace keeps what is there, and the thing with
        // 0 is chosen.
        std::map<int, std::pair<std::string, Vec2>> choices;
        for (int look = 0; look < kLooks && !boxes.empty() && choices.size() < kChoices; ++look) {
            const HitBox& box = *boxes[mWhim.Range(0, static_cast<int>(boxes.size()))];
            const Vec2 point =
                UIRoot::Get().GetCamera().WorldToScreen(box.Object().ToWorld().Point(box.Area().Center()));
            // A look at something out of reach is used up without a choice, which is why there are
            // more looks than choices.
            if (!IsInReach(box, point)) continue;
            const std::string way = WayTo(box.Object());
            choices.emplace(mTimesTapped[way], std::pair(way, point));
        }
        // No box at all, or none in reach, still leads to a tap.
        if (choices.empty()) return Anywhere();
        const auto& [way, point] = choices.begin()->second;
        ++mTimesTapped[way];
        return point;
    }

    /// On one thing, or on two.
    void TapTwiceAtOnce() {
        // Both points are settled before the first press, so the second tap lands where it was
        // meant to even if the first has changed the screen. No wait is played between them.
        const std::string first = AtPoint(SomethingToTap());
        const std::string second = mWhim.Range(0, 2) == 0 ? first : AtPoint(SomethingToTap());
        for (const std::string& point : {first, second}) {
            Do("press " + point);
            Do("release " + point);
        }
    }

    static std::string BalanceOf(const GoldTabData& gold, const DiaTabData& diamonds, const StarTabData& stars) {
        return fmt::format("gold {}, diamonds {}, stars {}, stage {}", gold.gold, diamonds.diamond, stars.star,
                           stars.finalStage);
    }

    static std::string Balance() {
        const InventoryCache& owned = CachingManager::Instance()->GameCache().inventoryCache;
        return BalanceOf(owned.gold, owned.diamond, owned.pice);
    }

    static bool IsConsoleOpen() {
        return std::ranges::any_of(World::Get().FindAll<ConsoleWindow>(Inactive::Skip), &ConsoleWindow::IsOpen);
    }

    /// What the player has less than nothing of.
    static std::string Debt() {
        // The paid part of gold and diamonds is looked at separately from the total, as either
        // could fall below zero alone. An empty text means that nothing is owed.
        const InventoryCache& owned = CachingManager::Instance()->GameCache().inventoryCache;
        const int64_t least = std::min({owned.gold.gold, owned.gold.paidGold, owned.diamond.diamond,
                                        owned.diamond.paidDia, int64_t{owned.heart.heart}, int64_t{owned.pice.star}});
        if (least < 0) return fmt::format("{}, hearts {}", Balance(), owned.heart.heart);
        for (const auto& [id, item] : owned.items) {
            if (item.quantity < 0) return fmt::format("item {}: {}", id, item.quantity);
        }
        return "";
    }

    // Seeded with the test's number, so the same run draws the same whims again.
    Random mWhim{static_cast<uint64_t>(GetParam())};
    std::ofstream mScript;
    std::map<std::string, int> mTimesTapped;
    // Views of the type names, not copies. They are read in TearDown after the game has ended, so
    // the names must outlast the windows.
    std::set<std::string_view> mSeen;
};

TEST_P(MonkeySoak, FindsNoWayToBreakIt) {
    // A failed assertion in a helper doesn't end the test, so each stage asks first. Coming home
    // also starts the server, which the last comparison needs.
    for (int step = 0; step < kSteps && !HasFailure(); ++step) DoSomething();
    if (!HasFailure()) ComeHome();
    if (!HasFailure()) CrashAndCount();
    if (!HasFailure()) CompareWithServer();
}

// The end of the range is left out: the seeds are 1 to 6, or 1 to 400 in the long form, and each
// names its script.
INSTANTIATE_TEST_SUITE_P(, MonkeySoak, testing::Range(1, kRuns + 1), testing::PrintToStringParamName());

} // namespace
} // namespace game
