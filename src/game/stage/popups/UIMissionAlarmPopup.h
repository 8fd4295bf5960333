#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIMissionGoals;
struct CollectBlockGoal;

/// Announces the goals when play begins. It closes by itself, or sooner at a tap or the back key.
class UIMissionAlarmPopup : public UIBasePopup {
    COMPONENT(UIMissionAlarmPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `difficulty` is that of the stage's map. The goals are not kept.
    void OpenPopup(int16_t difficulty, const std::vector<CollectBlockGoal*>& goals, Callback onClose);

private:
    void CreateBossGoal(const std::vector<CollectBlockGoal*>& goals);
    Routine CloseAfter(float seconds);

    Link<UIMissionGoals> mMissionGroup;
    Link<SceneObject> mHardGroup;
    Link<SceneObject> mBossParent;

    Ref<SceneObject> mBossObject;
};

} // namespace game
