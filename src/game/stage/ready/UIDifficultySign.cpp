/*
 * Hides the sign at difficulty 0 or below, and otherwise picks a word by `difficulty - 1`: 1 takes
 * `mWords[0]`.
 */
#include "game/stage/ready/UIDifficultySign.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OneOf.h"

namespace game {

DESCRIBE(UIDifficultySign) {
    FIELD(mWords);
}

void UIDifficultySign::Show(int difficulty) {
    Object().SetActive(difficulty > 0);
    ShowOnly(mWords, difficulty - 1);
}

} // namespace game
