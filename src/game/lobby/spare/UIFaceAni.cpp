/*
 * Turns the events of an animation into a call of the lobby's `OnBestStage` or, with `mIsShow`
 * off, of `mAniendEvent`.
 */
#include "game/lobby/spare/UIFaceAni.h"

#include "engine/core/Describe.h"
#include "engine/scene/World.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/ui/util/ClickLock.h"

namespace game {

DESCRIBE(UIFaceAni) {
    FIELD(mLobby);
    FIELD(mIsShow);
    FIELD(mAniendEvent);
    OPERATION(OnStageShow);
    OPERATION(OnStageClickAniStart);
}

void UIFaceAni::OnStageSelectDisable() {
    UIFaceAni* face = World::Get().FindFirst<UIFaceAni>(Inactive::Skip);
    if (face && face->mIsShow) face->OnStageClickAniStart();
}

void UIFaceAni::OnStageShow() {
    // The lock is released before either path, so whatever follows does not begin with clicks
    // still locked.
    UIUtils::SetClickLock(false);
    if (mIsShow) OnStageClickAniStart();
    else mAniendEvent();
}

void UIFaceAni::OnStageClickAniStart() {
    mLobby->OnBestStage();
}

} // namespace game
