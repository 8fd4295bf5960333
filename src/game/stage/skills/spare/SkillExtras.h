#pragma once

// For skills that take several targets, or change their show while it plays. No shipped skill does.

#include "engine/scene/SceneObject.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/shows/DirectingEffect.h"
#include "game/stage/skills/shows/UISkillDirectingWindow.h"

namespace game {

/// Removes the first input that names this piece. False if there is none.
inline bool IsInputCancel(Ref<SceneObject> tile) {
    std::vector<EventSkillData>& inputs = SkillManager::Instance()->GetSkillInputData();
    const auto found = std::ranges::find(inputs, tile, &EventSkillData::mTouchObject);
    if (found == inputs.end()) return false;
    inputs.erase(found);
    return true;
}

inline void EffectLabelChange(const UISkillDirectingWindow& window, const std::string& text) {
    for (const Ref<SceneObject> effect : window.Effects()) effect->GetOrAdd<DirectingEffect>().SetLabelChange(text);
}

/// The positions are in the windows' world.
inline void SetMoveObject(const UISkillDirectingWindow& window, std::span<const Vec2> positions) {
    for (size_t i = 0; i < std::min(positions.size(), window.Effects().size()); ++i)
        window.Effects()[i]->GetOrAdd<DirectingEffect>().SetPosition(positions[i]);
}

} // namespace game
