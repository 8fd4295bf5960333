/*
 * Cures an ailing resident, either with the item that the ailment's row names or for an
 * advertisement. All refusals come before the first change, so a failed cure takes no item and
 * leaves the tutorial untouched.
 */
#include "game/town/commands/PimDebuffRemove.h"

#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {

bool OnPimDebuffRemove(const PimDebuffRemoveMsg& message) {
    PimWrappingData* resident = WorldManager::Instance()->GetPim(message.pimId);
    if (!resident || !resident->mainTable() || !resident->IsAiling()) return false;
    // Fetched before the cure, while the resident still has the ailment.
    const RowRef<VeriRodDebuffTable> ailment = resident->Ailment();
    if (!ailment) return false;

    CachingManager& save = *CachingManager::Instance();
    // An advertisement skips the whole block: no item is needed, taken or logged.
    if (!message.bFreeAD) {
        if (!save.IsUseItem(ailment->recoveryItem, 1)) return false;
        save.AddItem(ailment->recoveryItem, -1);
        save.AddCommonItemLogCache(LogSubType::CHARACTER_CURE, ailment->recoveryItem, -1, resident->mainTable()->index,
                                   0, message.pimId);
    }
    // Whoever has cured somebody needs no lesson in it.
    save.AddTutorialCache(std::array{Settings().debuffTutorialIdex});
    resident->UpdateDebuffRemove(TimeManager::Now());
    UIEvent::Invoke<EventGoodsChange>();
    if (message.callback) message.callback(message.pimId);
    return true;
}

} // namespace game
