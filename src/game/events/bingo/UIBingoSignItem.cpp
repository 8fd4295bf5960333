/*
 * Draws one patch from its quest: a finished quest shows only the completion mark, an open one its
 * number, counted from 1, and a bar once it has progress above zero.
 */
#include "game/events/bingo/UIBingoSignItem.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace game {

DESCRIBE(UIBingoSignItem) {
    FIELD(mIndex);
    FIELD(mProgress);
    FIELD(mComplete);
}

void UIBingoSignItem::SetInfo(int index, const BingoQuest& quest) {
    mIndex->SetText(std::to_string(index + 1));
    mIndex->Object().SetActive(!quest.IsDone());
    mProgress->SetValue(quest.GetPersent());
    mProgress->Object().SetActive(!quest.IsDone() && quest.GetPersent() > 0);
    mComplete->SetActive(quest.IsDone());
}

} // namespace game
