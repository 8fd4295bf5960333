#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class UIRaidBossImageHelper;

/// A panel for the result of a stage: a raid's boss has woken. No stage wakes one so far.
class UIStageResult_RaidBossSpawn : public Component {
    COMPONENT(UIStageResult_RaidBossSpawn, Component);

public:
    /// Hides the panel and fills it in. Without such a boss nothing changes in it.
    void SetInfo(int newBossId, int newBossLevel);
    void Pop();
    void Close();

private:
    Link<UIRaidBossImageHelper> mBossIcon;
    Link<Label> mNameLabel;
    Link<Label> mSpeechLabel;
};

} // namespace game
