/*
 * Draws the number of residents and two bars of supply against need. It keeps no figures of its
 * own: activation and both events lead to the same full redraw from WorldManager.
 */
#include "game/town/windows/UISatisfaction.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/help/UIWindowHelp.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/ui/widgets/UIProgressBarWithCount.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UISatisfaction) {
    FIELD(mContent);
    FIELD(mStateLabel);
    FIELD(mHouseBar);
    FIELD(mFoodBar);
    OPERATION(OnClickHelp);
}

void UISatisfaction::OnCreated() {
    // A bar has two sides, the points of a building type and the residents' need, so either kind
    // of change can move it.
    UIEvent::AddEvent<EventBuildingChange, &Self::SetUI>(*this);
    UIEvent::AddEvent<EventPimChange, &Self::SetUI>(*this);
}

void UISatisfaction::SetUI() {
    const WorldManager& town = *WorldManager::Instance();
    const size_t residents = town.GetMyPimList().size();
    // The label and the bars are filled even while this is hidden.
    mContent->SetActive(residents > 0);
    mStateLabel->SetText(std::to_string(residents));
    mHouseBar->Init(town.GetPoint(BuildingFunctionType::House), town.GetTotalVerirodNeedHousePoint());
    mFoodBar->Init(town.GetPoint(BuildingFunctionType::Farm), town.GetTotalVerirodNeedHunngerPoint());
}

void UISatisfaction::OnClickHelp() {
    UIManager::Instance()->OpenModalWindow<UIWindowHelp>();
}

} // namespace game
