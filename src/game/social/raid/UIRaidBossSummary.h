#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

struct RaidBossData;

/// What all windows show of a raid's boss: its level, its health, and who has woken it.
class UIRaidBossSummary : public Component {
    COMPONENT(UIRaidBossSummary, Component);

public:
    void Show(const RaidBossData& boss);
    /// For one that the guild hasn't met yet.
    void ShowNothing();

private:
    Link<Label> mLevel;
    Link<ProgressBar> mHealth;
    Link<Label> mHealthNumbers;
    Link<Label> mSummoner;
};

} // namespace game
