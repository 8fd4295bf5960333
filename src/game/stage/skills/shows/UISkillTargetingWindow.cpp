/*
 * Creates one hidden copy for each position, in the order given, which is also the order in which
 * Play reveals them.
 */
#include "game/stage/skills/shows/UISkillTargetingWindow.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UISkillTargetingWindow) {}

void UISkillTargetingWindow::SetSkillTabel(int index, int sound, std::span<const Vec2> positions) {
    Prepare(index, sound);
    for (const Vec2 position : positions) {
        if (SceneObject* effect = CreateSkillPrefab()) effect->SetWorldPosition(position);
    }
}

} // namespace game
