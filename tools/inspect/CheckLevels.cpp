#include "engine/core/Assets.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "inspect/ContentCheck.h"
#include "inspect/LevelTraps.h"

namespace inspect {

void CheckLevels(const Sheets& sheets) {
    const BlockLookup blocks = [&sheets](int index) {
        const std::optional<Row> row = sheets.Find("BlockData", index);
        return row ? &row->As<BlockData>() : nullptr;
    };
    Assets& assets = Assets::Get();
    for (const std::string& file : assets.List("levels", ".json")) {
        const std::string drawing = Path(file).replace_extension(".level").string();
        const std::string source = assets.Read(drawing) ? drawing : file;
        const Result<std::string> text = assets.Read(file);
        const Result<Level> level = text ? ReadLevel(*text, file) : text.Why();
        if (!level) {
            Report({source, 0, level.Reason()});
            continue;
        }
        if (Path(file).stem() != std::to_string(level->id))
            Report({source, 0, fmt::format("its id is {}, which must be the file's name.", level->id)});
        for (std::string& trap : FindLevelTraps(*level, blocks)) Report({source, 0, std::move(trap)});
    }
}

} // namespace inspect
