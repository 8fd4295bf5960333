#pragma once

#include "engine/scene/Component.h"
#include "game/save/quests/Quest.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

/// A patch of the quilt: its number and how far its quest has come, or a button sewn onto it.
class UIBingoSignItem : public Component {
    COMPONENT(UIBingoSignItem, Component);

public:
    void SetInfo(int index, const BingoQuest& quest);

private:
    Link<Label> mIndex;
    Link<ProgressBar> mProgress;
    Link<SceneObject> mComplete;
};

} // namespace game
