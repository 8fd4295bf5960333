#pragma once

#include "game/stage/skills/shows/UISkillEventBase.h"

#include <span>

namespace game {

/// A skill's second step: the tool itself, at each point that was aimed at.
class UISkillDirectingWindow final : public UISkillEventBase {
    COMPONENT(UISkillDirectingWindow, UISkillEventBase);

public:
    /// The positions are in the board's world. Without any, one effect stands where its template puts it.
    void SetSkillTabel(int index, std::span<const Vec2> positions);
};

} // namespace game
