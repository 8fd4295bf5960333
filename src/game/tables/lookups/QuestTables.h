#pragma once

#include "game/tables/Table.h"

#include <map>
#include <span>

namespace game {

struct QuestTable;
enum class QuestType;

class QuestTables {
public:
    /// The achievements for `Once`, the missions for `Daily`, otherwise null.
    const Table<QuestTable>* GetQuestTable(QuestType type) const;
    int GetMissionGroupCount() const { return static_cast<int>(mMissionGroupOrder.size()); }
    /// The daily draw: one mission of each group that the player doesn't hold yet.
    RowList<QuestTable> CreateDataQuestList(std::span<const int> haveGroupList = {}) const;
    /// Appends one mission of the group, if it has any.
    void CreateRandomQuest(int group, RowList<QuestTable>& quests) const;

protected:
    void WrapperQuestTable();

private:
    void SetAddMissionGroupList(const RowRef<QuestTable>& mission);

    Table<QuestTable> mAchievements;
    Table<QuestTable> mMissions;
    std::map<int, RowList<QuestTable>> mMissionsGroup;
    std::vector<int> mMissionGroupOrder; ///< As their first rows stand in the file.
};

} // namespace game
