#pragma once

#include "engine/core/Color.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/stage/screen/ScoreCountUp.h"
#include "game/tables/rows/StageRows.h"

namespace engine {
class Animator;
class Label;
} // namespace engine

namespace game {

class UICustomLabel;
class UIScoreProgressStar;

/// From so many moves on, the dial warns and the music presses.
constexpr int kFewMoves = 5;

/// The dial with the moves or seconds that are left, and the score with its way past the stars.
class UIRemainTunAndScore final : public Component {
    COMPONENT(UIRemainTunAndScore, Component);

public:
    /// For each stage. `heldStars` are those that the player has from earlier tries.
    void InitScoreProgressBar(const StageTableBase& stage, int heldStars);
    void SetLimit(int amount);
    /// The limit has been raised from 0: the number that offered it flies into the dial, which then counts up. A move
    /// that is made meanwhile shows at once.
    void Receive(const Label& gift);
    /// Counts up from what is shown now.
    void UpdateScore(int score) { UpdateScoreAndTurnCount(score, 0, Points::Played); }
    /// The dial runs down to 0 while the score goes up. Answers how many seconds that takes.
    float UpdateBonusScore(int score, int remainTurn);

private:
    void SetWarning(bool isOn);
    float UpdateScoreAndTurnCount(int score, int turnCount, Points points);
    Routine ScoreAndTurnCountAni(ScoreCountUp count, int turnCount, Points points);
    void ShowLimit(int amount, Color color);
    void ShowScore(int score);

    Link<UICustomLabel> mLimitWord;
    Link<Label> mLimitText;
    Link<Animator> mWarning;
    Link<Label> mScoreLabel;
    std::vector<Link<UIScoreProgressStar>> mScoremProgressStars;

    LimitType mLimitType = LimitType::Moves;
    std::optional<int> mShownLimit;
    Tween mCountUp;
    bool mIsWarning = false;
    int mCurrentScore = 0; ///< What is shown, which lags behind while it counts up.
    std::vector<int> mScoreStep;
};

} // namespace game
