/*
 * Shows a warning with name, description, picture and count, and passes the player's answer on.
 * Both `Open` overloads pack their arguments into `Data`, which `SetInfo` unpacks; confirming,
 * closing and the back key all end in `Answer`.
 */
#include "game/stage/popups/UIWindowDialogStageEventCacel.h"

#include "engine/core/Describe.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowDialogStageEventCacel) {
    FIELD(mName);
    FIELD(mDescription);
    FIELD(mCount);
    FIELD(mIcon);
}

UIWindowDialogStageEventCacel* UIWindowDialogStageEventCacel::Open(WindowText name, WindowText description,
                                                                   std::string_view spriteName, int count,
                                                                   DialogCallback callback) {
    return UIManager::Instance()->OpenModelessWindow<UIWindowDialogStageEventCacel>(
        {std::move(name.words), std::move(description.words), std::string(spriteName), count, std::move(callback)});
}

UIWindowDialogStageEventCacel* UIWindowDialogStageEventCacel::Open(WindowText name, WindowText description,
                                                                   std::string_view spriteName,
                                                                   DialogCallback callback) {
    // A count of 0 hides the count label in `SetInfo`.
    return Open(std::move(name), std::move(description), spriteName, 0, std::move(callback));
}

void UIWindowDialogStageEventCacel::SetInfo(const IUIInfoData& data) {
    UIBaseDialogWindow::SetInfo(data);
    const auto* warning = data.As<Data>();
    // Info of another type has nothing to show, so the window closes before any field is filled.
    if (!warning) return Close();

    mCallBack = warning->callBack;
    SetText(mName, warning->name);
    SetText(mDescription, warning->description);
    SetSprite(mIcon, warning->spriteName);
    SetText(mCount, UIUtils::GetCountForX(warning->count));
    mCount->Object().SetActive(warning->count > 0);
}

bool UIWindowDialogStageEventCacel::OnKeyEscapeExcute() {
    OnClose();
    return true;
}

void UIWindowDialogStageEventCacel::Answer(DialogButtonClickType click) {
    // The callback leaves the member before anything else happens, so a second click finds it
    // empty. It runs after `Close`, so it may open this same window again without that one being
    // closed or losing its own callback.
    const DialogCallback callback = std::exchange(mCallBack, {});
    Close();
    if (callback) callback(click);
}

} // namespace game
