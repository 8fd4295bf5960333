/*
 * Reads the JSON levels one by one and reports those that can't be read, are misnamed, hold traps,
 * or disagree with the stage table about a boss. A level that can't be read skips the remaining
 * checks. A boss mismatch is reported on the table's row, since the level's id is what ties the
 * two together.
 */
#include "engine/core/Assets.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/rows/StageRows.h"
#include "inspect/ContentCheck.h"
#include "inspect/LevelTraps.h"

namespace inspect {
namespace {

/// That is what gives a boss his entrance, and the stage its mark.
void CheckMarkOfBoss(const Sheets& sheets, const Level& level, const BlockLookup& blocks) {
    // The layer is dereferenced unchecked, so the caller has to make sure that the level has one.
    // Empty tiles, and indexes without a row, count as no boss.
    const bool hasBoss = std::ranges::any_of(*level.GetTileLayer(TileLayer::Center), [&](const auto& tile) {
        const BlockData* block = tile ? blocks(tile->index) : nullptr;
        return block && IsBossBlock(*block);
    });
    for (const Row& row : sheets.RowsOfType("StageMapTable")) {
        const auto& map = row.As<StageMapTable>();
        if (map.mapId.empty() || map.mapId.front() != level.id) continue;
        if (hasBoss != (map.difficulty == StageMapTable::kBoss))
            row.Complain("difficulty",
                         fmt::format("level {} has {} boss, and 2 stands for one.", level.id, hasBoss ? "a" : "no"));
    }
}

} // namespace

void CheckLevels(const Sheets& sheets) {
    const BlockLookup blocks = [&sheets](int index) {
        const std::optional<Row> row = sheets.Find("BlockData", index);
        return row ? &row->As<BlockData>() : nullptr;
    };
    Assets& assets = Assets::Get();
    for (const std::string& file : assets.List("levels", ".json")) {
        const std::string drawing = Path(file).replace_extension(".level").string();
        // Problems name the drawing where there is one, though the level itself is read from the
        // JSON.
        const std::string source = assets.Read(drawing) ? drawing : file;
        const Result<std::string> text = assets.Read(file);
        // A failed read hands its reason on, so the test below covers reading and parsing alike.
        const Result<Level> level = text ? ReadLevel(*text, file) : text.Why();
        if (!level) {
            Report({source, 0, level.Reason()});
            continue;
        }
        if (Path(file).stem() != std::to_string(level->id))
            Report({source, 0, fmt::format("its id is {}, which must be the file's name.", level->id)});
        for (std::string& trap : FindLevelTraps(*level, blocks)) Report({source, 0, std::move(trap)});
        for (const auto& goal : level->goals) {
            if (const auto* collect = dynamic_cast<const CollectBlockGoal*>(goal.get()))
                CheckIconForLobby(sheets, collect->collect);
        }
        if (level->GetTileLayer(TileLayer::Center)) CheckMarkOfBoss(sheets, *level, blocks);
    }
}

} // namespace inspect
