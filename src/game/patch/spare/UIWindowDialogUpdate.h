/*
 * Declares a dialog that takes its texts, size and callback in one data struct. Confirming and
 * closing both end in Answer, which differs only in the click type it passes on.
 */
#pragma once

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

// The defaults give a single button, the download question and no callback; Answer then just
// closes.
struct UIWindowDialogUpdateData {
    DialogButtonOptionType mButtonOption = DialogButtonOptionType::ButtonOne;
    TextId mDescriptionTarget = TextId::DownloadQuestion;
    float mMbSize = 0;
    std::string mVersion;
    DialogCallback mCallBack;
};

/// Asks before a download, with its size. The patch doesn't ask, and so nothing opens it.
class UIWindowDialogUpdate : public UIBaseDialogWindow {
    COMPONENT(UIWindowDialogUpdate, UIBaseDialogWindow);

public:
    using Data = UIWindowDialogUpdateData;

    void SetInfo(const IUIInfoData& data) override;
    void OnConfirmClick() override { Answer(DialogButtonClickType::Confirm); }
    void OnClose() override { Answer(DialogButtonClickType::Cancel); }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Answer(DialogButtonClickType click);

    Link<Label> mDescriptionTarget;
    Link<Label> mDescription;
    Link<Label> mVersion;

    // Held from SetInfo until the first Answer, which empties it.
    DialogCallback mCallBack;
};

} // namespace game
