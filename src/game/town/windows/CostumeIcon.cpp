#include "game/town/windows/CostumeIcon.h"

#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"

namespace game {

namespace {

RowRef<VeriRodCostumeTable> CostumeOf(int costumeItem) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(costumeItem);
    return TableStore::GetNullableData<VeriRodCostumeTable>(item ? item->baseId : Settings().baseVerirodIndex);
}

} // namespace

std::string CostumeIcon(int costumeItem) {
    const RowRef<VeriRodCostumeTable> costume = CostumeOf(costumeItem);
    return costume ? costume->resourceIcon : "";
}

std::string AilingPicture(int costumeItem, VeriRodDebuffStateType ailment) {
    const RowRef<VeriRodCostumeTable> costume = CostumeOf(costumeItem);
    if (!costume) return "";
    const std::string resident = costume->resource.substr(0, costume->resource.find('_')); // "pip" of "pip_straw"
    return resident + (ailment == VeriRodDebuffStateType::Sleepy ? "_sleepy" : "_hungry");
}

} // namespace game
