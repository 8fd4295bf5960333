/*
 * Opens and closes the controller over an episode, and lifts the bottom subtitle for as long as it
 * is open. The close action that it hands to the controller puts the subtitle back.
 */
#include "game/video/UIMovieSubtitlesAndController.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "game/video/UIMovieController.h"

namespace game {

DESCRIBE(UIMovieSubtitlesAndController) {
    FIELD(mController);
    FIELD(mControllerWidth);
    OPERATION(OnClickControll);
}

void UIMovieSubtitlesAndController::OnClickControll() {
    if (mController->Object().IsActiveSelf() || !mVideoClip) return mController->Close();

    const Ref<SceneObject> subtitle = mSubTitleBottomLabel->Object();
    // With a band of 60 the subtitle rises by 320 - 60 = 260; a band of 320 or more leaves it in
    // place.
    subtitle->SetPosition({0, static_cast<float>(std::max(0, mControllerWidth - mDifferWidth))});
    mController->SetMovieClip(*mVideoClip, [subtitle] {
        if (subtitle) subtitle->SetPosition({});
    });
}

void UIMovieSubtitlesAndController::OnDeactivated() {
    if (mController) mController->Close();
}

} // namespace game
