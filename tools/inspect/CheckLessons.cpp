/*
 * Checks that each lesson can be shown and that its steps have something to say. A lesson's class
 * has to be a kind of TutorialStepBase. For lessons listed in kExpected, the level of their stage
 * is loaded as well, and the cells that the lesson lights have to hold the blocks that it talks
 * about. Steps are checked apart from lessons, each against the table that its type points to.
 */
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/stage/tutorials/LessonCells.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialStepBase.h"
#include "inspect/ContentCheck.h"

namespace inspect {
namespace {

/// What a lesson on the board expects in some of the cells that it lights. Plain blocks must be of one fixed colour.
struct Expected {
    std::string_view className;
    // Cells are counted row by row. There has to be at least one, as Holds compares colours with
    // the first.
    std::span<const int> cells;
    BlockType type;
    std::string_view inWords;
};

// A span only points at its cells, so a single cell needs an array that lasts as long as kExpected
// does.
constexpr std::array kSpecialCell{LessonCells::kSpecial};
constexpr std::array kRainbowCell{LessonCells::kRainbow};

// A class may have several entries, and its level has to meet each of them. A lesson on the board
// that isn't listed here gets no check of its level.
constexpr Expected kExpected[] = {
    {"IngameTutorial1", LessonCells::kPair, BlockType::Normal, "a pair of one colour"},
    {"IngameTutorial2", LessonCells::kGroupForLine, BlockType::Normal, "a group of one colour"},
    {"IngameTutorial2", kSpecialCell, BlockType::Special, "a special block"},
    {"IngameTutorial3", LessonCells::kGroupForBomb, BlockType::Normal, "a group of one colour"},
    {"IngameTutorial3", kSpecialCell, BlockType::Special, "a special block"},
    {"IngameTutorial4", LessonCells::kCrates, BlockType::Obstacle, "a crate"},
    {"IngameTutorial5", LessonCells::kPair, BlockType::Special, "a special block"},
    {"IngameTutorial6", LessonCells::kGroupForRainbow, BlockType::Normal, "a group of one colour"},
    {"IngameTutorial6", kRainbowCell, BlockType::Rainbow, "a rainbow"},
};

bool Holds(const Level& level, int cell, const Expected& expected) {
    const LevelTile* tile = level.GetTile(TileLayer::Center, cell);
    // An empty cell never holds what is expected, whatever the type.
    if (!tile || tile->GetBlockType() != expected.type) return false;
    // Only normal blocks are compared with the first cell. CheckCells begins there and stops at
    // the first failure, so by the time of the second cell, the first is known to hold a normal
    // block.
    const LevelTile* first = level.GetTile(TileLayer::Center, expected.cells.front());
    return expected.type != BlockType::Normal || PuzzleLevelExtension::IsEqualTileColor(tile, first);
}

void CheckCells(const Sheets& sheets, const Row& row, const Expected& expected) {
    // The way to the level leads from the lesson's conditionValue to a stage, from there to its
    // map, and to the first level in that map's list. Further levels of the list aren't looked at.
    const std::optional<Row> stage = sheets.Find("NormalStageTable", row.As<TutorialTable>().conditionValue);
    const auto map = stage ? sheets.Find("StageMapTable", stage->As<NormalStageTable>().stage) : std::nullopt;
    if (!map || map->As<StageMapTable>().mapId.empty())
        return row.Complain("conditionValue", "a lesson on the board needs a stage with a level.");

    // Why a level doesn't load is told by the check of levels.
    const Result<Level> level = LoadLevelFile(map->As<StageMapTable>().mapId.front());
    if (!level) return;
    // A cell's number means another place on a board of another width: 10 is column 3 of row 1 if
    // the board is 7 wide, but column 2 if it is 8 wide. So the width has to be right before any
    // cell is looked at.
    if (level->width != LessonCells::kColumns)
        return row.Complain("className", fmt::format("level {} must be {} wide.", level->id, LessonCells::kColumns));
    for (const int cell : expected.cells) {
        if (Holds(*level, cell, expected)) continue;
        // Columns and rows are counted from 0 here. Only the first wrong cell is named.
        return row.Complain("className", fmt::format("level {} needs {} in column {}, row {}.", level->id,
                                                     expected.inWords, cell % level->width, cell / level->width));
    }
}

void CheckLesson(const Sheets& sheets, const Row& row) {
    const auto& lesson = row.As<TutorialTable>();
    // FindType gives null for an unknown name, which is tested before the type is asked what it
    // derives from.
    const TypeInfo* type = FindType(lesson.className);
    if (!type || !type->DerivesFrom(TutorialStepBase::StaticType()))
        row.Complain("className", fmt::format("\"{}\" is no window of a lesson.{}", lesson.className,
                                              DidYouMean(lesson.className, TypeNames())));
    for (const Expected& expected : kExpected) {
        if (expected.className != lesson.className) continue;
        CheckCells(sheets, row, expected);
        // Only lessons listed in kExpected have to freeze the stage.
        if (lesson.freezeStage != 1) row.Complain("freezeStage", "the blocks would float out of the lit cells.");
    }
}

bool HasDialogue(const Sheets& sheets, const TutorialStepTable& step) {
    // The table holds a plain number. One that fits none of the cases falls through to false, so a
    // wrong type is reported like a missing dialogue.
    switch (static_cast<TutorialStepType>(step.type)) {
    case TutorialStepType::StroyLobby:
        // In the lobby, dialogue names a group of lines and not a single row, so the lines are
        // searched for it. The other two types look up a row by its id.
        return std::ranges::any_of(sheets.RowsOfType("StoryTable"),
                                   [&step](const Row& line) { return line.As<StoryTable>().group == step.dialogue; });
    case TutorialStepType::StroyTutorial: return sheets.Find("TutorialStoryTable", step.dialogue).has_value();
    case TutorialStepType::StroyPopup: return sheets.Find("TutorialPageTable", step.dialogue).has_value();
    }
    return false;
}

} // namespace

void CheckLessons(const Sheets& sheets) {
    for (const Row& row : sheets.RowsOfType("TutorialTable")) CheckLesson(sheets, row);
    for (const Row& row : sheets.RowsOfType("TutorialStepTable")) {
        const auto& step = row.As<TutorialStepTable>();
        if (!HasDialogue(sheets, step))
            row.Complain("dialogue", fmt::format("there is no {} of the type {}.", step.dialogue, step.type));
    }
}

} // namespace inspect
