/*
 * Runs the costume draw on screen. A tap checks the session, the pool and the price, then asks the
 * server; the answer is settled in the save before any animation starts. Reveal opens the wardrobe
 * and brings up the result, OnClosePopup sets both animators back, and an animation event ends in
 * InActivePopup, which restores the buttons. Two members link these steps: mIsRequesting holds off
 * further taps until the answer, and mWaiting carries the prize from the reveal to the closing.
 */
#include "game/shop/gacha/UIScrollItemShopCostumeGacha.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/OneOf.h"
#include "game/account/SendLoginScene.h"
#include "game/assets/SoundManager.h"
#include "game/frame/ObjectExtensions.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WhileBusy.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/gacha/UIGachaProbabilityPopup.h"
#include "game/shop/items/Offers.h"
#include "game/shop/purchase/ShopRequests.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/UIServices.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// The length of the state "Opening" in ui/shop/wardrobe.anim.
constexpr float kRevealSeconds = 2.2f;

} // namespace

/// Stands beside the result's animator, and takes the events that any popup's animation has.
class ShopPopupOpenAni : public Component {
    COMPONENT(ShopPopupOpenAni, Component);

private:
    void PlaySound(int id) { SoundManager::PlaySound(id); }
    // Does nothing here, but stays registered so that the event finds a receiver.
    void EnableAniEnd() {}
    // The tap on the popup only starts the closing; this event completes it by hiding the popup,
    // lifting the touch blocker and choosing the button for the next draw.
    void CloseAction() { mShopGacha->InActivePopup(); }

    Link<UIScrollItemShopCostumeGacha> mShopGacha;
};

DESCRIBE(ShopPopupOpenAni) {
    FIELD(mShopGacha);
    OPERATION(PlaySound);
    OPERATION(EnableAniEnd);
    OPERATION(CloseAction);
}

DESCRIBE(UIScrollItemShopCostumeGacha) {
    FIELD(mRewardButton);
    FIELD(mCostumePerchaseIcon);
    FIELD(mCostumePerchaseLable);
    FIELD(mCostumeTicketIcon);
    FIELD(mCostumeTicketLable);
    FIELD(mPoolPictures);
    FIELD(mExchange);
    FIELD(mPriceStateAni);
    FIELD(mGachaPimIcon);
    FIELD(mDontTouchObject);
    FIELD(mPopupGroup);
    FIELD(mPopupAni);
    FIELD(mPopupItemIcon);
    FIELD(mPopupPimIcon);
    FIELD(mDesc);
    FIELD(mReplaceText);
    OPERATION(OnCostumeGachaClick);
    OPERATION(OnCostumeGachaInfoClick);
    OPERATION(OnClosePopup);
}

// Puts the tab back to rest, whatever state an interrupted reveal has left the doors, the popup
// and the touch blocker in.
void UIScrollItemShopCostumeGacha::SetCustomGachaInfo() {
    mPriceStateAni->SetBool("open", false);
    mExchange->SetText(FilledText(TextId::CostumeExchange, Settings().verirodExchangeValue));
    InActivePopup();
    ShowPool();
}

void UIScrollItemShopCostumeGacha::InActivePopup() {
    mPopupGroup->SetActive(false);
    mDontTouchObject->SetActive(false);
    ShowButtonGroup();
}

// The index follows the order of mRewardButton: 0 for the price, 1 for a ticket. An item without a
// row gives -1, which matches no button. Icon and price are filled in either case.
void UIScrollItemShopCostumeGacha::ShowButtonGroup() {
    const CostumeDraw::Price price = CostumeDraw::NextPrice();
    const int button = price.itemId == Settings().goldGachaTicket ? 1 : 0;
    ShowOnly(mRewardButton, TableStore::ContainsKey<ItemTable>(price.itemId) ? button : -1);
    mCostumePerchaseIcon->SetSprite(IconOfItem(Settings().verirodGachaType));
    mCostumePerchaseLable->SetText(UIUtils::GetCountComma(Settings().verirodGachaValue));
    ShowTickets();
}

void UIScrollItemShopCostumeGacha::ShowTickets() {
    const int ticket = Settings().goldGachaTicket;
    mCostumeTicketIcon->SetSprite(IconOfItem(ticket));
    mCostumeTicketLable->SetText("1/" + UIUtils::GetCountComma(CachingManager::Instance()->GetItemCount(ticket)));
}

// Places beyond the end of the pool are cleared, and costumes beyond the last place get no
// picture: with 5 places and 3 costumes, the last two stay blank.
void UIScrollItemShopCostumeGacha::ShowPool() {
    const std::vector<WrappingProbabilityData> pool = CostumeDraw::Odds();
    for (size_t place = 0; place < mPoolPictures.size(); ++place)
        mPoolPictures[place]->SetSprite(place < pool.size() ? IconOfItem(pool[place].itemIndex) : "");
}

void UIScrollItemShopCostumeGacha::OnCostumeGachaClick() {
    if (mIsRequesting || !CheckSession(TapAgain(*this, &Self::OnCostumeGachaClick))) return;
    // Fixed here and captured below, so that what is checked now is also what Settle charges
    // later, even if the number of tickets changes while the server draws.
    const CostumeDraw::Price price = CostumeDraw::NextPrice();
    // The exchange is worth less than the diamonds, but a ticket has no other use.
    if (price.itemId != Settings().goldGachaTicket && CostumeDraw::OwnsAll()) {
        UIWindowToast::Open(TextId::HasAllCostumes);
        return;
    }
    if (!UIUtils::GoodsCheck(static_cast<GoodsType>(price.itemId), price.count, WhenLacking::ShowDialog)) return;

    // The view may be gone when the answer arrives, so `self` is tested before each use. Settling
    // doesn't depend on it: the prize is granted whether or not anyone is watching.
    const auto onDrawn = [self = Ref(*this), price](const RSCallBackData<RSShopBuyGacha>& answer) {
        if (self) self->mIsRequesting = false;
        if (!answer.success) return UIUtils::ShowFailure(answer.code);
        const std::optional<RewardItem> prize = CostumeDraw::Settle(*answer.body, price);
        if (!prize) return;
        // The wardrobe shows the costume that was drawn while the popup shows the prize; the two
        // differ for a duplicate. Out of view the reveal is skipped and the prize appears in the
        // common reward popup.
        if (self && self->IsInView()) self->StartRoutine(self->Reveal(answer.body->itemId, *prize));
        else UIUtils::ShowRewardPopup({&*prize, 1});
    };
    const auto draw = std::bind_front(RequestShopGachaWeb, Settings().costumeRandomshopGroup);
    // Set only if the request really went out. Otherwise no answer would come to clear the flag,
    // and the button would ignore every later tap.
    mIsRequesting = WhileBusy(draw, onDrawn) == Sent::Yes;
}

// The window is looked up only while this component runs; the tab has to stand somewhere below a
// UIBaseWindow.
bool UIScrollItemShopCostumeGacha::IsInView() const {
    return IsRunning() && !Object().FindAbove<UIBaseWindow>(Inactive::Skip)->IsClose();
}

Routine UIScrollItemShopCostumeGacha::Reveal(int drawnItem, RewardItem prize) {
    // Kept in a member because the routine is over long before the player closes the popup.
    // Deactivating the tab drops it.
    mWaiting.emplace(prize.itemId, prize.quantity);
    // The price has been taken by now, so the label shows what is left.
    ShowTickets();
    // Lives in the routine's own frame, so it is held across the wait below and released when the
    // routine ends or is destroyed.
    const TouchLock lock;
    mGachaPimIcon->SetSprite(CostumeDraw::PictureOf(drawnItem));
    // Filled while the popup is still hidden, so that it is complete when it appears.
    SetPopupInfo(prize);
    mDontTouchObject->SetActive(true);
    mPriceStateAni->SetBool("open", true);

    // Has to match the length of the opening animation: a shorter wait would bring up the popup
    // while the doors still move.
    co_await Seconds(kRevealSeconds, Time::Real);
    mPopupGroup->SetActive(true);
    mPopupAni->SetBool("on", true);
}

// A costume shows its resident and its plain name; any other prize shows its icon and its name
// with the quantity. The picture that isn't needed is set to an empty name, which clears what the
// previous draw left there.
void UIScrollItemShopCostumeGacha::SetPopupInfo(const RewardItem& prize) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(prize.itemId);
    const bool isCostume = UIUtils::GetItemType(prize.itemId) == ItemType::COSTUME;
    mPopupPimIcon->SetSprite(CostumeDraw::PictureOf(prize.itemId));
    mPopupItemIcon->SetSprite(isCostume ? "" : IconOfItem(prize.itemId));
    if (isCostume) mDesc->SetText(TextTables::GetText(item->name));
    else mDesc->SetText(item ? UIUtils::GetQuantityForX(item->name, prize.quantity) : "");
    mReplaceText->SetActive(prize.replaced == 1);
}

// The popup group stays active here, since its animation still has to play; InActivePopup hides it
// afterwards. The reward starts its flight from where the icon stands at this moment.
void UIScrollItemShopCostumeGacha::OnClosePopup() {
    if (mWaiting) mWaiting->FlyFrom(mPopupItemIcon->Object().WorldPosition());
    mPriceStateAni->SetBool("open", false);
    mPopupAni->SetBool("on", false);
}

// Built from the same Odds as the pictures on the tab, so both agree on what is hidden and on the
// order.
void UIScrollItemShopCostumeGacha::OnCostumeGachaInfoClick() {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIGachaProbabilityPopup>();
    if (popup) popup->SetGachaList(CostumeDraw::Odds(), UIGachaProbabilityPopup::Counts::Hidden);
}

} // namespace game
