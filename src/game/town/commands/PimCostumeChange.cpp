/*
 * Writes the costume into the resident's saved record and marks the save as changed; an unknown
 * resident is refused.
 */
#include "game/town/commands/PimCostumeChange.h"

#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/town/model/WorldManager.h"

namespace game {

bool OnPimCostumeChange(const PimCostumeChangeMsg& message) {
    const PimWrappingData* resident = WorldManager::Instance()->GetPim(message.pimId);
    if (!resident) return false;
    // `data()` gives a writable record even through this pointer to const.
    resident->data().c = message.costumeIndex;
    CachingManager::Instance()->DirtyCaching();
    return true;
}

} // namespace game
