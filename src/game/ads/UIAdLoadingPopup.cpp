#include "game/ads/UIAdLoadingPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/frame/TimeManager.h"

namespace game {

DESCRIBE(UIAdLoadingPopup) {
    FIELD(mRemainTime);
}

void UIAdLoadingPopup::SetInfo(const IUIInfoData& data) {
    constexpr int kSeconds = 20;
    mCloseTime = TimeManager::DeviceTime() + kSeconds;
    mRemainTime->SetText(std::to_string(kSeconds));
    UIBaseWindow::SetInfo(data);
}

void UIAdLoadingPopup::Update() {
    if (IsClose()) return;
    const int64_t left = mCloseTime - TimeManager::DeviceTime();
    if (left < 0) Close();
    else mRemainTime->SetText(std::to_string(left));
}

} // namespace game
