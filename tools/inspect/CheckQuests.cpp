/*
 * Checks that quests can be done and shown, and that the quilt's quests and rewards fit together.
 * Daily quests are checked for their special kinds, then the rows of both quest tables for a
 * subType and target that can count, and at last each quilt day for its numbering and the lines
 * that its rewards stand for. The three passes share no state, so their order decides only the
 * order of the complaints.
 */
#include "game/save/quests/BingoCard.h"
#include "game/save/quests/QuestBlocks.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/QuestRows.h"
#include "inspect/ContentCheck.h"

#include <map>
#include <set>

namespace inspect {
namespace {

using namespace game;

void CheckMissions(const Sheets& sheets) {
    std::map<QuestSubType, std::set<int>> groups;
    for (const Row& row : sheets.RowsOfType("QuestTable")) {
        const auto& quest = row.As<QuestTable>();
        if (quest.type != QuestType::Daily) continue;
        // Groups gather while the rows go by, so the first group of a subType passes. Once a
        // second turns up, that row and each later one of the subType is blamed.
        groups[quest.subType].insert(quest.group);
        const bool isForAll = quest.subType == QuestSubType::DailyComplete;
        if (quest.subType == QuestSubType::Attend && quest.require > 1)
            row.Complain("require", "a day has only one visit, so this could never be done.");
        if (isForAll && quest.sortTop != 1)
            row.Complain("sortTop", "the reward for finishing quests is shown only at the top, with 1 here.");
        if ((isForAll || quest.subType == QuestSubType::Advertisement) && groups[quest.subType].size() > 1)
            row.Complain("group", "a day has room for only one quest of this kind.");
    }
}

// A quest counts blocks by their family, so the target has to be the family of some block with
// this subType. A target that is a block's own index but not a family gets a hint: if block 12
// counts as 10, and no block of the subType has the family 12, the complaint says to write 10.
void CheckTargetBlock(const Sheets& sheets, const Row& row) {
    const auto& quest = row.As<QuestBaseTable>();
    std::string hint;
    for (const Row& each : sheets.RowsOfType("BlockData")) {
        const auto& block = each.As<BlockData>();
        if (QuestSubTypeOf(block.type) != quest.subType) continue;
        if (QuestFamilyOf(block) == quest.target) return;
        if (block.index == quest.target) hint = fmt::format(" It counts as {}: write that.", QuestFamilyOf(block));
    }
    row.Complain("target", fmt::format("block {} never counts for this subType.{}", quest.target, hint));
}

/// Or the quest could never be done.
void CheckTarget(const Sheets& sheets, const Row& row) {
    const auto& quest = row.As<QuestBaseTable>();
    // A target of 0 names nothing in particular, so there is nothing to look up.
    if (quest.target == 0) return;
    switch (quest.subType) {
    case QuestSubType::Destroy:
    case QuestSubType::DestroyBomb:
    case QuestSubType::DestroyObstacle: return CheckTargetBlock(sheets, row);
    case QuestSubType::GetItem:
    case QuestSubType::UseItem:
        if (!sheets.Find("ItemTable", quest.target))
            row.Complain("target", fmt::format("tables/item.csv has no row whose index is {}.", quest.target));
        return;
    default: return;
    }
}

/// Or its text would leave a gap where the target's name belongs.
void CheckTargetHasAName(const Sheets& sheets, const Row& row) {
    const auto& quest = row.As<QuestBaseTable>();
    const bool isItem = quest.targetType == 3;
    // Only targetType 2 and 3 are looked up here, as a block and an item; other values pass.
    if ((isItem || quest.targetType == 2) && !sheets.Find(isItem ? "ItemTable" : "BlockData", quest.target))
        row.Complain("targetType", fmt::format("there is no {} {}.", isItem ? "item" : "block", quest.target));
}

void CheckCountedQuests(const Sheets& sheets) {
    for (const std::string_view type : {"QuestTable", "QuestBaseTable"}) {
        for (const Row& row : sheets.RowsOfType(type)) {
            const auto& quest = row.As<QuestBaseTable>();
            if (quest.subType == QuestSubType::None) row.Complain("subType", "nothing would count for it.");
            CheckTarget(sheets, row);
            CheckTargetHasAName(sheets, row);
        }
    }
}

/// The quests of a quilt's lines, as places: its rows, its columns, and all of it.
const std::vector<std::vector<int>> kLines = {
    {1, 2, 3}, {4, 5, 6}, {7, 8, 9}, {1, 4, 7}, {2, 5, 8}, {3, 6, 9}, {1, 2, 3, 4, 5, 6, 7, 8, 9}};

void CheckQuilts(const Sheets& sheets) {
    std::map<int, int> quests;
    for (const Row& row : sheets.RowsOfType("QuestBaseTable")) {
        const auto& quest = row.As<QuestBaseTable>();
        // The place counts from 0 within the day, in the order of the rows. The third row of day 2
        // has place 2, and the index that belongs there is 2003.
        const int place = quests[quest.group]++;
        // The bound is tested first, so a tenth quest is blamed whatever its index.
        if (place >= BingoCard::kQuests || quest.index != BingoCard::QuestIndex(quest.group, place))
            row.Complain("index", "a day's nine quests are its number x 1000 + 1 to 9, in this order.");
    }

    std::map<int, std::map<std::string, Row>> rewards;
    for (const Row& row : sheets.RowsOfType("EventBingoRewardTable")) {
        const auto& reward = row.As<EventBingoRewardTable>();
        // emplace keeps the earlier reward, so the duplicate is blamed and left out of the
        // comparison below.
        if (!rewards[reward.group].emplace(reward.rewardBox, row).second)
            row.Complain("rewardBox", "another reward of the day has the same place.");
    }
    for (const auto& [day, boxes] : rewards) {
        size_t line = 0;
        for (const auto& [box, row] : boxes) {
            std::vector<int> expected = line < kLines.size() ? kLines[line++] : std::vector<int>();
            for (int& quest : expected) quest += day * 1000;
            if (row.As<EventBingoRewardTable>().questList != expected)
                row.Complain("questList", "by `rewardBox`, a day's rewards are for its three rows, its three columns "
                                          "and all nine quests.");
        }
    }
}

} // namespace

void CheckQuests(const Sheets& sheets) {
    CheckMissions(sheets);
    CheckCountedQuests(sheets);
    CheckQuilts(sheets);
}

} // namespace inspect
