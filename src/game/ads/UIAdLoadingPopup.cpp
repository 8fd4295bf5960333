/*
 * Counts down to a closing time fixed once in SetInfo, so the seconds shown follow the clock and
 * not the number of frames.
 */
#include "game/ads/UIAdLoadingPopup.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(UIAdLoadingPopup) {
    FIELD(mRemainTime);
}

void UIAdLoadingPopup::SetInfo(const IUIInfoData& data) {
    constexpr int kSeconds = 20;
    mCloseTime = Clock::Get().Uptime() + kSeconds;
    mRemainTime->SetText(std::to_string(kSeconds));
    UIBaseWindow::SetInfo(data);
}

void UIAdLoadingPopup::Update() {
    if (IsClose()) return;
    const double left = mCloseTime - Clock::Get().Uptime();
    // Rounded up, so 19.2 seconds left show as 20 and the last part of a second as 1.
    if (left < 0) Close();
    else mRemainTime->SetText(std::to_string(static_cast<int>(std::ceil(left))));
}

} // namespace game
