/*
 * Runs the window of the balloon dock. Refrsh picks a dock, marks the day's slots and calls
 * SetButton, which shows one of three button groups; Update repeats SetButton each second, and the
 * whole Refrsh when the day's count has changed. A click starts a chain of callbacks: the
 * advertisement, BuildingGachaGetMsg, the gift popup and at last SendOut, which puts the dock into
 * production. The chain carries the building's id, so the dock is looked up anew at its end.
 */
#include "game/town/windows/UIWindowVessels.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AdManager.h"
#include "game/frame/Ratio.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/BuildingGachaGet.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIRewardVessels.h"
#include "game/town/windows/UIVesselsSlot.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/town/world/buildings/BuildingBase.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// The stored count holds until shipExpire is over. From then on it is read as 0, though the save
// itself isn't changed here.
int VoyagesToday() {
    const AttendanceCache& attend = CachingManager::Instance()->GameCache().userCache.attend;
    return TimeManager::Instance()->IsDateOver(attend.shipExpire) ? 0 : attend.shipCnt;
}

/// The player watches the balloons set sail, if the town can show it.
void SendOut(int64_t buildingId) {
    // Finds the dock again when it runs, since that may be after the zoom, when the building may
    // no longer be there.
    const auto setSail = [buildingId] {
        BuildingWrappingData* dock = WorldManager::Instance()->GetBuilding(buildingId);
        if (dock) dock->SetProduceState(ProduceStateType::PRODUCE);
    };
    const BuildingWrappingData* dock = WorldManager::Instance()->GetBuilding(buildingId);
    const WorldController* controller = WorldController::Instance();
    World* world = controller && controller->IsInputEnabled() ? WorldController::GetCurrentWorld() : nullptr;
    if (dock && world) world->OnBuildingZoomInOut(world->GetBuilding(dock->fieldId()), setSail);
    else setSail();
}

void ShowGift(int64_t buildingId, const std::vector<RewardItem>& gifts) {
    UIEvent::Invoke<EventGoodsChange>();
    UIRewardVessels* popup =
        gifts.empty() ? nullptr : UIManager::Instance()->OpenModalWindow<UIRewardVessels>(gifts.front());
    // The dock sets sail once the gift popup has gone. Without gifts or without a popup nothing
    // would call back, so SendOut runs right away.
    if (popup) popup->SetInActiveCallBack([buildingId] { SendOut(buildingId); });
    else SendOut(buildingId);
}

} // namespace

DESCRIBE(UIWindowVessels) {
    FIELD(mButtonGroup);
    FIELD(mSlots);
    FIELD(mCoolTimeSlider);
    FIELD(mCoolTimeLabel);
    OPERATION(OnGachaClick);
}

void UIWindowVessels::OnCreated() {
    UIWindowCache::OnCreated();
    UIEvent::AddEvent<EventVesselsRefrsh, &Self::Refrsh>(*this);
}

void UIWindowVessels::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    Refrsh();
}

void UIWindowVessels::Refrsh() {
    const std::vector<BuildingWrappingData*> docks =
        WorldManager::Instance()->GetBuildingList(BuildingFunctionType::Vessels);
    // Of several docks, the one whose balloons are back first.
    const auto soonest = std::ranges::min_element(docks, {}, [](const auto* dock) { return dock->data().e; });
    // Null if the town has no dock: SetButton then shows the last group, and OnGachaClick does
    // nothing.
    mBuilding = soonest == docks.end() ? nullptr : *soonest;
    const std::vector<uint16_t>& groups = Settings().vesselsReward;
    // The count of voyages made is also the index of the next one. After 2 voyages, slots 0 and 1
    // are Taken, slot 2 is Ready and slot 3 is NotYet.
    const int next = mShownNext = VoyagesToday();
    for (int voyage = 0; voyage < std::ssize(mSlots); ++voyage) {
        const bool isShown = voyage < std::ssize(groups);
        mSlots[voyage]->Object().SetActive(isShown);
        if (!isShown) continue;
        const ClaimState late = voyage == next ? ClaimState::Ready : ClaimState::NotYet;
        mSlots[voyage]->SetInfo(groups[voyage], voyage < next ? ClaimState::Taken : late);
    }
    SetButton();
}

void UIWindowVessels::SetButton() {
    const int64_t now = TimeManager::Now();
    const int64_t back = mBuilding ? mBuilding->data().e : 0;
    const bool hasMore = VoyagesToday() < std::ssize(Settings().vesselsReward);
    mShownSecond = now;
    // Without a dock, back is 0 and the clock is past it, so this return also ensures that
    // mBuilding isn't null below.
    if (now >= back) return ShowOnly(mButtonGroup, mBuilding && hasMore ? 0 : 2);

    const std::span<const int> stats = mBuilding->BaseStats();
    // The first base stat serves as the length of the voyage in seconds. With 3600 and 900 seconds
    // to go, the bar gets Ratio(2700, 3600).
    const int64_t whole = stats.empty() ? 0 : stats[0];
    ShowOnly(mButtonGroup, 1);
    mCoolTimeSlider->SetValue(Ratio(whole - (back - now), whole));
    mCoolTimeLabel->SetText(UIUtils::GetTimeString(back - now, TimeStringType::LongTimePattern2));
}

void UIWindowVessels::Update() {
    UIWindowCache::Update();
    if (mShownSecond == TimeManager::Now()) return;
    if (mShownNext != VoyagesToday()) Refrsh(); // Midnight has passed.
    else SetButton();
}

void UIWindowVessels::OnGachaClick() {
    if (!mBuilding) return;
    // Whoever has watched it gets the gift, even if this window has gone.
    AdManager::Instance()->ShowRewardedAd(
        AdApiType::BUILDING_VESSELS, [window = Ref(*this), buildingId = mBuilding->id()] {
            // The gifts may arrive when the window has gone, so it is tested again here, while
            // ShowGift needs no more than the id.
            Send(BuildingGachaGetMsg{buildingId, [window, buildingId](const std::vector<RewardItem>& gifts) {
                                         if (window) window->Close();
                                         ShowGift(buildingId, gifts);
                                     }});
        });
}

} // namespace game
