/*
 * Begins a timed shop offer once and decides whether to show it. The cache holds its start, 0
 * until it begins, and a flag that stops the popup; the time left is worked out from the start on
 * each call.
 */
#include "game/save/BeginnerPackage.h"

#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ShopRows.h"

namespace game {
namespace {

BeginnerPackageTabData& Offer() {
    return CachingManager::Instance()->GameCache().eventCache.beginnerPackage;
}

} // namespace

void SettingBeginnerPackage() {
    const RowRef<ContentsConfiguration>& settings = GameTableManager::Instance()->ContentsConf();
    if (!settings || CachingManager::Instance()->GetBestClearStageNormal() < settings->beginnerPackageStart) return;
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // A start that is set is never replaced, so the offer can't begin twice.
    if (Offer().start != 0 || now == 0) return;
    Offer().start = now;
    CachingManager::Instance()->DirtyCaching();
}

void SettingBeginnerPackagePopupData() {
    if (std::exchange(Offer().isLobbyShow, 1) != 1) CachingManager::Instance()->DirtyCaching();
}

bool IsBeginnerPackageShowWidget() {
    // An unknown time reads as 0, which is below the start, so the offer stays hidden although its
    // remaining time of 0 would pass the next test.
    const bool hasBegun = Offer().start != 0 && TimeManager::ServerTimeWithoutLogin() >= Offer().start;
    return hasBegun && GetBeginnerRemainTime() >= 0 && CanBuyLimitItem(Settings().beginnerPackageIndex);
}

bool IsBeginnerPackageShowPopup() {
    return IsBeginnerPackageShowWidget() && Offer().isLobbyShow == 0;
}

int64_t GetBeginnerRemainTime() {
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // A start of 1000 and a length of 600 leave 100 seconds at 1500.
    return now == 0 ? 0 : Offer().start + Settings().beginnerPackageTime - now;
}

bool CanBuyLimitItem(int index) {
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(index);
    if (!offer) return false;
    if (offer->limitType == LimitDayType::None) return true;
    return CachingManager::Instance()->GetLimitUseCount(index) < offer->limitCount;
}

} // namespace game
