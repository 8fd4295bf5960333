#include "game/ui/util/CountTexts.h"

#include "game/frame/Format.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"

namespace game::UIUtils {

std::string GetCountComma(int64_t value) {
    return Text::Format("{0:n0}", value);
}

std::string GetCountPersent(int value) {
    return FilledText(TextId::Percent, value);
}

std::string GetItemNameQuantity(int index, int64_t quantity) {
    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(index);
    return item ? Text::Format("{0} {1:n0}", TextTables::GetText(item->name), quantity) : "";
}

std::string GetQuantityForX(int name, int quantity) {
    return Text::Format("{0} x{1}", TextTables::GetText(name), quantity);
}

ItemType GetItemType(int itemIndex) {
    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(itemIndex);
    return item ? static_cast<ItemType>(item->invenType) : ItemType::NONE;
}

} // namespace game::UIUtils
