#pragma once

#include "game/stage/skills/shows/UISkillEventBase.h"

#include <span>

namespace game {

/// A skill's third step: one effect on each piece that is about to be hit. Its template is on a layer of the board.
class UISkillTargetingWindow final : public UISkillEventBase {
    COMPONENT(UISkillTargetingWindow, UISkillEventBase);

public:
    /// The positions are in the board's world.
    void SetSkillTabel(int index, int sound, std::span<const Vec2> positions);
};

} // namespace game
