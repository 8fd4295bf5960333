/*
 * Opens the dialog as a modal window and hands it the callback; without a window the callback is
 * dropped unrun.
 */
#include "game/ui/rating/UIWindowDialogAppraise.h"

#include "engine/core/Describe.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowDialogAppraise) {}

UIWindowDialogAppraise* UIWindowDialogAppraise::Open(DialogCallback callBack) {
    auto* dialog = UIManager::Instance()->OpenModalWindow<UIWindowDialogAppraise>();
    if (dialog) dialog->SetCallBack(std::move(callBack));
    return dialog;
}

} // namespace game
