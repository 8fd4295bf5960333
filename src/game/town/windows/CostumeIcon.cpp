/*
 * Works out the name of a resident's picture from the costume that it wears.
 */
#include "game/town/windows/CostumeIcon.h"

#include "game/protocol/PlayerRecords.h"
#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/PimWrappingData.h"

namespace game {

namespace {

RowRef<VeriRodCostumeTable> CostumeOf(int costumeItem) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(costumeItem);
    // An item that the tables don't have falls back to the base costume.
    return TableStore::GetNullableData<VeriRodCostumeTable>(item ? item->baseId : Settings().baseVerirodIndex);
}

} // namespace

std::string CostumeIcon(int costumeItem) {
    const RowRef<VeriRodCostumeTable> costume = CostumeOf(costumeItem);
    return costume ? costume->resourceIcon : "";
}

std::string AilingPicture(const PimWrappingData& resident, VeriRodDebuffStateType ailment) {
    // Any ailment but Sleepy takes the hungry face.
    const std::string_view mood = ailment == VeriRodDebuffStateType::Sleepy ? "sleepy" : "hungry";
    const RowRef<VeriRodCostumeTable> costume = CostumeOf(resident.data().c);
    if (!costume || costume->index == Settings().baseVerirodIndex) return resident.PictureInPyjamas(mood);
    // The name is cut at its first underscore, so a sleepy resident in pip_straw gets pip_sleepy.
    // Without an underscore the whole name is kept, as find then gives npos.
    return fmt::format("{}_{}", costume->resource.substr(0, costume->resource.find('_')), mood); // "pip" of "pip_straw"
}

} // namespace game
