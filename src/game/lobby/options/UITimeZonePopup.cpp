/*
 * Compares the time zone kept for the player with the one the device reports, and asks for a
 * change to the latter. `OpenIfAllowed` is the gate: it opens the window once the waiting time is
 * over, and a dialog with the remaining time before that. `SetInfo` reads the device's zone, and
 * `OnChangeTimeZone` sends that stored value. The answer leads to `OnChanged`, which closes the
 * window and lets the warning follow.
 */
#include "game/lobby/options/UITimeZonePopup.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "game/frame/TimeManager.h"
#include "game/lobby/options/TimeZoneChange.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

int64_t DaysBetweenChanges() {
    constexpr int64_t kFewestDays = 7; // The `TimeManager` refuses an earlier change, whatever the setting says.
    // A setting of 3 days gives 7, and one of 10 stays 10.
    return std::max<int64_t>(Settings().timezoneChange, kFewestDays);
}

std::string Warning() {
    return FilledText(TextId::TimeZoneWarning, DaysBetweenChanges());
}

} // namespace

std::string UtcOffsetText(int64_t seconds) {
    // The sign is kept apart from the amount, so the minutes never carry a minus of their own. For
    // -12600 seconds this gives 210 minutes and so "UTC -03:30".
    const int64_t minutes = std::abs(seconds) / 60;
    const std::string_view sign = seconds == 0 ? "" : seconds > 0 ? "+" : "-";
    return fmt::format("UTC {}{:02}:{:02}", sign, minutes / 60, minutes % 60);
}

DESCRIBE(UITimeZonePopup) {
    FIELD(mCurrentTimezone);
    FIELD(mCurrentAddTime);
    FIELD(mChangeTimezone);
    FIELD(mChangeAddTime);
    FIELD(mDescription);
    OPERATION(OnChangeTimeZone);
}

UITimeZonePopup* UITimeZonePopup::OpenIfAllowed() {
    // With 7 days required and 2 days gone by, 432000 seconds are left and the dialog opens. At
    // exactly zero the change is allowed.
    const std::chrono::seconds wait =
        std::chrono::days(DaysBetweenChanges()) - TimeManager::Instance()->GetTimeZoneChangeAfterTIme();
    if (wait.count() <= 0) return UIManager::Instance()->OpenModalWindow<UITimeZonePopup>();

    UIWindowDialogCommon::Open(
        DialogButtonOptionType::EdgeAndButtonOne,
        FilledText(TextId::TimeZoneLocked, DaysBetweenChanges(), UIUtils::GetRemainTime(wait.count(), true)));
    return nullptr;
}

void UITimeZonePopup::SetInfo(const IUIInfoData& data) {
    const PlayerTimeZone& zone = TimeManager::Instance()->Zone();
    mCurrentTimezone->SetText(zone.id);
    mCurrentAddTime->SetText(UtcOffsetText(zone.gap));

    const DeviceFacts device = Device::Get().Facts();
    // Kept as it is shown, so a device that moves to another zone while the window is open does
    // not change what is asked for.
    mChangeTimeZone = device.timeZone;
    mChangeTimezone->SetText(device.timeZone);
    mChangeAddTime->SetText(UtcOffsetText(device.utcOffsetSeconds));

    mDescription->SetText(Warning());
    UIBasePopup::SetInfo(data);
}

void UITimeZonePopup::OnChangeTimeZone() {
    if (mChangeTimeZone.find(TimeManager::Instance()->GetTimeZoneId()) != std::string::npos) {
        UIWindowToast::Open(TextId::TimeZoneUnchanged);
        return;
    }
    // The window can be gone before the answer arrives, so the callback holds a `Ref` and tests
    // it.
    Send(TimeZoneChangeMsg{mChangeTimeZone, [popup = Ref(*this)] {
                               if (popup) popup->OnChanged();
                           }});
}

void UITimeZonePopup::OnChanged() {
    if (IsClose()) return;
    // This must be set before `Close`, since the dialog is to appear when the window goes
    // inactive.
    SetInActiveCallBack([] { UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, Warning()); });
    Close();
}

} // namespace game
