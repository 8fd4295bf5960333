#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

enum class StageModeType;

/// The head of the ready window: the stage's number, whether it is hard, and the stars that it has given so far.
class UIStageReady_GradeInfo : public Component {
    COMPONENT(UIStageReady_GradeInfo, Component);

public:
    void SetStageIndex(StageModeType mode, int stageIndex);

private:
    Link<Label> mStage;
    Link<SceneObject> mNormalHardObject;
    std::vector<Link<SceneObject>> mBestStars;
};

} // namespace game
