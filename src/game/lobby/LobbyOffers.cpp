/*
 * Shows or hides the lobby's two offers, the beginner package and the removal of ads, and opens
 * their windows on a click. `Refresh` works out both from the save each time and keeps nothing but
 * the time of its last run. Three events call it at once, and `Update` calls it when the device
 * time has moved on.
 */
#include "game/lobby/LobbyOffers.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/packages/UIWindowShopAdRemove.h"
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

bool IsAdRemovalOffered() {
    CachingManager& save = *CachingManager::Instance();
    // Ads must have begun for this player, by the best stage cleared, and no period without them
    // may be running.
    const bool seesAds = save.GetBestClearStageNormal() >= Settings().startAdLimit && !save.IsUseAdRemovePeriod();
    return seesAds && CanBuyLimitItem(Settings().adremovePackageIndex);
}

} // namespace

DESCRIBE(LobbyOffers) {
    FIELD(mBeginnerPackageGroup);
    FIELD(mBeginnerPackageReamin);
    FIELD(mAdRemoveButton);
    OPERATION(OnBegginerPackageClick);
    OPERATION(OnClickAdRemoveButton);
}

void LobbyOffers::OnCreated() {
    UIEvent::AddEvent<EventLobbyRefresh, &Self::Refresh>(*this);
    UIEvent::AddEvent<EventBeginnerPackage, &Self::Refresh>(*this);
    UIEvent::AddEvent<EventShopBuyRemoveItem, &Self::Refresh>(*this);
}

void LobbyOffers::Update() {
    // Spares the work in frames that fall on the same device time, yet keeps the remaining time
    // running and hides an offer that has ended.
    if (TimeManager::DeviceTime() != mRefreshedAt) Refresh();
}

void LobbyOffers::Refresh() {
    // Noted for calls from events too, so that `Update` doesn't repeat the work for the same time.
    mRefreshedAt = TimeManager::DeviceTime();
    mAdRemoveButton->SetActive(IsAdRemovalOffered());
    const bool hasBasket = IsBeginnerPackageShowWidget();
    mBeginnerPackageGroup->SetActive(hasBasket);
    // The remaining time is asked for only while the package is on show.
    if (hasBasket) mBeginnerPackageReamin->SetText(UIUtils::GetRemainTime(GetBeginnerRemainTime(), true));
}

void LobbyOffers::OnBegginerPackageClick() {
    UIManager::Instance()->OpenModalWindow<UIWindowShopBeginnerPackage>();
}

void LobbyOffers::OnClickAdRemoveButton() {
    UIManager::Instance()->OpenModalWindow<UIWindowShopAdRemove>();
}

} // namespace game
