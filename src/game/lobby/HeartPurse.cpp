/*
 * Reads the hearts from the save into a `State` and writes that to the icon, the number and the
 * status text. `Refresh` runs at each `Update` but touches the widgets only if the new `State`
 * differs from `mShown`. Rewards that still wait are taken off, so that the purse doesn't show
 * them too early. `WaitForReward` holds `Refresh` back until its deadline.
 */
#include "game/lobby/HeartPurse.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Motion.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/OfferChecks.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/widgets/UICustomBadgeButton.h"

namespace game {

DESCRIBE(HeartPurse) {
    FIELD(mIcon);
    FIELD(mCount);
    FIELD(mStatus);
}

bool HeartPurse::Takes(int itemId) {
    return itemId == static_cast<int>(GoodsType::Heart) || itemId == Settings().heartUnlimit;
}

HeartPurse::State HeartPurse::ReadSave() {
    CachingManager& save = *CachingManager::Instance();
    save.UpdateHeartTime();
    const int endless = Settings().heartUnlimit;
    const int64_t waitingSeconds = WaitingReward::CountOf(endless) * TableStore::GetData<ItemTable>(endless)->limitTime;
    // With 5400 seconds left and two waiting items of 1800 each, 1800 are shown. At 0 or less the
    // purse goes on to the counted hearts, even if endless time is still waiting.
    const int64_t endlessSeconds = save.GetHeartPeriodTime() - TimeManager::Now() - waitingSeconds;
    if (endlessSeconds > 0) return {.areEndless = true, .seconds = endlessSeconds};
    const int64_t seconds = save.GetHeartUpdateRemainTime();
    // With full hearts there is no time to the next one, so the badge stays off.
    const bool isOneFree = seconds > 0 && UIUtils::FreeItemCheck(ShopTabTalbeType::Heart);
    const auto waiting = static_cast<int>(WaitingReward::CountOf(static_cast<int>(GoodsType::Heart)));
    // Waiting hearts may outnumber those in the save's total, and the number shown must not fall
    // below 0.
    return {.count = std::max(0, save.GetTotalHeartCount() - waiting),
            .seconds = seconds,
            .isOneFree = isOneFree,
            .areMoreComing = waiting > 0};
}

void HeartPurse::OnActivated() {
    // With nothing shown before, `Refresh` writes all the texts again, and the icon doesn't swell.
    mShown.reset(); // The language may have changed meanwhile.
    // Drops a wait from before, which would hold back the `Refresh` below.
    mRewardArrives = {};
    Refresh();
}

void HeartPurse::Refresh() {
    if (!GameTableManager::Instance()->ContentsConf() || !Clock::Get().Reached(mRewardArrives)) return;
    const State state = ReadSave();
    if (state == mShown) return;
    // Only a gain swells the icon: 3 to 4 does, 4 to 3 doesn't.
    if (mShown && state.count > mShown->count) motion::Swell(mIcon->Object()).In(Time::Real);
    mShown = state;
    Show(state);
}

void HeartPurse::Show(const State& state) {
    Object().Get<UICustomBadgeButton>().SetAlarm(state.isOneFree);
    mIcon->SetSprite(state.areEndless ? "icon_heart_endless" : "icon_heart");
    mCount->Object().SetActive(!state.areEndless);
    mCount->SetText(std::to_string(state.count));
    // "Full" needs both no time to wait and no hearts on their way. While some are coming the text
    // stays empty, since the number is still without them.
    if (state.areEndless) mStatus->SetText(UIUtils::GetTimeStringAuto(state.seconds));
    else if (state.seconds == 0) mStatus->SetText(state.areMoreComing ? "" : TextTables::GetText(TextId::Full));
    else mStatus->SetText(UIUtils::GetTimeString(state.seconds, TimeStringType::LongTimePattern2));
}

} // namespace game
