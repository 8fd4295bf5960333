/*
 * Asks the stage for the next phase when a colour block that isn't destroyed touches the trigger;
 * one set up with phase 2 asks for 3. Contacts with other objects do nothing.
 */
#include "game/puzzle/board/grid/PuzzleTileTrigger.h"

#include "engine/core/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/ColorBlock.h"

namespace game {

DESCRIBE(PuzzleTileTrigger) {}

void PuzzleTileTrigger::OnContactBegan(Collider&, Collider& other) {
    const ColorBlock* block = other.Object().Find<ColorBlock>();
    if (block && !block->IsDestroyed()) block->Board().CurrentPuzzleStage().NextPhase(mPhaseNum + 1);
}

} // namespace game
