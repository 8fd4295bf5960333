#pragma once

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

/// What the two rating dialogs share. The back key leaves them open, and stores that the player shall not be asked
/// again.
class RatingDialog : public UIBaseWindow {
    COMPONENT(RatingDialog, UIBaseWindow);

public:
    /// It runs once, with `Confirm` or `Cancel`, before the dialog closes.
    void SetCallBack(DialogCallback callBack) { mCallBack = std::move(callBack); }

    void OnConfirmClick() { Answer(DialogButtonClickType::Confirm); }
    void OnClose() { Answer(DialogButtonClickType::Cancel); }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Answer(DialogButtonClickType click);

    DialogCallback mCallBack;
};

} // namespace game
