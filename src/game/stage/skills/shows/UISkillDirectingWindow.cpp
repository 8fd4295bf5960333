/*
 * Fills the window with one hidden copy for each aimed point, converted from the board's world to
 * the interface's.
 */
#include "game/stage/skills/shows/UISkillDirectingWindow.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/stage/skills/shows/DirectingEffect.h"

namespace game {

DESCRIBE(UISkillDirectingWindow) {}

void UISkillDirectingWindow::SetSkillTabel(int index, std::span<const Vec2> positions) {
    Prepare(index);
    // Without points the loop below does nothing, so this lone copy keeps its template's place.
    if (positions.empty()) CreateSkillPrefab();
    for (const Vec2 position : positions) {
        if (SceneObject* effect = CreateSkillPrefab())
            effect->GetOrAdd<DirectingEffect>().SetPosition(PuzzleBoardToUIScreenPoint(position));
    }
}

} // namespace game
