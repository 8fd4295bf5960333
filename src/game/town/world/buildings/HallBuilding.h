/*
 * Declares a building whose function button stays visible while its effect follows whether gold is
 * waiting.
 */
#pragma once

#include "game/protocol/RewardItem.h"
#include "game/town/world/buildings/FunctionalBuilding.h"

namespace game {

struct UIProduceComepleteData;

/// The clock tower, which collects all residents' gold at once.
class HallBuilding : public FunctionalBuilding {
    COMPONENT(HallBuilding, FunctionalBuilding);

public:
    bool IsActiveFunctionButton() const override;
    bool IsShowFunctionButton() const override { return true; }
    Done OnFunction(Callback onSuccess) override;

private:
    void OnCreated() override;
    // Not forced, so repeated events cost nothing while the answer stays the same.
    void ShowWhetherGoldWaits() { ShowActiveFx(IsActiveFunctionButton()); }
    void OnProduceComplete(const UIProduceComepleteData& ready);
    void OnResponseGoldGet(const std::vector<int64_t>& pimIds, const std::vector<RewardItem>& rewards);
};

} // namespace game
