// A finger that taps on at one place, four times a second and never quite the same, while something else comes under
// it. It pays for nothing that it didn't mean from the start.

#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/UIRoot.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/popups/UIMissionContinuePopup.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/ui/windows/UIManager.h"
#include "simulator/Bots.h"
#include "support/EventVisits.h"
#include "support/PlayTest.h"
#include "support/Soak.h"

#include <set>

namespace game {
namespace {

// Held for 4 ticks and lifted for 11, a tap comes every 15 ticks, which is four a second at 60
// ticks a second.
constexpr float kHeld = 4 * kTickSeconds;
constexpr float kPause = 11 * kTickSeconds;

CachingManager& Save() {
    return *CachingManager::Instance();
}

constexpr float kMillimetre = 16; // In UI units, on a phone.

/// No finger hits the same point twice: a millimetre is its standard deviation.
Vec2 Near(Vec2 point, Random& whim) {
    // Each of the three draws has a variance of a third, so their sum has a variance and a
    // standard deviation of 1. It also has a bound: no tap strays more than 3 millimetres along
    // either axis.
    const auto stray = [&] { return whim.Range(-1.0f, 1.0f) + whim.Range(-1.0f, 1.0f) + whim.Range(-1.0f, 1.0f); };
    const Vec2 way{stray(), stray()};
    return point + way * kMillimetre * Screen::Get().PixelsPerUIUnit();
}

class RestlessFinger : public PlayTest {};

TEST_F(RestlessFinger, DoesNotBuyMoreMovesWhileItStillTriesTheHammer) {
    constexpr float kTapsOn = 3;
    // The starts lie 0.08 seconds apart, about a third of the 0.25 seconds between taps, so the
    // offer appears at different points of the finger's rhythm.
    for (const float start : {1.0f, 1.08f, 1.16f}) {
        SCOPED_TRACE(start);
        Begin("--reached 12");
        Play("enter; tap @start; wait 1; tap @start");
        WaitUntil(play::StageTakesTaps);
        const int64_t diamonds = Save().GetDiamondCount();
        const SceneObject& hammer =
            *UIWindowStageScreen::Instance()->Object().FindChild("helper_1", Depth::Descendants);
        // Worked out once, in screen pixels. The finger stays there, whatever window later covers
        // the hammer.
        const Vec2 point = UIRoot::Get().GetCamera().WorldToScreen(hammer.WorldPosition());
        // With one move left, the next move that misses the goal brings the offer of more moves.
        PuzzleStageManager::Instance()->SetLimit(1);
        Random whim(1);
        play::TapMove(simulator::Bot::GoalAvoider, whim);
        player::Wait(start);

        const auto isOffered = [] {
            return UIManager::Instance()->FindUIWindow<UIMissionContinuePopup>(Inactive::Skip) != nullptr;
        };
        const auto tap = [&] {
            player::Tap(Near(point, whim), kHeld);
            player::Wait(kPause);
        };
        while (!isOffered()) tap();
        // Goes on for three seconds after the offer has appeared, about twelve taps. Afterwards
        // the offer must still be open and unpaid.
        for (float seen = 0; seen < kTapsOn; seen += kHeld + kPause) tap();
        EXPECT_TRUE(isOffered());
        EXPECT_EQ(Save().GetDiamondCount(), diamonds);
    }
}

/// So slow that both taps count.
TEST_F(RestlessFinger, BuysNothingByASlowDoubleTapOnWhatOpensAPrice) {
    for (const char* const opens : {
             "tap @shop; wait 1; tap \"Costumes\"; wait 1; tap @odds; wait 1; tap @ok",
             "tap 510 1170; wait 2; tap @more", // On Moss, in the town.
             "tap @no_ads; wait 1; tap \"150\"",
         }) {
        SCOPED_TRACE(opens);
        Begin("--reached 60");
        // Enough diamonds to pay with, so that a purchase by mistake would really go through and
        // be seen.
        Play("enter; give diamond 500; wait 1");
        const int64_t diamonds = Save().GetDiamondCount();
        Play(opens);
        player::Wait(0.4f);
        // Taps where the last tap of the script fell, which by now may be the button with the
        // price.
        player::Tap(Input::Get().Pointer());
        player::Wait(3);
        EXPECT_EQ(Save().GetDiamondCount(), diamonds);
    }
}

/// The long form finds what a new window brings under the finger.
class RestlessFingerSoak : public PlayTest, public testing::WithParamInterface<int> {
protected:
    /// Without the hearts: who taps on after "Start" may well mean the next "Start".
    static std::vector<int64_t> Purse() {
        return {Save().GetDiamondCount(), Save().GetGoldCount(), Save().GetGoodsPieceCount()};
    }

    // Names what would take a tap at this point as window and box. The window part stays empty for
    // a box outside any window, and a point without a box is the world.
    static std::string Under(Vec2 point) {
        const HitBox* box = TouchRouter::TopmostAt(point);
        const auto* window = box ? box->Object().FindAbove<UIBaseWindow>(Inactive::Include) : nullptr;
        return fmt::format("{}/{}", window ? window->Type().name : "", box ? box->Object().Name() : "the world");
    }

    Vec2 SomethingToTap() {
        const std::vector<HitBox*> boxes = World::Get().FindAll<HitBox>(Inactive::Skip);
        const Vec2 size = Screen::Get().Size();
        // A random point on the screen stands by in case no box passes the checks below.
        Vec2 chosen = Vec2{mWhim.Range(0.0f, 1.0f), mWhim.Range(0.0f, 1.0f)} * size;
        int least = std::numeric_limits<int>::max();
        // Looks at up to 12 random boxes and keeps the one tapped least, so rare buttons get their
        // turn beside those that fill the screen. With counts of 3, 1 and 1 in this order, the
        // second is kept, because an equal count does not replace it.
        for (int look = 0; look < 12 && !boxes.empty(); ++look) {
            const HitBox& box = *boxes[mWhim.Range(0, static_cast<int>(boxes.size()))];
            const Vec2 point =
                UIRoot::Get().GetCamera().WorldToScreen(box.Object().ToWorld().Point(box.Area().Center()));
            if (!Rect{{}, size}.Contains(point) || mTimesTapped[Under(point)] >= least) continue;
            least = mTimesTapped[Under(point)];
            chosen = point;
        }
        // Counts what lies on top at the point, which may be another box than the one looked at.
        // Looking and counting use the same name, so covered boxes don't seem untapped for ever.
        ++mTimesTapped[Under(chosen)];
        return chosen;
    }

    /// All that a finger may hit that aims at the point.
    static std::set<std::string> Around(Vec2 point) {
        // One more than the 3 millimetres that Near can stray, so the grid of 9 by 9 points
        // reaches beyond every possible hit.
        constexpr int kFurthest = 4;
        std::set<std::string> all;
        for (int x = -kFurthest; x <= kFurthest; ++x) {
            for (int y = -kFurthest; y <= kFurthest; ++y) {
                const Vec2 way{static_cast<float>(x), static_cast<float>(y)};
                all.insert(Under(point + way * kMillimetre * Screen::Get().PixelsPerUIUnit()));
            }
        }
        return all;
    }

    void TapOnAt(Vec2 point) {
        // Fixed before the first tap and never renewed. A box that appears under the finger later
        // is therefore not among what was meant.
        const std::set<std::string> meant = Around(point);
        // The upper end of the range is left out, as with the index of a box above, so this makes
        // 2 to 8 taps.
        for (int taps = mWhim.Range(2, 9); taps > 0 && !player::HasQuit(); --taps) {
            const Vec2 hit = Near(point, mWhim);
            // Read before the tap, which may itself open or close what lies here.
            const std::string under = Under(hit);
            const std::vector<int64_t> before = Purse();
            player::Tap(hit, kHeld);
            // One tick for the payment to be booked. The rest of the pause follows after the
            // check, so the rhythm stays at 15 ticks.
            player::Wait(kTickSeconds);
            const std::vector<int64_t> after = Purse();
            // True if any of the three has shrunk, even when another has grown: from 500, 100, 3
            // to 480, 150, 3 is a payment, and a mere gain is not.
            const bool pays = !std::ranges::equal(after, before, std::greater_equal());
            EXPECT_FALSE(pays && !meant.contains(under))
                << under << " has come under a finger that meant " << fmt::format("{}", fmt::join(meant, ", "));
            player::Wait(kPause - kTickSeconds);
        }
    }

    // Seeded by the test's parameter, as the game is, so that a failing case can be played again.
    Random mWhim{static_cast<uint64_t>(GetParam())};
    std::map<std::string, int> mTimesTapped;
};

TEST_P(RestlessFingerSoak, PaysForNothingThatHasJustComeUnderIt) {
    const std::vector<LimitedEvent> events = BuiltEvents();
    // Spreads the cases over progress from 9 to 88 and over the events. Parameter 3 gives 9 + 21 =
    // 30, and 12 gives 9 + 4 = 13, because 84 wraps at 80.
    Begin(fmt::format("--seed {} --reached {} --event {}", GetParam(), 9 + GetParam() * 7 % 80,
                      EnumName(events[GetParam() % events.size()])));
    // A full purse, so that a price is not refused for lack of means and a wrong payment can show.
    Play("enter; give star 200; give gold 100000; give diamond 3000");
    for (int places = IsSoak() ? 1000 : 150; places > 0 && !HasFailure(); --places) {
        if (player::HasQuit()) Play("restart; enter");
        // Now and then leaves a single move, to bring about the offer at the end of a stage more
        // often than chance would.
        if (play::StageTakesTaps() && mWhim.Range(0, 4) == 0) PuzzleStageManager::Instance()->SetLimit(1);
        if (mWhim.Range(0, 7) == 0) Play("back; wait 0.6");
        TapOnAt(SomethingToTap());
        player::Wait(mWhim.Range(0.2f, 1.5f));
    }
}

INSTANTIATE_TEST_SUITE_P(, RestlessFingerSoak, testing::Range(1, IsSoak() ? 60 : 5), testing::PrintToStringParamName());

} // namespace
} // namespace game
