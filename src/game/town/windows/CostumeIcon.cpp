#include "game/town/windows/CostumeIcon.h"

#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"

namespace game {

std::string CostumeIcon(int costumeItem) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(costumeItem);
    const int costume = item ? item->baseId : Settings().baseVerirodIndex;
    const auto row = TableStore::GetNullableData<VeriRodCostumeTable>(costume);
    return row ? row->resourceIcon : "";
}

} // namespace game
