/*
 * Runs the bar of purses that lies over other windows, and lets rewards fly into it.
 * CreateTopWidgetUI hands in the slots a window asks for; SetInfo stores them and
 * TopWidgetItemActive shows them, together with guests, the slots that stay only for a reward. A
 * flying reward picks its purse, invites that purse's row, sends icons towards it and has the
 * purse wait for them. A timer later sends the guests home. Badges and counts are reread from the
 * save's state when their events arrive.
 */
#include "game/lobby/UIWindowTopWidget.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Grid.h"
#include "engine/ui/HitBox.h"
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
    // The table is looked up by the name of the top window's object, so renaming that object cuts
    // its link to the row. With no window on top the answer is false, and taps on the bar do
    // nothing.
    const UIBaseWindow* top = UIManager::Instance()->GetTopUI();
    return top && GameTableManager::Instance()->GetWidgetSwitchTable(top->Object().Name());
}

constexpr float kFadeSeconds = 0.25f;

/// What a window doesn't want goes away at once.
void ShowSoftly(SceneObject& part, bool isShown) {
    // Whether the part is newly shown must be asked before SetActive changes the answer. A new
    // part is first set to alpha 0 in no time and then fades to 1 in 0.25 seconds; one that
    // already shows doesn't blink.
    const bool comes = isShown && !part.IsActiveSelf();
    part.SetActive(isShown);
    if (comes) BeginTweener<AlphaTweener>(part, 0, 0);
    if (isShown) BeginTweener<AlphaTweener>(part, kFadeSeconds, 1);
}

} // namespace

void UIUtils::CreateTopWidgetUI(std::span<const int> switchData, bool isLobby) {
    const UIWindowTopWidgetData slots{{switchData.begin(), switchData.end()}, isLobby};
    UIManager& windows = *UIManager::Instance();
    // An open bar only gets new slots. Otherwise one is opened for the lobby or if at least one
    // flag is 1: flags 0, 0, 0 outside the lobby open nothing, while 0, 1, 0 do.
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
    OnRefreshEvent();
    // Data of another type leaves mSlots as they were, so a plain refresh keeps the current
    // selection.
    if (const auto* slots = data.As<UIWindowTopWidgetData>()) mSlots = *slots;
    TopWidgetItemActive();
    UpdateBadges();
    UpdateProfileImage();
    LobbyInterface::SetInfo(data);
}

void UIWindowTopWidget::TopWidgetItemActive() {
    for (size_t slot = 0; slot < mObjects.size(); ++slot) {
        // A slot can show for two reasons, but only being asked for makes it take taps.
        const bool isAsked = IsAsked(slot);
        ShowSoftly(*mObjects[slot], isAsked || mGuests.contains(slot));
        // A tap on a guest is meant for what lies below.
        if (auto* box = mObjects[slot]->Find<HitBox>()) box->SetEnabled(isAsked);
    }
    for (const Link<SceneObject>& part : mObjectsInLobby) ShowSoftly(*part, mSlots.mIsLobby);
    // The grid is laid out last, once it is settled which slots are active.
    mTable->Reposition();
}

bool UIWindowTopWidget::IsAsked(size_t slot) const {
    const std::vector<int>& flags = mSlots.mTopWidgetType;
    // With flags 1, 0, 1 the slots 0 and 2 are asked for; slot 3 lies beyond the end and is not.
    // Values other than 1 count as hidden.
    return slot < flags.size() && flags[slot] == 1;
}

/// The purse stays for as long as it takes to receive a reward and to count it, whichever window opens or closes
/// meanwhile. Its whole row does, since a purse that came later would push it aside.
void UIWindowTopWidget::Invite(const SceneObject& purse) {
    constexpr float kStaySeconds = 2;
    for (size_t slot = 0; slot < mObjects.size(); ++slot) {
        // Slots with the same parent form a row. The set keeps a slot once, however many rewards
        // invite it.
        if (mObjects[slot]->Parent() == purse.Parent()) mGuests.insert(slot);
    }
    TopWidgetItemActive();
    // A further reward starts the stay afresh: one that comes after 1.5 seconds keeps the guests
    // until 3.5. Without the cancelling, the earlier timer would send them home at 2.
    mGuestsStay.Cancel();
    mGuestsStay = CallLater(*this, kStaySeconds, Time::Real, [this] { SendGuestsHome(); });
}

void UIWindowTopWidget::SendGuestsHome() {
    // The set is emptied before the loop, so a later TopWidgetItemActive no longer counts these
    // slots as guests.
    for (const size_t slot : std::exchange(mGuests, {})) {
        SceneObject& guest = *mObjects[slot];
        // A window may have asked for the slot in the meantime; then it stays. The others fade
        // first and are switched off only when the fade has finished.
        if (!IsAsked(slot))
            BeginTweener<AlphaTweener>(guest, kFadeSeconds, 0).onFinished.Add(*this, [&guest] {
                guest.SetActive(false);
            });
    }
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
    // While the bar isn't running nothing is counted; OnActivated catches up by showing the
    // numbers at once.
    if (!IsRunning()) return;
    mHearts->Refresh();
    for (const Link<Purse>& purse : mPurses) purse->Count();
}

void UIWindowTopWidget::OnRewardFlies(const RewardFlight& flight) {
    const auto receive = [&](auto& purse) {
        // The invitation comes first, since it activates the slot; a purse that was hidden until
        // now could otherwise not pass the check below.
        Invite(purse.Object());
        if (!purse.IsRunning()) return; // The whole bar is away.
        Fly(flight, purse.Icon());
        purse.WaitForReward(motion::kFly.seconds);
    };
    if (HeartPurse::Takes(flight.itemId)) return receive(*mHearts);
    Purse* receiver = nullptr; // Of the two for diamonds, the one that shows.
    for (const Link<Purse>& purse : mPurses) {
        const bool takes = static_cast<int>(purse->Goods()) == flight.itemId;
        // The first match is kept as a fallback, and a later match replaces it only if it is
        // running. If the first is hidden and the second shows, the second receives; if neither
        // shows, the first does and is then invited.
        if (takes && (!receiver || purse->IsRunning())) receiver = purse.Get();
    }
    if (receiver) receive(*receiver);
}

void UIWindowTopWidget::Fly(const RewardFlight& flight, Picture& purseIcon) const {
    constexpr int kMostFlyers = 6;
    constexpr float kSecondsApart = 0.06f;
    constexpr float kScatter = 56;
    constexpr float kScatterTurn = 137; // Degrees from one to the next, so that no two lie close.
    // A quantity of 3 sends three icons and 500 sends six, the last of them 0.3 seconds after the
    // first. Zero or less sends none.
    for (int number = 0; number < std::min<int64_t>(flight.quantity, kMostFlyers); ++number) {
        const auto place = static_cast<float>(number);
        SceneObject& flyer = Clone(*mFlyerModel, mFlyerModel->Parent());
        flyer.Get<Picture>().SetSprite(TableStore::GetData<ItemTable>(flight.itemId)->icon);
        flyer.SetWorldPosition(flight.worldPosition);
        // The scatter is added to the local position that follows from the world position, so the
        // order of these two calls matters. The icons start on a circle of radius 56: number 1 at
        // 137 degrees, number 2 at 274, number 3 at 411, which is 51.
        flyer.SetPosition(flyer.Position() + UnitVector(place * kScatterTurn) * kScatter);
        flyer.SetActive(true);

        const float delay = place * kSecondsApart;
        motion::FlyTo(flyer, purseIcon.Object()).After(delay).In(Time::Real);
        // The delay plus the flight time is the moment of landing, so each icon sounds and
        // vanishes as it reaches the purse.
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
