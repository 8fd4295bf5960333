#pragma once

#include "game/ui/windows/UIBasePopup.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

/// Counts down to the deletion of a withdrawn account, and offers to keep it.
class UIAccountRecoverPopup : public UIBasePopup {
    COMPONENT(UIAccountRecoverPopup, UIBasePopup);

public:
    /// `endTime` is in Unix seconds. The callback hears `Confirm` or `Cancel`.
    static UIAccountRecoverPopup* Open(int64_t endTime, DialogCallback callback);
    void SetLabel(std::string_view name, int level);

    void Close() override { Answer(DialogButtonClickType::Cancel); }

private:
    void OnConfirmClick() { Answer(DialogButtonClickType::Confirm); }
    void Answer(DialogButtonClickType click);
    Routine CountDown(int64_t endTime);

    Link<Label> mLblDesc;
    Link<Label> mName;
    Link<Label> mLevel;
    DialogCallback mCallBack;
};

} // namespace game
