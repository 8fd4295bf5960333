/*
 * Collects the fountain's gift in two requests. OnFunction first asks the server whether the
 * production is done, and a successful answer sends the message that fetches the rewards. Only
 * rewards that really arrive run the caller's callback and open the popup.
 */
#include "game/town/world/buildings/FountainBuilding.h"

#include "engine/core/Describe.h"
#include "game/account/SendLoginScene.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WhileBusy.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/BuildingGachaGet.h"
#include "game/town/model/ProduceRequests.h"
#include "game/ui/rewards/Rewards.h"

namespace game {

DESCRIBE(FountainBuilding) {}

// Polls the record every time, which is cheap because ShowActiveFx returns early when nothing has
// changed.
void FountainBuilding::Update() {
    if (Data()) ShowActiveFx(IsActiveFunctionButton());
}

FunctionalBuilding::Done FountainBuilding::OnFunction(Callback onSuccess) {
    if (!Does(BuildingFunctionType::Fountain)) return {};
    // Has its own copy of the callback, since the original is moved away further down, and does
    // nothing once the building is gone.
    const auto again = [self = Ref(this), onSuccess] {
        if (self) self->OnFunction(onSuccess);
    };
    if (!CheckSession(again) || !IsActiveFunctionButton()) return {};
    const auto takeGift = [id = Data()->id(), onSuccess = std::move(onSuccess)](const auto& answer) {
        if (answer.code == ResponseError::NO_ANSWER) UIUtils::ShowFailure(answer.code);
        if (!answer.success) return;
        const auto show = [onSuccess](const std::vector<RewardItem>& rewards) {
            if (rewards.empty()) return;
            if (onSuccess) onSuccess();
            UIUtils::ShowRewardPopup(rewards);
        };
        Send(BuildingGachaGetMsg{.buildingId = id, .callback = show});
    };
    // The server gives each gift once, so nobody should leave before it is here.
    Data()->SetProduceState(ProduceStateType::RS_PRODUCE_CHECK);
    // The state set above is no longer COMPLETE, so another press is turned away by the check for
    // an active button.
    WhileBusy(std::bind_front(RequestProduceCheck, Data()->id()), takeGift);
    return {.worked = true};
}

} // namespace game
