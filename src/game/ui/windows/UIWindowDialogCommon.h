#pragma once

#include "game/ui/windows/UIBaseDialogWindow.h"
#include "game/ui/windows/WindowText.h"

namespace engine {
class Grid;
class Label;
class Widget;
} // namespace engine

namespace game {

using DialogCallback = std::function<void(DialogButtonClickType)>;

struct UIWindowDialogCommonData {
    DialogButtonOptionType mButtonOption = DialogButtonOptionType::ButtonOne;
    std::string mDescriptionString;
    std::string mSubDescriptionString;
    /// Hears the answer at once: `Confirm` from the first button, `Cancel` from all else and from the back key.
    DialogCallback mCallBack;
    /// Hears it when the dialog has left the screen; `None` if code has closed it.
    DialogCallback mInActiveCallBack;
    bool mCloseDestory = false;
};

/// A message or a question. Several can be shown at once.
///
///     UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonTwo, TextId::OfflineQuestion, onAnswer);
class UIWindowDialogCommon : public UIBaseDialogWindow {
    COMPONENT(UIWindowDialogCommon, UIBaseDialogWindow);

public:
    using Data = UIWindowDialogCommonData;

    static UIWindowDialogCommon* Open(DialogButtonOptionType option, WindowText description,
                                      DialogCallback callback = {}, DialogCallback inActive = {},
                                      SortingLayerType layer = SortingLayerType::None,
                                      LayerInOrderType order = LayerInOrderType::None);
    /// With a second, smaller text.
    static UIWindowDialogCommon* Open(DialogButtonOptionType option, WindowText description, WindowText subDescription,
                                      DialogCallback callback = {}, DialogCallback inActive = {},
                                      SortingLayerType layer = SortingLayerType::None,
                                      LayerInOrderType order = LayerInOrderType::None);
    /// In front of everything, and across a change of scene.
    static UIWindowDialogCommon* SystemMessageOpen(DialogButtonOptionType option, WindowText description,
                                                   DialogCallback callback = {}, DialogCallback inActive = {});

    /// For this opening: such an answer leaves it open, and is reported each time.
    void SetDontClose(bool confirm, bool cancel);
    std::string_view Description() const;
    /// Whether it asks to send a request once more.
    bool IsResendPopup() const;

    void SetInfo(const IUIInfoData& data) override;
    void InActive() override;
    void OnConfirmClick() override { Answer(DialogButtonClickType::Confirm); }
    void OnClose() override { Answer(DialogButtonClickType::Cancel); }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Answer(DialogButtonClickType click);
    void ShowButtons(DialogButtonOptionType option);
    void FitFrameToTexts();

    Link<Widget> mFrame;
    Link<Grid> mColumn;
    Link<Label> mDescription;
    Link<Label> mSubDescription;

    DialogCallback mCallBack;
    DialogCallback mInActive;
    DialogButtonClickType mDialogButtonClickType = DialogButtonClickType::None;
    bool mDontCloseConfirm = false;
    bool mDontCloseCancel = false;
};

} // namespace game
