#pragma once

#include "game/stage/skills/shows/UISkillEventBase.h"

namespace game {

/// A skill's first step: one effect in the middle of the board's view. Its template is on a layer of the board.
class UISkillCastingWindow final : public UISkillEventBase {
    COMPONENT(UISkillCastingWindow, UISkillEventBase);

public:
    void CreateCastingSkill(int index);
};

} // namespace game
