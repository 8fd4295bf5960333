/*
 * Shows a single offer with a countdown. `SetInfo` prepares the data first, then draws the offer
 * through `Refresh` and the time through `Update`. Later `Refresh` also runs after a purchase and
 * whenever goods change.
 */
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/Settings.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIWindowShopBeginnerPackage) {
    FIELD(mRemainTime);
    FIELD(mItemHelper);
}

void UIWindowShopBeginnerPackage::OnCreated() {
    UIWindowShopBase::OnCreated();
    // One that was paid for earlier may be booked at any time.
    UIEvent::AddEvent<EventGoodsChange, &Self::Refresh>(*this);
}

void UIWindowShopBeginnerPackage::SetInfo(const IUIInfoData& data) {
    SettingBeginnerPackagePopupData();
    UIWindowShopBase::SetInfo(data);
    Refresh();
    // Forgetting the last value makes the `Update` below write the label even if the seconds are
    // the same as before.
    mShownSeconds.reset();
    Update();
}

void UIWindowShopBeginnerPackage::Refresh() {
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(Settings().beginnerPackageIndex);
    if (offer) ShowOffer(*mItemHelper, offer);
}

void UIWindowShopBeginnerPackage::Update() {
    const int64_t seconds = GetBeginnerRemainTime();
    // The exchange stores the new value and yields the old: 90 after 90 leaves the label alone, 89
    // after 90 rewrites it.
    if (std::exchange(mShownSeconds, seconds) != seconds) mRemainTime->SetText(UIUtils::GetRemainTime(seconds, true));
}

void UIWindowShopBeginnerPackage::Close() {
    UIEvent::Invoke<EventBeginnerPackage>();
    UIWindowShopBase::Close();
}

} // namespace game
