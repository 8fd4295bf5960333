/*
 * Checks rules within and between table rows that no single cell shows: lists that must be equally
 * long, skill targets that must parse, windows and helpers that need a row elsewhere, names that
 * may appear only once, and starting items that must be named by their baseId. The pair check runs
 * over the sheets and picks its rules by row type, while the others fetch the rows of one type.
 * Complaints go to the row at fault, or to the table's file where the row itself is missing.
 */
#include "game/tables/lookups/SkillTables.h"
#include "game/tables/lookups/WindowTables.h"
#include "game/ui/windows/UIResource.h"
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

#include <algorithm>
#include <map>

namespace inspect {
namespace {

/// Two lists of a row, or two settings of a file, whose entries belong together one by one.
struct Pair {
    std::string_view rowType, first, second;
};

constexpr Pair kPairs[] = {
    {"AccountConfiguration", "itemIdInit", "itemCountInit"},
    {"AccountConfiguration", "buildingInit", "buildingPos"},
    {"BuildingTable", "buildCostType", "buildCostValue"},
    {"BuildingTable", "sellCostType", "sellValue"},
    {"ContentsConfiguration", "eMarbleRequire", "eMarbleProvision"},
    {"ContentsConfiguration", "eRouletteRequire", "eRouletteProvision"},
    {"EventNightShiftQuestTable", "target", "require"},
    {"EventNightShiftQuestTable", "target", "rewardId"},
    {"EventNightShiftQuestTable", "target", "rewardCount"},
    {"EventRunTable", "rewardId", "rewardCount"},
    {"PackageTable", "content", "count"},
    {"SystemConfiguration", "complimentComboCounts", "complimentComboScores"},
    {"TutorialStoryTable", "stringArray", "emotion"},
};

// Counts the entries of both fields over the whole record, which is either one row or all the rows
// of a file. A field that doesn't appear counts as 0 entries.
void CheckPair(const Pair& pair, std::span<const Row> record) {
    std::map<std::string_view, size_t> lengths;
    const Row* blamed = nullptr;
    for (const Row& row : record) {
        for (const Cell& cell : row.Cells()) {
            lengths[cell.field->name] = cell.values.size();
            // The row with the second field is preferred for the blame, whichever comes first; the
            // one with the first field serves only while nothing better is found.
            if (cell.field->name == pair.second || (cell.field->name == pair.first && !blamed)) blamed = &row;
        }
    }
    // This also returns when neither field appears, since both lengths are then 0. Past it one
    // length is above 0, so a cell was seen and `blamed` is set.
    if (lengths[pair.first] == lengths[pair.second]) return;
    blamed->Complain(pair.second, fmt::format("{} needs one entry for each in {}: {}, not {}.", pair.second, pair.first,
                                              lengths[pair.first], lengths[pair.second]));
}

void CheckPairs(const Sheet& sheet) {
    for (const Pair& pair : kPairs) {
        if (sheet.Type().name != pair.rowType) continue;
        const std::vector<Row> rows = RowsOf(sheet);
        // In a record file the two settings can stand in different rows, so its rows are compared
        // as one. Elsewhere each row has both lists and is checked alone, as a span of one.
        if (sheet.file->record) CheckPair(pair, rows);
        else std::ranges::for_each(rows, [&](const Row& row) { CheckPair(pair, {&row, 1}); });
    }
}

void CheckSkillTargets(const Row& row) {
    const auto& skill = row.As<SkillTable>();
    if (skill.action == SkillActionType::Destroy && skill.targetMainType == SkillTargetType::InputLoc)
        row.Complain("targetMainType", "a bare position gives a Destroy skill nothing to hit; say InputId.");
    for (const std::string& target : skill.targetValue) {
        // What counts as valid depends on targetSubType: the same text can be a good block type
        // and a bad number.
        if (ParseSkillTarget(skill.targetSubType, target)) continue;
        const bool isMain = skill.targetSubType == SkillTargetSubType::BlockMainType;
        const bool isSub = skill.targetSubType == SkillTargetSubType::BlockSubType;
        const char* wanted = isMain ? "block type" : isSub ? "block sub type" : "number";
        row.Complain("targetValue", fmt::format("\"{}\" is no {}, which targetSubType {} asks for.", target, wanted,
                                                EnumName(skill.targetSubType)));
    }
}

void CheckWindowsAreThere(const Sheets& sheets) {
    for (const UIResource::Entry& window : UIResource::Entries()) {
        // Ids from kFirstPackageWindow on are looked up in the one table, and lower ids in the
        // other, so a row in the wrong table counts as missing.
        const char* rowType =
            window.id >= WindowTables::kFirstPackageWindow ? "UIPrefabTable" : "ResourceUIPrefabTable";
        if (!sheets.Find(rowType, window.id))
            Report({FileOfType(rowType), 0,
                    fmt::format("row {} is missing: {} couldn't open.", window.id, window.className)});
    }
}

/// A helper without a skill is used up for nothing.
void CheckHelpers(const Sheets& sheets, const Row& setting) {
    for (const Cell& cell : setting.Cells()) {
        if (cell.field->name != "stagereadyitem" && cell.field->name != "ingamestageitem") continue;
        for (const std::string& id : cell.values) {
            // Text that is no number is looked up as 0, so it is reported like an unknown helper
            // unless a row 0 exists.
            if (!sheets.Find("SkillTable", ParseNumber<int>(id).value_or(0)))
                setting.Complain("value", fmt::format("helper {} has no row in {}.", id, FileOfType("SkillTable")));
        }
    }
}

void CheckWindowNames(const std::vector<Row>& switches) {
    std::map<std::string, int> lines;
    for (const Row& row : switches) {
        const std::string name = row.ValueOf("prefabName");
        const auto [first, isNew] = lines.emplace(name, row.entry->line);
        if (isNew || name.empty()) continue;
        row.Complain("prefabName", fmt::format("line {} has \"{}\" too, and wins.", first->second, name));
    }
}

/// A new player's save is made before the item table is loaded, so it can't look a `baseId` up.
void CheckStartingItems(const Sheets& sheets, const Row& setting) {
    for (const Cell& cell : setting.Cells()) {
        if (cell.field->name != "itemIdInit") continue;
        for (const std::string& id : cell.values) {
            const std::optional<Row> item = sheets.Find("ItemTable", ParseNumber<int>(id).value_or(0));
            // An id without an item row is passed over here, as there is no baseId to compare it
            // with. The comparison is between texts, so the id must be spelt just as the baseId
            // is.
            if (!item || item->ValueOf("baseId") == id) continue;
            setting.Complain("itemIdInit",
                             fmt::format("item {} is kept as {}: name that.", id, item->ValueOf("baseId")));
        }
    }
}

} // namespace

void CheckRows(const Sheets& sheets) {
    std::ranges::for_each(sheets.All(), CheckPairs);
    std::ranges::for_each(sheets.RowsOfType("SkillTable"), CheckSkillTargets);
    for (const Row& setting : sheets.RowsOfType("AccountConfiguration")) CheckStartingItems(sheets, setting);
    for (const Row& setting : sheets.RowsOfType("ContentsConfiguration")) CheckHelpers(sheets, setting);
    CheckWindowsAreThere(sheets);
    CheckWindowNames(sheets.RowsOfType("GoodsShowWidgetTable"));
}

} // namespace inspect
