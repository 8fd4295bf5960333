// A player who taps every button at any moment, also twice and with two fingers, hammers the back key, and whose
// phone keeps ringing.

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/shop/UIWindowShopBase.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "support/Soak.h"
#include "support/StageTest.h"

namespace game {
namespace {

// Plays at random and keeps account of what is paid. Step is the one place where time passes after
// Enter: it ticks once and compares the new Moment with the last, so no payment slips by between
// two looks. What a tick may change has to stay explained by the account: a paid try leads to an
// announced stage, and diamonds spent outside the shops lead to moves.
class ImpatientPlayer : public StageTest {
protected:
    void Enter() {
        // Adding the difference sets the exact amount: 0 to 3 hearts, as the upper end of a range
        // is left out, and below that 0 to 39 diamonds. So some players can pay and others cannot.
        Save().AddHeartItem(mRandom.Range(0, 4) - Save().GetTotalHeartCount());
        Save().AddDiamondCount(mRandom.Range(0, 40) - Save().GetDiamondCount());
        // With a single move the stage is soon over, and the deeds fall mostly on the windows
        // around it.
        EnterStage({.drawing = kOneMoveWins, .limit = 1, .stage = 10003});
        // The account opens after entering, so neither the purse set above nor the entry itself
        // counts as a payment.
        mLast = Look();
        mUnusedTries = 0;
    }

    void DoAnything() {
        // Of the eight numbers, 5 to 7 make a move and 3 and 4 tap with one finger; the rest have
        // one each.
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
        // Half of the deeds are followed by a single tick, so that the next one falls into a
        // running animation. The others wait 1 to 59 ticks.
        for (int ticks = mRandom.Range(0, 2) ? 1 : mRandom.Range(1, 60); ticks > 0; --ticks) Step();
    }

    /// Calmly now, by the first way out that the top window offers. False if that never reaches the lobby.
    bool GoHome() {
        for (int look = 0; look < 30 && !IsInLobby(); ++look) {
            for (float seconds = 0; seconds < 1; seconds += kTickSeconds) Step();
            const UIBaseWindow* top = Windows().GetTopUI();
            // The first active button in this order is tapped, and only one for each look, because
            // the tap may bring up another window.
            for (const std::string_view way : {"quit", "home", "close", "confirm", "cancel", "pause"}) {
                const SceneObject* button = top ? top->Object().FindChild(way, Depth::Descendants) : nullptr;
                if (!button || !button->IsActive()) continue;
                TapAt({ScreenPointOf(*button)});
                break;
            }
        }
        return IsInLobby();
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
        bool shops;
    };

    static bool IsInShop() {
        // Buying in a shop spends diamonds without giving moves, so Step has to know whether one
        // was open.
        return std::ranges::any_of(Windows().ShownWindows(), [](const Ref<UIBaseWindow>& window) {
            return dynamic_cast<UIWindowShopBase*>(window.Get()) || dynamic_cast<UIShopBuyPopup*>(window.Get());
        });
    }
    static Moment Look() {
        // The exp of the heart data serves as the count of paid tries. Only its growth from one
        // look to the next matters.
        return {Save().GetCopyHeartData().exp, Save().GetDiamondCount(), Stage().CurrentLimit(),
                Shown<UIMissionAlarmPopup>() != nullptr, IsInShop()};
    }

    static void Push(InputEvent event) { Input::Get().Push(std::move(event)); }

    /// One tick, in which each payment outside the shops must buy moves.
    void Step() {
        Tick();
        const Moment now = Look();
        const Moment last = std::exchange(mLast, now);
        mUnusedTries += static_cast<int>(now.triesPaid - last.triesPaid);
        // Only the tick in which the popup appears counts, not those in which it stays.
        if (now.announces && !last.announces) {
            --mUnusedTries;
            ++mTries;
        }
        // The look before the payment decides about the shop, since the purchase may close its
        // window within the same tick.
        if (now.diamonds >= last.diamonds || last.shops) return;
        ++mContinues;
        EXPECT_TRUE(last.limit == 0 && now.limit > 0) << "diamonds have bought no moves";
    }

    void TapButtons(int fingers) {
        // Takes the buttons of all shown windows, also of those that lie under another, as a
        // finger can land there too.
        std::vector<Vec2> places;
        for (const Ref<UIBaseWindow>& window : Windows().ShownWindows()) {
            for (const Button* button : window->Object().FindAllBelow<Button>(Inactive::Skip))
                places.push_back(ScreenPointOf(button->Object()));
        }
        if (places.empty()) return;
        std::vector<Vec2> chosen(fingers);
        // Each finger draws for itself, so two may hit the same button at once.
        for (Vec2& place : chosen) place = places[mRandom.Range(0, static_cast<int>(places.size()))];
        TapAt(chosen);
    }

    /// With one finger for each place, all at once.
    void TapAt(const std::vector<Vec2>& places) {
        // All fingers go down, a tick passes, and all come up. Each has its own touch number to
        // keep them apart.
        for (const InputEvent::Kind kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
            for (int finger = 0; const Vec2 place : places) Push({.kind = kind, .position = place, .touch = finger++});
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
    // The first failing seed ends the loop. It stands in the trace and fixes all random choices,
    // so that run can be repeated alone.
    for (int seed = 1; seed <= (IsSoak() ? 2000 : 60) && !HasFailure(); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        mRandom = Random(seed);
        Enter();
        for (int deeds = mRandom.Range(1, 200); deeds > 0 && !IsInLobby(); --deeds) DoAnything();
        EXPECT_TRUE(GoHome()) << "stranded in " << Windows().GetTopUI()->Type().name;
        EXPECT_EQ(mUnusedTries, 0);
        // A popup that stops the time must have let it go again.
        EXPECT_EQ(Clock::Get().TimeScale(), 1);
    }
    // Over all seeds together, some tries and some continues must have happened, or the checks
    // above would have had nothing to check.
    EXPECT_GT(mTries, 0);
    EXPECT_GT(mContinues, 0);
}

} // namespace
} // namespace game
