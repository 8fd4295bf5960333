#pragma once

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

struct UIWindowDialogStageEventCacelData {
    std::string name;
    std::string description;
    std::string spriteName;
    int count = 0; ///< Shown from 1 on.
    /// Hears the answer once: `Confirm` from the first button, `Cancel` from all else and from the back key.
    DialogCallback callBack;
};

/// Warns that leaving or replaying a stage gives up what a timed event has gathered.
class UIWindowDialogStageEventCacel : public UIBaseDialogWindow {
    COMPONENT(UIWindowDialogStageEventCacel, UIBaseDialogWindow);

public:
    using Data = UIWindowDialogStageEventCacelData;

    static UIWindowDialogStageEventCacel* Open(WindowText name, WindowText description, std::string_view spriteName,
                                               int count, DialogCallback callback);
    static UIWindowDialogStageEventCacel* Open(WindowText name, WindowText description, std::string_view spriteName,
                                               DialogCallback callback);
};

} // namespace game
