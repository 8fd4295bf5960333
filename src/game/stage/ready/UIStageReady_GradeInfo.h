#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class UIDifficultySign;
enum class Retry;
enum class StageModeType;

/// The head of the ready window: the stage's number, whether it is hard, the stars that it has given so far, and the
/// player's winning streak.
class UIStageReady_GradeInfo : public Component {
    COMPONENT(UIStageReady_GradeInfo, Component);

public:
    void SetStageIndex(StageModeType mode, int stageIndex, Retry retry);

private:
    void ShowStreak(StageModeType mode, int stageIndex, Retry retry);
    void OnBoosterEventClick();

    Link<Label> mStage;
    Link<UIDifficultySign> mNormalHardObject;
    std::vector<Link<SceneObject>> mBestStars;
    Link<SceneObject> mStreak; ///< Of the event; a tap opens that.
    Link<Picture> mStreakIcon;
    Link<Label> mStreakStep;
};

} // namespace game
