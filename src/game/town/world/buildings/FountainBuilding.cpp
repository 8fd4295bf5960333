#include "game/town/world/buildings/FountainBuilding.h"

#include "engine/core/Describe.h"
#include "game/frame/TimeManager.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/BuildingGachaGet.h"
#include "game/ui/rewards/Rewards.h"

namespace game {

DESCRIBE(FountainBuilding) {}

void FountainBuilding::Update() {
    if (Data()) ShowActiveFx(IsActiveFunctionButton());
}

FunctionalBuilding::Done FountainBuilding::OnFunction(Callback onSuccess) {
    if (!Does(BuildingFunctionType::Fountain)) return {};
    if (TimeManager::Instance()->GetRealServerTimeLong() == 0) {
        UINetworkErrorPopup::Open(TextId::NoConnectionTitle, TextId::ConnectionLost, TextId::Ok);
        return {};
    }
    if (!IsActiveFunctionButton()) return {};
    Data()->SetProduceState(ProduceStateType::RS_PRODUCE_CHECK);
    // The gift is granted and shown even if the lobby has been left meanwhile.
    const auto takeGift = [id = Data()->id(), onSuccess = std::move(onSuccess)] {
        const auto show = [onSuccess](const std::vector<RewardItem>& rewards) {
            if (rewards.empty()) return;
            if (onSuccess) onSuccess();
            UIUtils::ShowRewardPopup(rewards);
        };
        Send(BuildingGachaGetMsg{.buildingId = id, .callback = show});
    };
    // LATER town: RequestProduceCheck of the well, whose answer runs this.
    (void)takeGift;
    return {.worked = true};
}

} // namespace game
