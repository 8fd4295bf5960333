#include "game/tables/lookups/SkillTables.h"
#include "game/tables/rows/StageRows.h"
#include "inspect/ContentCheck.h"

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
    {"EventNightShiftQuestTable", "target", "require"},
    {"EventNightShiftQuestTable", "target", "rewardId"},
    {"EventNightShiftQuestTable", "target", "rewardCount"},
    {"EventRunTable", "rewardId", "rewardCount"},
    {"PackageTable", "content", "count"},
    {"SpecialStageTable", "starRewardId", "starRewarCnt"},
    {"SystemConfiguration", "complimentComboCounts", "complimentComboScores"},
    {"TutorialStoryTable", "stringArray", "emotion"},
};

void CheckPair(const Pair& pair, std::span<const Row> record) {
    std::map<std::string_view, size_t> lengths;
    const Row* blamed = nullptr;
    for (const Row& row : record) {
        for (const Cell& cell : row.Cells()) {
            lengths[cell.field->name] = cell.values.size();
            if (cell.field->name == pair.second || (cell.field->name == pair.first && !blamed)) blamed = &row;
        }
    }
    if (lengths[pair.first] == lengths[pair.second]) return;
    blamed->Complain(pair.second, fmt::format("{} needs one entry for each in {}: {}, not {}.", pair.second, pair.first,
                                              lengths[pair.first], lengths[pair.second]));
}

void CheckPairs(const Sheet& sheet) {
    for (const Pair& pair : kPairs) {
        if (sheet.Type().name != pair.rowType) continue;
        const std::vector<Row> rows = RowsOf(sheet);
        if (sheet.file->record) CheckPair(pair, rows);
        else std::ranges::for_each(rows, [&](const Row& row) { CheckPair(pair, {&row, 1}); });
    }
}

void CheckSkillTargets(const Row& row) {
    const auto& skill = row.As<SkillTable>();
    if (skill.action == SkillActionType::Destroy && skill.targetMainType == SkillTargetType::InputLoc)
        row.Complain("targetMainType", "a bare position gives a Destroy skill nothing to hit; say InputId.");
    for (const std::string& target : skill.targetValue) {
        if (ParseSkillTarget(skill.targetSubType, target)) continue;
        const bool isMain = skill.targetSubType == SkillTargetSubType::BlockMainType;
        const bool isSub = skill.targetSubType == SkillTargetSubType::BlockSubType;
        const char* wanted = isMain ? "block type" : isSub ? "block sub type" : "number";
        row.Complain("targetValue", fmt::format("\"{}\" is no {}, which targetSubType {} asks for.", target, wanted,
                                                EnumName(skill.targetSubType)));
    }
}

template <class Stage> void CheckStage(const Row& row) {
    const StageTableBase& stage = row.As<Stage>();
    if (stage.limitValue < 1) row.Complain("limitValue", "a stage needs at least one move or second.");
    if (!std::ranges::is_sorted(stage.starScore)) row.Complain("starScore", "these must rise from star to star.");
}

void CheckStagesOpen(const Sheets& sheets) {
    int last = 0;
    for (const Row& setting : sheets.RowsOfType("SystemConfiguration")) {
        for (const Cell& cell : setting.Cells()) {
            if (cell.field->name == "mainStageRange" && !cell.values.empty())
                last = ParseNumber<int>(cell.values.back()).value_or(0);
        }
    }
    for (const Row& opening : sheets.RowsOfType("StageScheduleTable"))
        last = std::max(last, opening.As<StageScheduleTable>().openStage);
    for (const Row& stage : sheets.RowsOfType("NormalStageTable")) {
        if (stage.Id() > last)
            stage.Complain("index",
                           fmt::format("this stage never opens: mainStageRange in config_BE.csv ends with {}.", last));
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
    std::ranges::for_each(sheets.RowsOfType("NormalStageTable"), CheckStage<NormalStageTable>);
    std::ranges::for_each(sheets.RowsOfType("SpecialStageTable"), CheckStage<SpecialStageTable>);
    CheckStagesOpen(sheets);
    for (const Row& setting : sheets.RowsOfType("AccountConfiguration")) CheckStartingItems(sheets, setting);
    CheckWindowNames(sheets.RowsOfType("GoodsShowWidgetTable"));
}

} // namespace inspect
