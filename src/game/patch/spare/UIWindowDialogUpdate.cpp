/*
 * Fills the dialog from its data and hands the player's choice to the callback, at most once for
 * each SetInfo.
 */
#include "game/patch/spare/UIWindowDialogUpdate.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

DESCRIBE(UIWindowDialogUpdate) {
    FIELD(mDescriptionTarget);
    FIELD(mDescription);
    FIELD(mVersion);
}

void UIWindowDialogUpdate::SetInfo(const IUIInfoData& data) {
    UIBaseDialogWindow::SetInfo(data);
    const auto* update = data.As<Data>();
    // Data of another type has no texts or callback to show, so the dialog closes at once.
    if (!update) return Close();
    mCallBack = update->mCallBack;
    ButtonOption(update->mButtonOption);
    mDescriptionTarget->SetText(TextTables::GetText(update->mDescriptionTarget));
    mVersion->SetText(update->mVersion);
    // Rounds to two decimals: 12.3456 becomes 12.35.
    const std::string megabytes = fmt::format("{}", std::round(double{update->mMbSize} * 100) / 100);
    mDescription->SetText(FilledText(TextId::DownloadSize, megabytes));
}

bool UIWindowDialogUpdate::OnKeyEscapeExcute() {
    OnCloseAndPlaySound();
    return true;
}

void UIWindowDialogUpdate::Answer(DialogButtonClickType click) {
    // Emptied before Close, so that an Answer which comes during or after closing finds no
    // callback to run again.
    const DialogCallback callback = std::exchange(mCallBack, {});
    Close();
    if (callback) callback(click);
}

} // namespace game
