/*
 * Shows the time left before an account is deleted and passes on one answer. Open stores the
 * callback and starts the countdown, and both confirming and closing end in Answer.
 */
#include "game/account/spare/UIAccountRecoverPopup.h"

#include "engine/core/Describe.h"
#include "game/account/link/UIAccountStepPopup.h"
#include "game/frame/Format.h"
#include "game/frame/TimeManager.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIAccountRecoverPopup) {
    FIELD(mLblDesc);
    FIELD(mName);
    FIELD(mLevel);
    OPERATION(OnConfirmClick);
}

UIAccountRecoverPopup* UIAccountRecoverPopup::Open(int64_t endTime, DialogCallback callback) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountRecoverPopup>();
    if (!popup) return nullptr;
    popup->mCallBack = std::move(callback);
    popup->StartRoutine(popup->CountDown(endTime));
    return popup;
}

void UIAccountRecoverPopup::SetLabel(std::string_view name, int level) {
    SetText(mName, name);
    SetText(mLevel, StageOfAccountText(level));
}

void UIAccountRecoverPopup::Answer(DialogButtonClickType click) {
    // The callback is taken out first, so a second answer finds none. The base Close is named
    // outright because this class's own Close would come back here.
    const DialogCallback callback = std::exchange(mCallBack, {});
    UIBasePopup::Close();
    if (callback) callback(click);
}

Routine UIAccountRecoverPopup::CountDown(int64_t endTime) {
    while (true) {
        // With 93784 seconds left this gives 1563 minutes and 26 hours, shown as 1 day, 2 hours, 3
        // minutes. Past the end it stays at zero.
        const int64_t minutes = std::max<int64_t>(endTime - TimeManager::DeviceTime(), 0) / 60;
        const int64_t hours = minutes / 60;
        const std::string_view format = TextTables::GetText(TextId::DeletionCountdown);
        SetText(mLblDesc, Text::Format(format, hours / 24, hours % 24, minutes % 60));
        co_await Seconds(1);
    }
}

} // namespace game
