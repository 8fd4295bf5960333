/*
 * Runs the shop window, where kTabs ties everything together: a tab's position there is also its
 * index among the toggles, groups and lists. TabChange is the one place that switches tabs; it
 * sets mTab and mCurrentList, on which RefreshItems and LetItemsAppear then work. The lists fetch
 * their rows through OnScrollUpdateItem, and events for badges, goods and a new day redraw the
 * parts concerned. Buying itself is left to the base class, which calls back into the overrides
 * here.
 */
#include "game/shop/UIWindowShop.h"

#include "engine/core/Describe.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Toggle.h"
#include "game/account/login/AccountTerms.h"
#include "game/ads/AdTypes.h"
#include "game/frame/Motion.h"
#include "game/net/WebManager.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/ShopBadges.h"
#include "game/shop/gacha/UIScrollItemShopCostumeGacha.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// From left to right.
constexpr std::array kTabs{ShopTabTalbeType::Package, ShopTabTalbeType::Diamond, ShopTabTalbeType::Heart,
                           ShopTabTalbeType::Gold, ShopTabTalbeType::Costume};

void OpenPage(TextId address) {
    UIServices::Current().OpenWebPage(TextTables::GetText(address));
}

} // namespace

DESCRIBE(UIWindowShop) {
    FIELD(mToggles);
    FIELD(mSellItemGroups);
    FIELD(mListViews);
    FIELD(mCostumeGacha);
    FIELD(mDragScrollView);
    FIELD(mGoldBadge);
    FIELD(mPackageBadge);
    FIELD(mMailButton);
    FIELD(objKR);
    FIELD(objJP);
    OPERATION(OnToggleChange);
    OPERATION(OnMailClick);
    OPERATION(OnClickKR);
    OPERATION(OnClickJP);
    OPERATION(OnClickJP2);
}

void UIWindowShop::OnCreated() {
    UIWindowShopBase::OnCreated();
    UIEvent::AddEvent<EventMailBadge, &Self::ShowBadges>(*this);
    UIEvent::AddEvent<FreeItemGoldBadge, &Self::ShowBadges>(*this);
    UIEvent::AddEvent<FreeItemPackageBadge, &Self::ShowBadges>(*this);
    // A purchase that was left over from earlier may use up a limit at any time.
    UIEvent::AddEvent<EventGoodsChange, &Self::RefreshItems>(*this);
    UIEvent::AddEvent<EventLobbyAllBadge, &Self::RefreshItems>(*this); // A new day has begun.
    for (size_t position = 0; position < mListViews.size(); ++position) {
        // The tab is captured by value, so a list asks for rows of its own tab whatever mTab says
        // by then. This needs at least as many entries in kTabs as there are lists.
        mListViews[position]->OnUpdateItem = [this, tab = kTabs[position]](int index, SceneObject& item) {
            OnScrollUpdateItem(tab, index, item);
        };
    }
}

void UIWindowShop::SetInfo(const IUIInfoData& data) {
    const auto* wish = data.As<Data>();
    // The first visit starts at Diamond. Later ones keep mTab, unless the caller wishes for a tab
    // found in kTabs; `None` isn't there, so it falls back as well.
    const ShopTabTalbeType last = mTab == ShopTabTalbeType::None ? ShopTabTalbeType::Diamond : mTab;
    TabChange(wish && std::ranges::count(kTabs, wish->mTab) > 0 ? wish->mTab : last);

    const std::string country = AccountTerms::GetCountryCode();
    objKR->SetActive(country == "kr");
    objJP->SetActive(country == "jp");
    ShowBadges();
    UIWindowShopBase::SetInfo(data);
}

void UIWindowShop::OnToggleChange(int position) {
    if (position >= 0 && position < std::ssize(kTabs)) TabChange(kTabs[position]);
}

void UIWindowShop::TabChange(ShopTabTalbeType tab) {
    // For a tab that isn't listed, find gives the end, so the position equals the size and nothing
    // changes. Heart gives 2.
    const auto position = static_cast<int>(std::ranges::find(kTabs, tab) - kTabs.begin());
    if (position == std::ssize(kTabs)) return;

    mTab = tab;
    // The toggle is set silently, or it would report back through OnToggleChange and enter this
    // method again.
    mToggles[position]->SetOn(true, Notify::No);
    ShowOnly(mSellItemGroups, position);
    // Costume is at position 4, past the four lists, so mCurrentList becomes null and the two
    // steps on items below do nothing for it.
    mCurrentList = position < std::ssize(mListViews) ? mListViews[position].Get() : nullptr;
    mDragScrollView->SetScrollView(mCurrentList ? mCurrentList->GetScrollView() : nullptr);
    // The items are filled first, since LetItemsAppear takes their count and objects from the
    // list.
    RefreshItems();
    LetItemsAppear();

    if (tab == ShopTabTalbeType::Costume) mCostumeGacha->SetCustomGachaInfo();
    if (tab == ShopTabTalbeType::Diamond || tab == ShopTabTalbeType::Package) AskStoreForPrices();
}

void UIWindowShop::AskStoreForPrices() {
    if (InAppPurchaseManager::IsInitializeComplete() || !WebManager::IsConnectServer()) return;
    // Success or not, the rows are drawn again. The window may be gone when the answer comes,
    // hence the check of self.
    InAppPurchaseManager::Instance()->Initialize([self = Ref(*this)](bool /*success*/) {
        if (self) self->RefreshItems();
    });
}

void UIWindowShop::RefreshItems() {
    if (!mCurrentList || !IsRunning()) return;
    const int count = GameTableManager::Instance()->GetShopTableCount(mTab);
    // A new number of offers, say 5 after 6, needs the list set up again; with the same number it
    // is enough to refresh the rows in place.
    if (count != mCurrentList->GetItemCount()) mCurrentList->Init(count);
    else mCurrentList->Refresh(KeepInBounds::Yes);
}

void UIWindowShop::LetItemsAppear() const {
    const int count = mCurrentList ? mCurrentList->GetItemCount() : 0;
    for (int index = 0; index < count; ++index) {
        // An index may have no object at the moment, and an object may have no "card" child; both
        // are skipped.
        const SceneObject* item = mCurrentList->GetItemObject(index);
        if (SceneObject* card = item ? item->FindChild("card", Depth::Children) : nullptr)
            motion::Appear(*card, index, count).In(Time::Real);
    }
}

void UIWindowShop::OnScrollUpdateItem(ShopTabTalbeType tab, int index, SceneObject& item) {
    const RowRef<ShopTable> offer = GameTableManager::Instance()->GetTabShopTable(tab, index);
    if (offer) ShowOffer(item.Get<UIShopItemBase>(), offer);
}

void UIWindowShop::Refresh() {
    // The table comes first, because RefreshItems takes its count and rows from GameTableManager.
    GameTableManager::Instance()->ShopTableWrapping();
    ShopAllBadgeRefrsh();
    RefreshItems();
}

void UIWindowShop::ShowBadges() {
    mGoldBadge->SetActive(ShopFreeGoldBadge::IsShown());
    mPackageBadge->SetActive(ShopFreePackageBadge::IsShown());
    mMailButton->SetAlarm(MailBadge::IsShown());
}

void UIWindowShop::OnBuytemByAd(const RowRef<ShopTable>& offer) {
    // Room for hearts is tested before the advertisement, since the settlement doesn't test it
    // again for a watched offer. Goods other than gold and hearts start nothing here.
    if (Sells(*offer, GoodsType::Gold)) BuyAfterAd(AdApiType::SHOP_GOLD, offer);
    else if (Sells(*offer, GoodsType::Heart) && UIUtils::IsRecivedHeart(offer->itemCount))
        BuyAfterAd(AdApiType::SHOP_HEART, offer);
}

void UIWindowShop::ShopBuySuccessCallBack() {
    UIWindowToast::Open(TextId::PurchaseDone);
    ShopAllBadgeRefrsh();
    RefreshItems();
}

void UIWindowShop::OnMailClick() {
    UIServices::Current().OpenShortcut(Shortcuts::MAIL);
}

void UIWindowShop::OnClickKR() {
    OpenPage(TextId::TermsAddress);
}

void UIWindowShop::OnClickJP() {
    OpenPage(TextId::PaymentLawAddress);
}

void UIWindowShop::OnClickJP2() {
    OpenPage(TextId::CommerceLawAddress);
}

} // namespace game
