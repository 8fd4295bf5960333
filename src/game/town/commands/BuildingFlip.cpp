/*
 * Switches a building to its other side and marks the save as changed; an id without a building is
 * refused and changes nothing.
 */
#include "game/town/commands/BuildingFlip.h"

#include "game/save/CachingManager.h"
#include "game/town/model/WorldManager.h"

namespace game {

bool OnBuildingFlip(const BuildingFlipMsg& message) {
    BuildingWrappingData* building = WorldManager::Instance()->GetBuilding(message.buildingId);
    if (!building) return false;
    building->SetFlip(!building->IsFlip());
    CachingManager::Instance()->DirtyCaching();
    return true;
}

} // namespace game
