/*
 * Shows one prize and holds its quantity back from the top bar until the popup closes. Closing
 * sends the prize flying, announces the change of goods, says the toast if there is one, and then
 * closes the window.
 */
#include "game/ui/rewards/UIEventRewardPopup.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIEventRewardPopup) {
    FIELD(mReward);
}

UIEventRewardPopup* UIEventRewardPopup::Open(int itemId, int64_t count, float closeDelay, std::string_view toast) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIEventRewardPopup>();
    if (popup) popup->SetItemInfo(itemId, count, closeDelay, toast);
    return popup;
}

void UIEventRewardPopup::SetItemInfo(int itemId, int64_t count, float closeDelay, std::string_view toast) {
    // Replacing the old entry destroys it, which releases whatever it still held back.
    mWaiting.emplace(itemId, count);
    mToastPopup = toast;
    mReward->Show(itemId, count);
    // Otherwise the last prize's timer would close the popup too early for this one.
    mClosing.Cancel();
    if (closeDelay > 0) mClosing = CallLater(*this, closeDelay, Time::Game, [this] { Close(); });
}

void UIEventRewardPopup::Close() {
    mClosing.Cancel();
    // A second call must not repeat the event and the toast.
    if (IsClose()) return;
    if (mWaiting) mWaiting->FlyFrom(mReward->Object().WorldPosition());
    UIEvent::Invoke<EventGoodsChange>();
    if (!mToastPopup.empty()) UIWindowToast::Open(std::string_view(mToastPopup));
    UIBasePopup::Close();
}

} // namespace game
