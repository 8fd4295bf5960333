/*
 * Chooses by its code how a refused request is shown: not at all from here, in the web error
 * popup, or in a one-button dialog that is given the code.
 */
#include "game/stage/spare/StageErrorPopup.h"

#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/shop/LackErrorCheck.h"

namespace game {

void UIUtils::StageErrorPopup(ResponseError code, DialogCallback callback) {
    // For these codes the callback is dropped without being run.
    if (LackErrorCheck(code) || code == ResponseError::SESSION_WRONG) return;
    if (code == ResponseError::MISSION_TIME_OVER || code == ResponseError::STAGE_DONE) {
        WebErrPopup(code, std::move(callback));
        return;
    }
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, ErrorWords(TextId::UnknownError, code),
                               std::move(callback));
}

void UIUtils::SpecialStageStartErrorPopup(ResponseError code) {
    if (code == ResponseError::NO_ANSWER) UINetworkErrorPopup::OpenModal();
    else StageErrorPopup(code);
}

} // namespace game
