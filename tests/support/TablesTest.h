#pragma once

#include "game/tables/GameTableManager.h"
#include "support/EngineTest.h"

namespace game {

/// For tests that bring their own tables and see none of the game's.
class TablesTest : public EngineTest {
protected:
    TablesTest() : EngineTest(EngineOptions{}) {}

    static GameTableManager& Tables() { return *GameTableManager::Instance(); }

    void AddTable(std::string_view file, std::string_view text) { AddContent(fmt::format("tables/{}", file), text); }
    void AddBuiltInTable(std::string_view file, std::string_view text) {
        AddContent(fmt::format("builtin/tables/{}", file), text);
    }

    /// Both loading sequences, at once.
    static void Load() {
        Tables().LoadResourcesTables().Finish();
        Tables().LoadBundleTables().Finish();
    }
};

/// The `index` of each row.
template <class Rows> std::vector<int> IndexesOf(const Rows& rows) {
    std::vector<int> indexes;
    for (const auto& row : rows) indexes.push_back(row->index);
    return indexes;
}

/// Its `index`, or -1 for none.
template <class T> int IndexOf(const RowRef<T>& row) {
    return row ? row->index : -1;
}

} // namespace game
