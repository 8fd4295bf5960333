#pragma once

#include "engine/ui/ProgressBar.h"
#include "game/frame/Game.h"

namespace game {

/// One star of the score bar, with the stretch of the bar that leads to it.
class UIScoreProgressStar final : public Component {
    COMPONENT(UIScoreProgressStar, Component);

public:
    enum class Held { No, Yes };

    /// A star that the player holds already is lit from the start, and stays silent.
    void SetAchieveScore(int startScore, int achieveScore, Held held);
    void UpdateAchieved(int score);

private:
    void ShowAchieved(bool isAchieved);

    Link<ProgressBar> mProgressBars;
    Link<SceneObject> mAchieveObject;
    Link<SceneObject> mCelebration; ///< Plays when it is switched on.

    bool mAchieve = false;
    int mStartScore = 0;
    int mAachieveScore = 0;
};

} // namespace game
