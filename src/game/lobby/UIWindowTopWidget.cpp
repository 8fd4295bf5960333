#include "game/lobby/UIWindowTopWidget.h"

#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Tweeners.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/lobby/HeartPurse.h"
#include "game/lobby/Purse.h"
#include "game/lobby/TopBar.h"
#include "game/lobby/UIWindowMenu.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/shop/CreateShopUI.h"
#include "game/shop/ShopBadges.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kCoinSound = 20006;

/// The bar stays in front of a dialog that has no row of its own, but must not lead away from that.
bool TopWindowAskedForBar() {
    const UIBaseWindow* top = UIManager::Instance()->GetTopUI();
    return top && GameTableManager::Instance()->GetWidgetSwitchTable(top->Object().Name());
}

/// What goes away does so at once.
void ShowSoftly(SceneObject& part, bool isShown) {
    constexpr float kSeconds = 0.25f;
    const bool comes = isShown && !part.IsActiveSelf();
    part.SetActive(isShown);
    if (!comes) return;
    BeginTweener<AlphaTweener>(part, 0, 0);
    BeginTweener<AlphaTweener>(part, kSeconds, 1);
}

} // namespace

void UIUtils::CreateTopWidgetUI(std::span<const int> switchData, bool isLobby) {
    const UIWindowTopWidgetData slots{{switchData.begin(), switchData.end()}, isLobby};
    UIManager& windows = *UIManager::Instance();
    if (auto* bar = windows.FindUIWindow<UIWindowTopWidget>(Inactive::Skip)) bar->SetInfo(slots);
    else if (isLobby || std::ranges::count(switchData, 1) > 0) windows.OpenModalWindow<UIWindowTopWidget>(slots);
}

DESCRIBE(UIWindowTopWidget) {
    FIELD(mHearts);
    FIELD(mPurses);
    FIELD(mObjects);
    FIELD(mObjectsInLobby);
    FIELD(mTable);
    FIELD(mGoldButton);
    FIELD(mAvatarButton);
    FIELD(mMenuButton);
    FIELD(mProfileImage);
    FIELD(mFlyerModel);
    OPERATION(OnLifeClick);
    OPERATION(OnGoldClick);
    OPERATION(OnDiaClick);
    OPERATION(OnMyInfoClick);
    OPERATION(OnMenuClick);
}

void UIWindowTopWidget::OnCreated() {
    LobbyInterface::OnCreated();
    UIEvent::AddEvent<EventGoodsChange, &Self::OnRefreshEvent>(*this);
    UIEvent::AddEvent<EventRewardFlies, &Self::OnRewardFlies>(*this);
    UIEvent::AddEvent<FreeItemGoldBadge, &Self::UpdateBadges>(*this);
    UIEvent::AddEvent<EventConnectedPlatform, &Self::UpdateBadges>(*this);
    UIEvent::AddEvent<EventAttendBadge, &Self::UpdateBadges>(*this);
    UIEvent::AddEvent<EventLobbyAllBadge, &Self::UpdateBadges>(*this);
    UIEvent::AddEvent<EventLocalMode, &Self::UpdateBadges>(*this);
}

void UIWindowTopWidget::OnActivated() {
    LobbyInterface::OnActivated();
    RefreshGoods();
}

void UIWindowTopWidget::SetInfo(const IUIInfoData& data) {
    OnRefreshEvent(); // First, so that a purse that appears now has its number already.
    if (const auto* slots = data.As<UIWindowTopWidgetData>()) TopWidgetItemActive(*slots);
    UpdateBadges();
    UpdateProfileImage();
    LobbyInterface::SetInfo(data);
}

void UIWindowTopWidget::TopWidgetItemActive(const UIWindowTopWidgetData& slots) {
    const std::vector<int>& flags = slots.mTopWidgetType;
    for (size_t slot = 0; slot < mObjects.size(); ++slot)
        ShowSoftly(*mObjects[slot], slot < flags.size() && flags[slot] == 1);
    for (const Link<SceneObject>& part : mObjectsInLobby) ShowSoftly(*part, slots.mIsLobby);
    mTable->Reposition();
}

void UIWindowTopWidget::UpdateProfileImage() {
    UIWindowMyProfile::ShowChosenAvatar(*mProfileImage);
}

void UIWindowTopWidget::UpdateBadges() {
    mGoldButton->SetAlarm(ShopFreeGoldBadge::IsShown());
    mAvatarButton->SetAlarm(UIUtils::IsNoticeLobbyOpen() && CachingManager::Instance()->IsNickNameChangeFree());
    mMenuButton->SetAlarm(UIWindowMenu::HasNews());
}

void UIWindowTopWidget::RefreshGoods() {
    mHearts->Refresh();
    for (const Link<Purse>& purse : mPurses) purse->ShowAtOnce();
}

void UIWindowTopWidget::OnRefreshEvent() {
    if (!IsRunning()) return;
    mHearts->Refresh();
    for (const Link<Purse>& purse : mPurses) purse->Count();
}

void UIWindowTopWidget::OnRewardFlies(const RewardFlight& flight) {
    if (flight.itemId == static_cast<int>(GoodsType::Heart) && mHearts->IsRunning()) Fly(flight, mHearts->Icon());
    for (const Link<Purse>& purse : mPurses) {
        if (flight.itemId != static_cast<int>(purse->Goods()) || !purse->IsRunning()) continue;
        Fly(flight, purse->Icon());
        purse->WaitForReward(motion::kFly.seconds);
    }
}

void UIWindowTopWidget::Fly(const RewardFlight& flight, Picture& purseIcon) {
    constexpr int kMostFlyers = 6;
    constexpr float kSecondsApart = 0.06f;
    constexpr float kScatter = 56;
    constexpr float kScatterTurn = 137; // Degrees from one to the next, so that no two lie close.
    for (int number = 0; number < std::min(flight.quantity, kMostFlyers); ++number) {
        const auto place = static_cast<float>(number);
        SceneObject& flyer = Clone(*mFlyerModel, mFlyerModel->Parent());
        flyer.Get<Picture>().SetSprite(purseIcon.GetSprite());
        flyer.SetWorldPosition(flight.worldPosition);
        flyer.SetPosition(flyer.Position() + UnitVector(place * kScatterTurn) * kScatter);
        flyer.SetActive(true);

        const float delay = place * kSecondsApart;
        motion::FlyTo(flyer, purseIcon.Object()).After(delay).In(Time::Real);
        CallLater(flyer, delay + motion::kFly.seconds, Time::Real, [&flyer] {
            SoundManager::PlaySound(kCoinSound);
            flyer.Destroy();
        });
    }
}

void UIWindowTopWidget::OnLifeClick() {
    if (TopWindowAskedForBar()) UIUtils::CreateShopHeartUI();
}

void UIWindowTopWidget::OnGoldClick() {
    if (TopWindowAskedForBar()) UIUtils::CreateShopUI(ShopTabTalbeType::Gold);
}

void UIWindowTopWidget::OnDiaClick() {
    if (TopWindowAskedForBar()) UIUtils::CreateShopUI(ShopTabTalbeType::Diamond);
}

void UIWindowTopWidget::OnMyInfoClick() {
    if (!TopWindowAskedForBar()) return;
    if (!UIUtils::IsNoticeLobbyOpen()) UIWindowToast::Open(TextId::NotOpenYet);
    else UIManager::Instance()->OpenModalWindow<UIWindowMyProfile>();
}

void UIWindowTopWidget::OnMenuClick() {
    if (TopWindowAskedForBar()) UIManager::Instance()->OpenModalWindow<UIWindowMenu>();
}

} // namespace game
