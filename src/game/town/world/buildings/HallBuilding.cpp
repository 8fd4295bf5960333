/*
 * Collects the gold of all residents who have some waiting, in one message. Readiness comes from
 * WorldManager's list rather than the building's own record, so two events refresh the effect in
 * place of an Update. The answer comes back through OnResponseGoldGet, which runs the stored
 * callback, plays the effect and shows the amount.
 */
#include "game/town/world/buildings/HallBuilding.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/PimGoldGet.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(HallBuilding) {}

void HallBuilding::OnCreated() {
    FunctionalBuilding::OnCreated();
    UIEvent::AddEvent<EventProduceComplete, &HallBuilding::OnProduceComplete>(*this);
    UIEvent::AddEvent<EventGoodsChange, &HallBuilding::ShowWhetherGoldWaits>(*this);
}

void HallBuilding::OnProduceComplete(const UIProduceComepleteData& ready) {
    // Buildings that finish don't change whose gold is waiting.
    if (!ready.isBuilding) ShowWhetherGoldWaits();
}

bool HallBuilding::IsActiveFunctionButton() const {
    return Data() && !WorldManager::Instance()->GetGoldGetPims().empty();
}

FunctionalBuilding::Done HallBuilding::OnFunction(Callback onSuccess) {
    if (!Does(BuildingFunctionType::Hall)) return {};
    PimGoldGetAllMsg collect;
    for (const PimWrappingData* pim : WorldManager::Instance()->GetGoldGetPims()) collect.pimIds.push_back(pim->id());
    // The button is shown even when there is nothing to collect, so this case is ordinary and gets
    // a message.
    if (collect.pimIds.empty()) {
        UIWindowToast::Open(TextId::NoGoldToCollect);
        return {};
    }
    mOnFunctionSuccess = std::move(onSuccess);
    // The answer may come after the building is gone, hence the check before the call.
    collect.callback = [tower = Ref<HallBuilding>(this)](const auto& pimIds, const auto& rewards) {
        if (tower) tower->OnResponseGoldGet(pimIds, rewards);
    };
    Send(collect);
    return {.worked = true, .closesWindow = true};
}

void HallBuilding::OnResponseGoldGet(const std::vector<int64_t>& pimIds, const std::vector<RewardItem>& rewards) {
    // Also guards front() below, which needs at least one reward.
    if (rewards.empty()) return;
    if (mOnFunctionSuccess) mOnFunctionSuccess();
    if (World* world = WorldController::GetCurrentWorld()) world->PlayGoldGetEffect(pimIds);
    UIWindowToast::Open(FilledText(TextId::GoldCollected, UIUtils::GetCountComma(rewards.front().quantity)));
}

} // namespace game
