#pragma once

#include "game/stage/popups/UIBossEntrance.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIDifficultySign;
class UIMissionGoals;
struct CollectBlockGoal;

/// Announces the goals when play begins, or the bosses of the stage. It closes by itself, or sooner at a tap or the
/// back key.
class UIMissionAlarmPopup : public UIBasePopup {
    COMPONENT(UIMissionAlarmPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `difficulty` is that of the stage's map. The goals are not kept.
    void OpenPopup(int16_t difficulty, const std::vector<CollectBlockGoal*>& goals, Callback onClose,
                   const std::vector<BossOnStage>& bosses = {});
    void Close() override;
    void InActive() override;

private:
    void CreateBossGoal(const std::vector<BossOnStage>& bosses);
    Routine CloseAfter(float seconds);

    Link<Animator> mMotion;
    Link<UIMissionGoals> mMissionGroup;
    Link<SceneObject> mSheet; ///< Makes room for the bosses.
    std::vector<Link<UIDifficultySign>> mHardGroup;
    Link<SceneObject> mBossParent;

    std::vector<Ref<UIBossEntrance>> mBosses;
};

} // namespace game
