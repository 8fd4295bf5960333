/*
 * Takes a window through its opening and closing. Activation marks it as open and starts the
 * animation, and OnCreateUIStart reports it to the manager. Close settles the state and starts the
 * closing animation; InActive then takes the window off the screen, called by the animation's
 * event, or by Close itself when nothing plays.
 */
#include "game/ui/windows/UIBaseWindow.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "game/frame/UIEvent.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIBase) {}

DESCRIBE(UIBaseWindow) {
    FIELD(mPanel).Optional();
    FIELD(mChildPanel);
    FIELD(mEnableAni).Optional();
    FIELD(mAwakeOrder);
    FIELD(mCloseDestory);
    type.Field("HasBanner", &UIBaseWindow::mHasBanner);
    type.Field("IgnoreBanner", &UIBaseWindow::mIgnoreBanner);
    OPERATION(Close);
}

void UIBaseWindow::CheckTemplate(std::vector<std::string>& complaints) const {
    // Close leaves the last step to the animation whenever there is a controller, so InActive
    // depends on this event.
    if (mEnableAni && !(mEnableAni->Controller() && mEnableAni->Controller()->Calls("CloseAction")))
        complaints.emplace_back("its animation has no event \"CloseAction\", so the window would never close.");
}

void UIBaseWindow::ReadAwakeLayer() {
    // Only the first layer read is kept, so a later change of the panel's layer does not alter it.
    if (mPanel && mAwakeLayer == SortingLayerType::None)
        mAwakeLayer = static_cast<SortingLayerType>(mPanel->GetSortingLayer());
}

void UIBaseWindow::OnActivated() {
    ++mOpening;
    mIsClose = false;
    PlayShowAni(true);
}

void UIBaseWindow::SetInfo(const IUIInfoData& data) {
    OnCreateUIStart();
    UIBase::SetInfo(data);
}

void UIBaseWindow::OnCreateUIStart() {
    // SetInfo and the first frame both come here, and the first to find the object active does the
    // work. The flag is set before the manager is called, so a nested call returns at once.
    if (mDepthSetting || !Object().IsActive()) return;
    mDepthSetting = true;
    UIManager::Instance()->OnCreateUIStart(*this);
}

void UIBaseWindow::OnTopUI() {
    if (!IgnoreBanner()) UIEvent::Invoke<UIActiveBannerEvent>({.isOn = HasBanner()});
}

void UIBaseWindow::Close() {
    // The inactive callback may open this very window again, so all that belongs to this opening is settled first.
    const Callback onClose = std::exchange(mCloseCallback, {});
    // Only the first Close of an opening finds mIsClose false. A second one during the animation
    // neither deactivates the window nor sends the event again.
    const bool wasShown = !std::exchange(mIsClose, true);
    // With no animation the inactive callback therefore runs before the close callback; with one
    // it waits for the animation's event.
    if (wasShown && !PlayShowAni(false)) InActive();
    if (onClose) onClose();
    if (wasShown) UIEvent::Invoke<UICloseEvent>({.mUIType = &Type()});
}

void UIBaseWindow::InActive() {
    UIManager* manager = UIManager::Instance();
    if (!manager) return;
    // Taken out before the manager removes the window, so it runs afterwards from this local copy,
    // and one set while it runs is kept.
    const Callback onInactive = std::exchange(mInactiveCallback, {});
    manager->InActiveWindow(*this);
    if (mCloseDestory) manager->RemoveUI(*this);
    manager->SendTopWidgetSendEvent();
    if (onInactive) onInactive();
    if (IgnoreBanner()) return;
    // Looked up after the callback, which may have opened another window. With no window on top
    // the banner is turned off.
    const UIBaseWindow* top = manager->GetTopUIForBannerCondition();
    UIEvent::Invoke<UIActiveBannerEvent>({.isOn = top && top->HasBanner()});
}

bool UIBaseWindow::PlayShowAni(bool isShow) {
    if (!mEnableAni || !mEnableAni->Controller()) return false;
    mEnableAni->SetBool("on", isShow);
    return true;
}

SceneObject* UIBaseWindow::ScaleTransform() const {
    return mEnableAni ? &mEnableAni->Object() : nullptr;
}

void UIBaseWindow::RunCallBackWithScaleSafe(const Callback& callback) const {
    if (!callback) return;
    SceneObject* scaled = ScaleTransform();
    if (!scaled) return callback();
    const Vec2 scale = scaled->Scale();
    scaled->SetScale(1);
    callback();
    scaled->SetScale(scale);
}

} // namespace game
