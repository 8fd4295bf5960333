/*
 * Shows the moves or seconds that are left and counts the score up past its stars.
 * `InitScoreProgressBar` comes first for a stage, since it sets the limit's type and the star
 * scores that later calls read. A score update starts a routine that redraws the score each frame,
 * and for a bonus the dial too. A newer update stops that routine and goes on from the score shown
 * at that moment.
 */
#include "game/stage/screen/UIRemainTunAndScore.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Bounds.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/stage/screen/UIScoreProgressStar.h"
#include "game/tables/TextIds.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/widgets/UICustomLabel.h"

namespace game {
namespace {

constexpr int kWarningSound = 10304;
constexpr int kTickSound = 22000;
constexpr int kFewSeconds = 10;
/// From here down the number is red, be it moves or seconds.
constexpr int kHighestRedLimit = 5;
constexpr Color kPlum{0.294f, 0.204f, 0.314f};
constexpr Color kRed{0.886f, 0.227f, 0.337f};

// Zero is out, not nearly out, so the warning ends there. Seconds warn from 10 down to 1, moves
// from 5 down to 1.
bool IsNearlyOut(LimitType type, int amount) {
    return amount >= 1 && amount <= (type == LimitType::Time ? kFewSeconds : kFewMoves);
}

} // namespace

DESCRIBE(UIRemainTunAndScore) {
    FIELD(mLimitWord);
    FIELD(mLimitText);
    FIELD(mWarning);
    FIELD(mScoreLabel);
    FIELD(mScoremProgressStars);
}

void UIRemainTunAndScore::InitScoreProgressBar(const StageTableBase& stage, int heldStars) {
    StopAllRoutines();
    mLimitType = stage.limitType;
    mLimitWord->SetStringKey(static_cast<int>(mLimitType == LimitType::Time ? TextId::Seconds : TextId::Moves));
    // With no number remembered, the first `SetLimit` of a stage doesn't count as a change, so it
    // neither ticks nor swells.
    mShownLimit.reset();
    SetWarning(false);

    mScoreStep = stage.starScore;
    int start = 0;
    for (int star = 0; star < std::ssize(mScoremProgressStars); ++star) {
        using Held = UIScoreProgressStar::Held;
        // Each star's stretch begins where the one before ends: with scores 100, 250 and 400, the
        // second runs from 100 to 250. A star without a score in the table gets the highest int as
        // its goal.
        const int score = star < std::ssize(mScoreStep) ? mScoreStep[star] : std::numeric_limits<int>::max();
        mScoremProgressStars[star]->SetAchieveScore(start, score, star < heldStars ? Held::Yes : Held::No);
        start = score;
    }
    ShowScore(0);
}

void UIRemainTunAndScore::SetLimit(int amount) {
    // The old number and the old warning state are compared before the calls below overwrite them.
    // Moves that go 6, 5, 4 thus play the warning at 5 and a tick at 4.
    const bool hasChanged = mShownLimit && *mShownLimit != amount;
    const bool isNearlyOut = IsNearlyOut(mLimitType, amount);
    if (isNearlyOut && !mIsWarning) SoundManager::PlaySound(kWarningSound);
    else if (isNearlyOut && hasChanged) SoundManager::PlaySound(kTickSound);
    SetWarning(isNearlyOut);
    ShowLimit(amount, amount <= kHighestRedLimit ? kRed : kPlum);
    // Seconds that swell all the time would pull the eye off the board.
    if (hasChanged && (mLimitType == LimitType::Moves || isNearlyOut)) motion::Swell(mLimitText->Object());
}

void UIRemainTunAndScore::Receive(const Label& gift) {
    const Transform place = TransformBetween(gift.Object(), Object());
    SceneObject& flyer = Clone(gift.Object(), &Object(), [&place](SceneObject& copy) {
        copy.SetPosition(place.origin);
        copy.Get<Label>().SetDepth(1); // The dusk hasn't lifted yet.
        copy.SetScale({place.right.Length(), place.up.Length()});
    });
    motion::FlyTo(flyer, mLimitText->Object()).Then([flyer = Ref<SceneObject>(flyer)] { flyer->Destroy(); });

    // The text is set directly, since `ShowLimit` would also store 0 in `mShownLimit`, and the
    // count-up needs the raised limit there as its end.
    mLimitText->SetText("0");
    mCountUp = motion::CountUp(mLimitText->Object(), 0, mShownLimit.value_or(0), [this](int number) {
                   mLimitText->SetText(std::to_string(number));
               }).After(motion::kFly.seconds);
}

float UIRemainTunAndScore::UpdateBonusScore(int score, int remainTurn) {
    SetWarning(false);
    return UpdateScoreAndTurnCount(score, remainTurn, Points::Bonus);
}

void UIRemainTunAndScore::SetWarning(bool isOn) {
    mIsWarning = isOn;
    mWarning->SetInteger("action", isOn ? 1 : 0);
}

float UIRemainTunAndScore::UpdateScoreAndTurnCount(int score, int turnCount, Points points) {
    StopAllRoutines();
    if (!Object().IsActive()) return 0;
    if (mScoreStep.empty()) {
        ShowScore(score);
        return 0;
    }
    const ScoreCountUp count(mScoreStep, mCurrentScore, score, points);
    StartRoutine(ScoreAndTurnCountAni(count, turnCount, points));
    return count.Seconds();
}

Routine UIRemainTunAndScore::ScoreAndTurnCountAni(ScoreCountUp count, int turnCount, Points points) {
    // The loop ends short of the full time, so the lines after it set the exact final score and,
    // for a bonus, the 0.
    for (float time = Clock::Get().Delta(Time::Game); time < count.Seconds(); time += Clock::Get().Delta(Time::Game)) {
        ShowScore(count.ScoreAt(time));
        // Rounding up keeps the dial above 0 until the end: of 8 turns, 5.6 are left after 30% of
        // the time, and it shows 6.
        const float turnsLeft = static_cast<float>(turnCount) * (1 - time / count.Seconds());
        if (points == Points::Bonus) ShowLimit(static_cast<int>(std::ceil(turnsLeft)), kPlum);
        co_await NextFrame();
    }
    ShowScore(count.ScoreAt(count.Seconds()));
    if (points == Points::Bonus) ShowLimit(0, kPlum);
}

void UIRemainTunAndScore::ShowLimit(int amount, Color color) {
    // A count-up from `Receive` that still ran would write over the new number.
    mCountUp.Kill();
    mShownLimit = amount;
    mLimitText->SetText(std::to_string(amount));
    mLimitText->SetColor(color);
}

void UIRemainTunAndScore::ShowScore(int score) {
    mCurrentScore = score;
    mScoreLabel->SetText(UIUtils::GetCountComma(score));
    for (const Link<UIScoreProgressStar>& star : mScoremProgressStars) star->UpdateAchieved(score);
}

} // namespace game
