#pragma once

#include "game/frame/Singleton.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/AttendanceTables.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/tables/lookups/ConfigurationTables.h"
#include "game/tables/lookups/EffectTables.h"
#include "game/tables/lookups/EventTables.h"
#include "game/tables/lookups/FilmTables.h"
#include "game/tables/lookups/GuildTables.h"
#include "game/tables/lookups/ItemTables.h"
#include "game/tables/lookups/QuestTables.h"
#include "game/tables/lookups/ShopTables.h"
#include "game/tables/lookups/SkillTables.h"
#include "game/tables/lookups/StageTables.h"
#include "game/tables/lookups/StoryTables.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/lookups/WindowTables.h"

namespace game {

/// Loads the designers' tables, and answers what takes an index of them: `Instance()->GetRandomGacha(id)`.
/// Rows are asked for through `TableStore`, texts through `TextTables`; their names here are for code that expects
/// them. Include the rows that you read: "game/tables/rows/ItemRows.h". A list that is handed out by reference or
/// pointer holds until the next load; a `RowRef` holds for ever.
class GameTableManager : public Singleton<GameTableManager>,
                         public TableStore,
                         public ConfigurationTables,
                         public AttendanceTables,
                         public BlockTables,
                         public EffectTables,
                         public EventTables,
                         public FilmTables,
                         public GuildTables,
                         public ItemTables,
                         public QuestTables,
                         public ShopTables,
                         public SkillTables,
                         public StageTables,
                         public StoryTables,
                         public TextTables,
                         public TownTables,
                         public WindowTables {
public:
    GameTableManager();
    /// Left to the source file, or all who ask for the instance would compile the end of each table.
    ~GameTableManager() override;

    /// Asking for the instance has done all there is to do.
    void Initialize() {}

    /// The built-in tables. Rows that are there stay: to see edits, `Terminate` first.
    Routine LoadResourcesTables();
    /// Drops the tables of the packages and reads them again. Each step is short: take as many as a frame has time for.
    Routine LoadBundleTables();

    /// The system texts anew, after a change of language.
    void LoadReourceLocailTable();
    /// All texts anew, at once.
    void ReloadTextTable();
    void LoadLocalilFontTable();

    // The loading sequences read only the last of these.
    /// Adds the forbidden words of the packages to the built-in ones.
    void LoadFilterTables();
    void LoadOvaTable();
    void LoadGuildTable();

private:
    void LoadConfigurationTableFromResource();
    void LoadBuiltInTextTable();
    Routine LoadStageTable();
    Routine LoadBuildingTable();
    Routine LoadPuzzleTable();
    Routine LoadUIPrefabTable();
    Routine LoadLocailTable();
    Routine LoadContentEventTable();
    void LoadConfigurationTableFromBundle();
    void LoadSkillTable();
    void LoadQuestTable();
    void LoadItemTable();
    void LoadShopTable();
    void LoadEffectTable();
    void LoadAttendanceTable();
    void LoadStoryTable();
    void LoadWidgetSwitchTable();
    void LoadTutorialTable();
};

} // namespace game
