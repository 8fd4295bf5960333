/*
 * Reads groups of tables into the store and runs the inherited wrapping calls over them.
 * LoadResourcesTables takes the built-in groups, and LoadBundleTables clears and rereads those of
 * the packages, as a coroutine that hands control back between steps. Within a step the group is
 * read before its wrapping calls, which work on its rows. The text reloads go past the coroutines
 * and are done when they return.
 */
#include "game/tables/GameTableManager.h"

#include "game/tables/TableFiles.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/TextRows.h"

namespace game {

// Bases are built in the order of the class's base list, not of this one. ConfigurationTables
// stands ahead of these three there, so it is complete when Configuration() is called.
GameTableManager::GameTableManager()
    : BlockTables(Configuration()), ItemTables(Configuration()), StageTables(Configuration()) {}

GameTableManager::~GameTableManager() = default;

Routine GameTableManager::LoadResourcesTables() {
    LoadConfigurationTableFromResource();
    LoadBuiltInTextTable();
    AddTables(TableGroup::BuiltIn);
    co_await NextFrame();
}

Routine GameTableManager::LoadBundleTables() {
    // Has to come before the first read: rows that are already there would otherwise stay in place
    // of the new ones.
    ClearPatchData();
    co_await AddTablesSync(TableGroup::Sounds);
    co_await AddTablesSync(TableGroup::Avatars);
    co_await LoadStageTable();
    co_await LoadBuildingTable();
    co_await LoadPuzzleTable();
    co_await LoadUIPrefabTable();
    co_await LoadLocailTable();
    co_await LoadContentEventTable();

    // All share one signature, so that a single loop can run them; a step that has to wait is a
    // Routine and belongs among the awaits above. The packages' configuration is read only here,
    // after those awaited steps have run.
    static constexpr std::array kShortSteps = {
        &GameTableManager::LoadConfigurationTableFromBundle,
        &GameTableManager::LoadSkillTable,
        &GameTableManager::LoadQuestTable,
        &GameTableManager::LoadItemTable,
        &GameTableManager::LoadShopTable,
        &GameTableManager::LoadEffectTable,
        &GameTableManager::LoadAttendanceTable,
        &GameTableManager::LoadStoryTable,
        &GameTableManager::LoadWidgetSwitchTable,
        &GameTableManager::LoadTutorialTable,
        &GameTableManager::LoadGuildTable,
    };
    for (const auto step : kShortSteps) {
        (this->*step)();
        // One step for each turn: the eleven above are spread over eleven waits, and one more
        // follows the loop.
        co_await NextFrame();
    }
    co_await NextFrame();
}

void GameTableManager::LoadConfigurationTableFromResource() {
    mAccountConf = ReadConfiguration<AccountConfiguration>();
}

void GameTableManager::LoadBuiltInTextTable() {
    AddTables(TableGroup::SystemTexts);
}

Routine GameTableManager::LoadStageTable() {
    co_await AddTablesSync(TableGroup::Stages);
    // The three wrappings are split over frames. Code that runs in between finds the new rows, but
    // not yet the results of the later wrappings.
    StageTableWrapping();
    co_await NextFrame();
    NormalMaxStageSchedualeWrapping();
    co_await NextFrame();
    StageRewardWrapping();
}

Routine GameTableManager::LoadBuildingTable() {
    co_await AddTablesSync(TableGroup::Town);
    co_await BuildingTableWrapping();
    co_await BuildingGachaTableWrapping();
}

Routine GameTableManager::LoadPuzzleTable() {
    co_await AddTablesSync(TableGroup::Blocks);
    // This group doesn't go through AddTables: its one file is handed straight to the match
    // loader, with an empty table when there is none.
    LoadBlockMatchTable(ReadOnlyFileOf(TableGroup::BlockMatches).value_or(AnyTable()));
    co_await NextFrame();
    AddTables(TableGroup::BlockBlasts);
    co_await BlockDataWrapping();
}

Routine GameTableManager::LoadUIPrefabTable() {
    co_await AddTablesSync(TableGroup::Windows);
    PreLoadingDataWrpping();
    co_await NextFrame();
}

Routine GameTableManager::LoadLocailTable() {
    co_await AddTablesSync(TableGroup::Fonts);
    co_await AddTablesSync(TableGroup::Texts);
}

Routine GameTableManager::LoadContentEventTable() {
    // Reset before the events are read and wrapped, so that the value of an earlier load doesn't
    // outlast its rows.
    mMaxBingoDay = 0;
    co_await AddTablesSync(TableGroup::Events);
    WrappingBingoQuest();
    WrappingBingoReward();
    WrappingWaffle();
    WrappingNightShift();
    co_await NextFrame();
}

void GameTableManager::LoadConfigurationTableFromBundle() {
    mSystemConf = ReadConfiguration<SystemConfiguration>();
    mContentsConf = ReadConfiguration<ContentsConfiguration>();
}

void GameTableManager::LoadSkillTable() {
    AddTables(TableGroup::Skills);
    WrapperSkillTable();
}

void GameTableManager::LoadQuestTable() {
    AddTables(TableGroup::Quests);
    WrapperQuestTable();
}

void GameTableManager::LoadItemTable() {
    AddTables(TableGroup::Items);
    ItemTableWrapping();
    GachaTableWrapping();
}

void GameTableManager::LoadShopTable() {
    AddTables(TableGroup::Shop);
    ShopTableWrapping();
}

void GameTableManager::LoadEffectTable() {
    AddTables(TableGroup::Effects);
    EffectTableWrapping();
}

void GameTableManager::LoadAttendanceTable() {
    AddTables(TableGroup::Attendance);
    SetReturnGiftTable();
    SetAttendanceTable();
    PlayPassTableWrapping();
}

void GameTableManager::LoadStoryTable() {
    AddTables(TableGroup::Stories);
    StroyWrapping();
}

void GameTableManager::LoadWidgetSwitchTable() {
    AddTables(TableGroup::Widgets);
    WrapWidgetSwitchTable();
}

void GameTableManager::LoadTutorialTable() {
    AddTables(TableGroup::Tutorials);
    WrappingStageStartTutorial();
}

// Lets LocailManager read the font rows without running LoadBundleTables, which goes through the
// same group in LoadLocailTable.
void GameTableManager::LoadLocalilFontTable() {
    AddTables(TableGroup::Fonts);
}

void GameTableManager::LoadFilterTables() {
    std::optional<AnyTable> words = CSVReader::Read(KindOf<FilterTable>(), "tables/text_filter_all.csv");
    // When the reader yields nothing, the stored words stay as they are.
    if (words) SetTableMap(KindOf<FilterTable>(), std::move(*words));
}

void GameTableManager::LoadOvaTable() {
    AddTables(TableGroup::Films);
}

void GameTableManager::LoadGuildTable() {
    AddTables(TableGroup::Guilds);
}

void GameTableManager::LoadReourceLocailTable() {
    // Without the clearing, the rows of the former language would stay.
    ClearTextTable(TableGroup::SystemTexts);
    LoadBuiltInTextTable();
}

// Nothing yields between clearing and reading, so no other step of a frame meets the tables empty.
// The new country code has to be set before.
void GameTableManager::ReloadTextTable() {
    LoadReourceLocailTable();
    ClearTextTable(TableGroup::Texts);
    AddTables(TableGroup::Texts);
}

} // namespace game
