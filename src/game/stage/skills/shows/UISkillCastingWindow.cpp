/*
 * Prepares the row, then places a single hidden copy of its template where the board's camera
 * stands, if a copy could be made.
 */
#include "game/stage/skills/shows/UISkillCastingWindow.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {

DESCRIBE(UISkillCastingWindow) {}

void UISkillCastingWindow::CreateCastingSkill(int index) {
    Prepare(index);
    if (SceneObject* effect = CreateSkillPrefab()) effect->SetWorldPosition(PuzzleCamera::GetPosition());
}

} // namespace game
