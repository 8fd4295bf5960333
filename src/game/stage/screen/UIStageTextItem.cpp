/*
 * Shows a text for `mLife` seconds, then deactivates its object, which runs the caller's callback.
 */
#include "game/stage/screen/UIStageTextItem.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UIStageTextItem) {
    FIELD(mTextLabel);
    FIELD(mLife);
}

void UIStageTextItem::SetText(std::string_view text, Color color, std::function<void()> whenOver) {
    mAniEnd = std::move(whenOver);
    mTextLabel->SetText(text);
    mTextLabel->SetColor(color.WithAlpha(mTextLabel->GetColor().a));
    Object().SetActive(true);
    StopAllRoutines();
    StartRoutine(Live());
}

Routine UIStageTextItem::Live() {
    co_await Seconds(mLife);
    Object().SetActive(false);
}

void UIStageTextItem::OnDeactivated() {
    // The member is emptied before the call, so a callback that sets the next text doesn't have
    // its new callback wiped.
    if (const auto whenOver = std::exchange(mAniEnd, {})) whenOver();
}

} // namespace game
