// A player who taps every button at any moment, also twice and with two fingers, hammers the back key, and whose
// phone keeps ringing.

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "game/ui/util/ClickLock.h"
#include "support/Soak.h"
#include "support/StageTest.h"

namespace game {
namespace {

class ImpatientPlayer : public StageTest {
protected:
    void Enter() {
        Save().AddHeartItem(mRandom.Range(0, 4) - Save().GetTotalHeartCount());
        Save().AddDiamondCount(mRandom.Range(0, 40) - Save().GetDiamondCount());
        EnterStage({.drawing = kOneMoveWins, .limit = 1, .stage = 10003});
        mLast = Look();
        mUnusedTries = 0;
    }

    void DoAnything() {
        switch (mRandom.Range(0, 8)) {
        case 0: Push({.kind = InputEvent::Kind::Key, .key = Key::Back}); break;
        case 1:
            World::Get().Tell(&Component::OnApplicationPause);
            World::Get().Tell(&Component::OnApplicationResume);
            break;
        case 2: TapButtons(2); break;
        case 3:
        case 4: TapButtons(1); break;
        default: MakeAnyMove();
        }
        for (int ticks = mRandom.Range(0, 2) ? 1 : mRandom.Range(1, 60); ticks > 0; --ticks) Step();
    }

    /// Whether they can go on after a wait: in the lobby, on the board, or in a window with time to choose.
    bool CanGoOn() {
        const auto canGoOn = [] {
            if (UIUtils::GetClickLock()) return false;
            const UIBaseWindow* top = Windows().GetTopUI();
            const auto offers = [top](std::string_view name) {
                return top->Object().FindChild(name, Depth::Descendants);
            };
            const bool isAsked =
                top && !top->IsClose() && (offers("home") || offers("resume") || offers("start") || offers("confirm"));
            return IsInLobby() || isAsked || (Stage().AwaitsMove() && Clock::Get().TimeScale() == 1);
        };
        // What is under way may still lead elsewhere.
        for (float seconds = 0; seconds < 2; seconds += kTickSeconds) Step();
        for (float seconds = 0; seconds < kPatienceSeconds && !canGoOn(); seconds += kTickSeconds) Step();
        return canGoOn();
    }

    Random mRandom;
    int mUnusedTries = 0; ///< Paid for, and not begun.
    int mTries = 0;
    int mContinues = 0;

private:
    struct Moment {
        int64_t triesPaid;
        int64_t diamonds;
        int limit;
        bool announces;
    };

    static Moment Look() {
        return {Save().GetCopyHeartData().exp, Save().GetDiamondCount(), Stage().CurrentLimit(),
                Shown<UIMissionAlarmPopup>() != nullptr};
    }

    static void Push(InputEvent event) { Input::Get().Push(std::move(event)); }

    /// One tick, in which each payment must buy something.
    void Step() {
        Tick();
        const Moment now = Look();
        const Moment last = std::exchange(mLast, now);
        mUnusedTries += static_cast<int>(now.triesPaid - last.triesPaid);
        if (now.announces && !last.announces) {
            --mUnusedTries;
            ++mTries;
        }
        if (now.diamonds >= last.diamonds) return;
        ++mContinues;
        EXPECT_TRUE(last.limit == 0 && now.limit > 0) << "diamonds have bought no moves";
    }

    void TapButtons(int fingers) {
        std::vector<Vec2> places;
        for (const Ref<UIBaseWindow>& window : Windows().ShownWindows()) {
            for (const Button* button : window->Object().FindAllBelow<Button>(Inactive::Skip))
                places.push_back(ScreenPointOf(button->Object()));
        }
        if (places.empty()) return;
        std::vector<InputEvent> touches;
        for (int finger = 0; finger < fingers; ++finger)
            touches.push_back({.position = places[mRandom.Range(0, static_cast<int>(places.size()))], .touch = finger});
        for (const InputEvent::Kind kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
            for (InputEvent& touch : touches) {
                touch.kind = kind;
                Push(touch);
            }
            Step();
        }
    }

    void MakeAnyMove() {
        if (!Stage().AwaitsMove()) return;
        const auto moves = Board().ListMoves();
        if (!moves.empty()) Board().MakeMove(moves[mRandom.Range(0, static_cast<int>(moves.size()))]);
    }

    Moment mLast{};
};

TEST_F(ImpatientPlayer, SoakIsNeverStrandedAndNeverPaysForNothing) {
    PassTheGate();
    for (int seed = 1; seed <= (IsSoak() ? 1500 : 30) && !HasFailure(); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        mRandom = Random(seed);
        Enter();
        for (int burst = 0; burst < 6 && !IsInLobby(); ++burst) {
            for (int deed = 0; deed < 25; ++deed) DoAnything();
            ASSERT_TRUE(CanGoOn());
            ASSERT_EQ(mUnusedTries, 0);
        }
    }
    EXPECT_GT(mTries, 0);
    EXPECT_GT(mContinues, 0);
}

} // namespace
} // namespace game
