#pragma once

#include "game/ui/rewards/RewardCell.h"

namespace engine {
class Animator;
}

namespace game {

/// One day of the week in the calendar of gifts.
class UIAttendanceReward : public RewardCell {
    COMPONENT(UIAttendanceReward, RewardCell);

public:
    enum class Day { Past, Today, Coming };

    /// `number` is the day's in its week, from 1.
    void ShowDay(int number, Day day);
    void SetCheck(bool isCheck);
    /// The tick is stamped on.
    void ShowRewardDirecting();

private:
    std::vector<Link<SceneObject>> mLooks; ///< By `Day`.
    Link<Label> mLabelDay;
    Link<SceneObject> mCheck;
    Link<Animator> mCheckAni;
};

} // namespace game
