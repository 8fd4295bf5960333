/*
 * Writes numbers and item quantities as the player reads them. The quantity texts go through
 * `GetCountComma`, so they share its separators, while names and item types come from the tables.
 */
#include "game/ui/util/CountTexts.h"

#include "game/frame/Format.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"

namespace game::UIUtils {
namespace {

const Language& PlayersLanguage() {
    return LanguageOf(LocailManager::Instance()->GetLanguageCode());
}

} // namespace

// Formats with commas first, then puts the language's own mark in place of each.
std::string GetCountComma(int64_t value) {
    std::string count;
    for (const char each : Text::Format("{0:n0}", value)) {
        if (each == ',') count += PlayersLanguage().thousands;
        else count += each;
    }
    return count;
}

std::string GetHundredths(int64_t value) {
    // Whole numbers throughout, so nothing is rounded: 1205 gives 12 and 5, and the padding makes
    // that 05. The front part gets no thousands mark: 123456 reads "1234.56" where the decimal
    // mark is a point.
    return fmt::format("{}{}{:02}", value / 100, PlayersLanguage().decimal, value % 100);
}

std::string GetCountPersent(int value) {
    return FilledText(TextId::Percent, value);
}

std::string GetItemNameQuantity(int index, int64_t quantity) {
    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(index);
    return item ? fmt::format("{} {}", TextTables::GetText(item->name), GetCountComma(quantity)) : "";
}

std::string GetCountForX(int64_t quantity) {
    return "x" + GetCountComma(quantity);
}

std::string GetQuantityForX(int name, int64_t quantity) {
    return fmt::format("{} {}", TextTables::GetText(name), GetCountForX(quantity));
}

ItemType GetItemType(int itemIndex) {
    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(itemIndex);
    return item ? static_cast<ItemType>(item->invenType) : ItemType::NONE;
}

} // namespace game::UIUtils
