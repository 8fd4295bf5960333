#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace app {

/// The score, and its way past the three stars, which stand evenly along the bar.
class StarBar final : public engine::Component {
    COMPONENT(StarBar, Component);

public:
    void Reset(std::vector<int> starScores);
    void CountTo(int score);

private:
    void Show(int score);

    engine::Link<engine::Label> mNumber;
    engine::Link<engine::ProgressBar> mBar;
    std::array<engine::Link<engine::SceneObject>, 3> mStars; ///< The golden ones, over the empty ones.

    std::vector<int> mStarScores;
    int mShown = 0;
    engine::Tween mCounting;
};

} // namespace app
