/*
 * Shows a message with buttons and passes the answer to up to two callbacks. The `Open` calls pack
 * their arguments into a record, and `SetInfo` unpacks it, fills the labels and sizes buttons and
 * frame. A click or the back key ends in `Answer`, which tells the first callback and then closes
 * the dialog unless that answer is set to keep it open. `InActive` tells the second callback.
 * Windows are reused, so whatever belongs to one opening is reset in `SetInfo`.
 */
#include "game/ui/windows/UIWindowDialogCommon.h"

#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

/// The frame is so much higher than what it holds.
constexpr float kFrameMargins = 216;

/// The label is as high as its words, within limits; what is too much for it shrinks.
void ShowText(Ref<Label> label, std::string_view text, float leastHeight, float mostHeight) {
    if (!label) return;
    label->Object().SetActive(!text.empty());
    label->SetText(text);
    // The height left by an earlier text is dropped before measuring. The printed height is then
    // rounded up and held within the limits: with 64 and 680, a height of 100.3 gives 101, and 900
    // gives 680.
    label->SetHeight(0);
    label->SetHeight(std::clamp(std::ceil(label->PrintedSize().y), leastHeight, mostHeight));
}

} // namespace

DESCRIBE(UIWindowDialogCommon) {
    FIELD(mFrame);
    FIELD(mColumn);
    FIELD(mDescription);
    FIELD(mSubDescription);
}

UIWindowDialogCommon* UIWindowDialogCommon::Open(DialogButtonOptionType option, WindowText description,
                                                 DialogCallback callback, DialogCallback inActive,
                                                 SortingLayerType layer, LayerInOrderType order) {
    return Open(option, std::move(description), "", std::move(callback), std::move(inActive), layer, order);
}

UIWindowDialogCommon* UIWindowDialogCommon::Open(DialogButtonOptionType option, WindowText description,
                                                 WindowText subDescription, DialogCallback callback,
                                                 DialogCallback inActive, SortingLayerType layer,
                                                 LayerInOrderType order) {
    UIWindowDialogCommonData record{.mButtonOption = option,
                                    .mDescriptionString = std::move(description.words),
                                    .mSubDescriptionString = std::move(subDescription.words),
                                    .mCallBack = std::move(callback),
                                    .mInActiveCallBack = std::move(inActive),
                                    .mCloseDestory = layer == SortingLayerType::Top};
    // A modeless opening never takes over a dialog that is still active, so an unanswered question
    // keeps its callbacks.
    return UIManager::Instance()->OpenModelessWindow<UIWindowDialogCommon>(std::move(record), {layer, order});
}

UIWindowDialogCommon* UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType option, WindowText description,
                                                              DialogCallback callback, DialogCallback inActive) {
    return Open(option, std::move(description), std::move(callback), std::move(inActive), SortingLayerType::Top,
                LayerInOrderType::Front);
}

void UIWindowDialogCommon::SetInfo(const IUIInfoData& data) {
    UIBaseDialogWindow::SetInfo(data);
    const auto* record = data.As<UIWindowDialogCommonData>();
    mCallBack = record ? record->mCallBack : nullptr;
    mInActive = record ? record->mInActiveCallBack : nullptr;
    mDialogButtonClickType = DialogButtonClickType::None;
    SetDontClose(false, false);
    // Without a record of the right type there is nothing to show or ask. The callbacks are empty
    // by now, so closing tells nobody.
    if (!record) return Close();

    SetCloseDestory(record->mCloseDestory);
    // Standing alone, the main text gets at least 168; with a second text below it, 64 is enough.
    ShowText(mDescription, record->mDescriptionString, record->mSubDescriptionString.empty() ? 168 : 64, 680);
    ShowText(mSubDescription, record->mSubDescriptionString, 48, 320);
    ShowButtons(record->mButtonOption);
    // This comes last because it measures the column, whose height depends on the labels set
    // above.
    FitFrameToTexts();
}

void UIWindowDialogCommon::ShowButtons(DialogButtonOptionType option) {
    // Indexed by the number of buttons, so two buttons are 376 wide each. A row of more than three
    // would need another entry.
    constexpr float kWidthByCount[] = {0, 480, 376, 248};
    const size_t count = ButtonsInRow(option);
    for (size_t index = 0; index < count; ++index) {
        if (Button* button = ButtonAt(index)) button->SetWidth(kWidthByCount[count]);
    }
    ButtonOption(option);
}

void UIWindowDialogCommon::FitFrameToTexts() {
    if (!mFrame || !mColumn) return;
    // The column is laid out anew first, or its size would still be that of the earlier texts. A
    // column 300 high gives a frame of 516.
    mColumn->Reposition();
    mFrame->SetHeight(mColumn->Size().y + kFrameMargins);
}

// Call it after opening, since `SetInfo` clears both flags. The answer's callback may call it too,
// because `Answer` reads the flags afterwards.
void UIWindowDialogCommon::SetDontClose(bool confirm, bool cancel) {
    mDontCloseConfirm = confirm;
    mDontCloseCancel = cancel;
}

std::string_view UIWindowDialogCommon::Description() const {
    return mDescription ? std::string_view(mDescription->Text()) : "";
}

bool UIWindowDialogCommon::IsResendPopup() const {
    // The dialog is recognised by its words alone, so any dialog showing this same text counts.
    return Description() == TextTables::GetText(TextId::ConnectionLost);
}

void UIWindowDialogCommon::Answer(DialogButtonClickType click) {
    if (IsClose()) return;
    mDialogButtonClickType = click;
    const int opening = Opening();
    // The callback is moved out before it runs, so an answer given from inside it can't call it a
    // second time.
    DialogCallback callback = std::exchange(mCallBack, {});
    if (callback) callback(click);
    // The callback may have opened this same window anew. That opening has its own callback and
    // must not be closed by the old answer.
    if (Opening() != opening) return;

    const bool stays = click == DialogButtonClickType::Confirm ? mDontCloseConfirm : mDontCloseCancel;
    // Put back, so that the next click is reported as well.
    if (stays) mCallBack = std::move(callback);
    else Close();
}

bool UIWindowDialogCommon::OnKeyEscapeExcute() {
    // The back key counts as `Cancel`, and is used up even when the dialog stays open.
    OnClose();
    return true;
}

void UIWindowDialogCommon::InActive() {
    // Callback and answer are taken out before the base class lets the window go. The callback may
    // open another dialog that reuses this window, and `SetInfo` would then overwrite both.
    const DialogCallback inActive = std::exchange(mInActive, {});
    const DialogButtonClickType click = mDialogButtonClickType;
    UIBaseDialogWindow::InActive();
    if (inActive) inActive(click);
}

} // namespace game
