/*
 * Presents the end of a round in two steps. `Show` fills in what is known at once: title, button
 * labels, the won or lost part, and a fresh counter for each goal still open. The routine `Open`
 * then plays it out over time: a pause, the card, and for a win the score and the stars. It gets
 * plain values instead of the round, so it does not depend on the round while it waits.
 */
#include "app/stages/ResultCard.h"

#include "app/stages/GoalCounter.h"
#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Format.h"
#include "game/frame/Motion.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "simulator/Round.h"

namespace app {
namespace {

constexpr int kWonSound = 10022;
constexpr int kLostSound = 10023;
constexpr int kStarSound = 10314;
/// The last pieces reach their goals meanwhile.
constexpr float kSecondsBefore = 0.7f;
constexpr float kDimmed = 0.6f;

} // namespace

DESCRIBE(ResultCard) {
    FIELD(mDim);
    FIELD(mCard);
    FIELD(mTitle);
    FIELD(mScore);
    FIELD(mStars);
    FIELD(mWon);
    FIELD(mLost);
    FIELD(mOpenGoals);
    FIELD(mNext);
    FIELD(mRetry);
}

void ResultCard::Show(Round& round) {
    const bool isWon = round.GetState() == Round::State::Won;
    const TextId limitIsSpent = round.IsTimed() ? TextId::OutOfTime : TextId::OutOfMoves;
    // A loss with some of the limit left means that no move could be found; otherwise the time or
    // the moves ran out.
    const TextId loss = round.CurrentLimit() > 0 ? TextId::NoMoveFound : limitIsSpent;
    mTitle->SetText(GameTableManager::GetText(isWon ? TextId::StageWon : loss));
    mNext->GetLabel()->SetText(GameTableManager::GetText(TextId::NextStage));
    mRetry->GetLabel()->SetText(GameTableManager::GetText(TextId::TryAgain));
    mWon->SetActive(isWon);
    mLost->SetActive(!isWon);

    mOpenGoals->Object().DestroyChildren();
    const GameState& state = round.CurrentScore();
    for (const CollectBlockGoal* goal : state.TryGoalCollectBlocks(GameState::Which::Incomplete)) {
        GoalCounter& counter = *Instantiate<GoalCounter>("stages/goal", &mOpenGoals->Object());
        // `Show` starts at the full amount and `UpdateGoal` brings it down: with 13 of 20
        // collected, the counter settles at 7.
        counter.Show(*goal);
        counter.UpdateGoal(state);
    }

    Object().SetActive(true);
    StartRoutine(Open(isWon, round.Stars(), state.score));
}

Routine ResultCard::Open(bool isWon, int stars, int score) {
    using namespace motion;
    mCard->SetActive(false);
    mDim->SetColor(mDim->GetColor().WithAlpha(0));
    mScore->SetText("0");
    for (const Link<SceneObject>& star : mStars) star->SetActive(false);
    co_await Seconds(kSecondsBefore);

    SoundManager::PlaySound(isWon ? kWonSound : kLostSound);
    // Not awaited, so the background darkens while the card opens.
    TweenFade(*mDim, kDimmed, kDim.seconds).With(kDim.curve);
    mCard->SetActive(true);
    mCard->SetScale(kWindowOpenScale);
    co_await TweenScale(*mCard, {1, 1}, kWindowOpen.seconds).With(kWindowOpen.curve);
    // A lost round ends here, with the score left at 0 and the stars hidden.
    if (!isWon) co_return;

    CountUp(mScore->Object(), 0, score, [this](int shown) { mScore->SetText(Text::Format("{0:n0}", shown)); });
    constexpr std::array kRisingNotes{1.0f, 1.125f, 1.25f};
    // Bounded by the three stars, which also keeps the index inside `kRisingNotes`. The score goes
    // on counting while they appear.
    for (int i = 0; i < std::min<int>(stars, mStars.size()); ++i) {
        mStars[i]->SetActive(true);
        SoundManager::PlaySound(kStarSound, kRisingNotes[i]);
        co_await Swell(*mStars[i]);
    }
}

} // namespace app
