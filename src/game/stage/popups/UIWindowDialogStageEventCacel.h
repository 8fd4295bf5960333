#pragma once

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace engine {
class Picture;
}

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

    void SetInfo(const IUIInfoData& data) override;
    void OnConfirmClick() override { Answer(DialogButtonClickType::Confirm); }
    void OnClose() override { Answer(DialogButtonClickType::Cancel); }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Answer(DialogButtonClickType click);

    Link<Label> mName;
    Link<Label> mDescription;
    Link<Label> mCount;
    Link<Picture> mIcon;

    DialogCallback mCallBack;
};

} // namespace game
