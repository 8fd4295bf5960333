/*
 * Opens the dialog as a modal window, shows the objects of one variant and stores the callback
 * that the shared base class runs.
 */
#include "game/ui/rating/UIWindowDialogReview.h"

#include "engine/core/Describe.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowDialogReview) {
    FIELD(mViewObject);
}

UIWindowDialogReview* UIWindowDialogReview::Open(ReviewVariant variant, DialogCallback callBack) {
    auto* dialog = UIManager::Instance()->OpenModalWindow<UIWindowDialogReview>();
    if (!dialog) return nullptr;
    // The enum's order is the list's order: InviteToRate is index 0, AskForFeedback index 1.
    ShowGroupArrayObject(dialog->mViewObject, static_cast<int>(variant));
    dialog->SetCallBack(std::move(callBack));
    return dialog;
}

} // namespace game
