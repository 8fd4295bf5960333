/*
 * Splits the quest rows into achievements and missions, and draws random missions from their
 * groups. One wrapping fills both tables, the groups and the order of the groups together, so it
 * has to run after the rows are loaded. The daily draw walks the recorded order, because the map
 * would give the groups by number instead of as the file has them.
 */
#include "game/tables/lookups/QuestTables.h"

#include "game/frame/Collections.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/QuestRows.h"

namespace game {

void QuestTables::WrapperQuestTable() {
    mAchievements.Clear();
    mMissions.Clear();
    mMissionsGroup.clear();
    mMissionGroupOrder.clear();
    for (const AnyTable::Entry& entry : TableStore::Rows<QuestTable>().Entries()) {
        const auto quest = RowRef<QuestTable>::Sharing(entry.row.Get());
        if (quest->type == QuestType::Once) {
            mAchievements.Store(entry);
        } else {
            mMissions.Store(entry);
            SetAddMissionGroupList(quest);
        }
    }
}

void QuestTables::SetAddMissionGroupList(const RowRef<QuestTable>& mission) {
    RowList<QuestTable>& group = mMissionsGroup[mission->group];
    // The lookup above creates a missing group, so an empty one is new and its number is recorded
    // just once.
    if (group.empty()) mMissionGroupOrder.push_back(mission->group);
    group.push_back(mission);
}

const Table<QuestTable>* QuestTables::GetQuestTable(QuestType type) const {
    if (type == QuestType::Once) return &mAchievements;
    return type == QuestType::Daily ? &mMissions : nullptr;
}

RowList<QuestTable> QuestTables::CreateDataQuestList(std::span<const int> haveGroupList) const {
    RowList<QuestTable> quests;
    for (const int group : mMissionGroupOrder) {
        if (!Contains(haveGroupList, group)) CreateRandomQuest(group, quests);
    }
    return quests;
}

void QuestTables::CreateRandomQuest(int group, RowList<QuestTable>& quests) const {
    // A group without missions has no entry, so the draw isn't given an empty list.
    if (const RowList<QuestTable>* missions = FindIn(mMissionsGroup, group)) quests.push_back(GetRandomItem(*missions));
}

} // namespace game
