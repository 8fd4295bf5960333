/*
 * Reads the board's tuning from a JSON resource and shares one set of values. Load assigns into
 * the object that Instance returns, so references already held see the new values.
 */
#include "game/puzzle/board/view/PuzzleConfiguration.h"

#include "engine/core/Describe.h"
#include "engine/core/Problem.h"
#include "game/frame/Singleton.h"
#include "game/packages/FileUtils.h"

namespace game {
namespace {

constexpr std::string_view kFile = "puzzle_conf.json";

PuzzleConfiguration ReadFile() {
    auto read = FileUtils::LoadJsonResource<PuzzleConfiguration>(kFile);
    if (!read) Report({.file = std::string(kFile), .message = read.Reason()});
    PuzzleConfiguration values = read ? read->value_or(PuzzleConfiguration()) : PuzzleConfiguration();
    // Keeps both slide times above zero: 0 becomes 0.01, and 30 becomes 10.
    values.mEaseInBlockDragMovementTime = std::clamp(values.mEaseInBlockDragMovementTime, 0.01f, 10.0f);
    values.mEaseOutBlockDragMovementTime = std::clamp(values.mEaseOutBlockDragMovementTime, 0.01f, 10.0f);
    return values;
}

struct Loaded : Singleton<Loaded> {
    PuzzleConfiguration values = ReadFile();
};

} // namespace

DESCRIBE(PuzzleConfiguration) {
    FIELD(mEaseInBlockDragMovementTime);
    FIELD(mEaseInBlockDragMovementCurve);
    FIELD(mEaseOutBlockDragMovementTime);
    FIELD(mEaseOutBlockDragMovementCurve);
    FIELD(mEaseTrainBlockSpeedMovementCurve);
    FIELD(flow);
    FIELD(popStagger);
    FIELD(landSquash);
    FIELD(noteStagger);
    FIELD(risingNotes);
}

PuzzleConfiguration& PuzzleConfiguration::Instance() {
    // Default values for when the singleton gives null, so that callers can still be handed a
    // reference.
    static PuzzleConfiguration afterQuit;
    Loaded* loaded = Loaded::Instance();
    return loaded ? loaded->values : afterQuit;
}

PuzzleConfiguration& PuzzleConfiguration::Load() {
    // Building Loaded already reads the file, so a first call goes through Instance and doesn't
    // read it twice.
    return Loaded::IsInstance() ? Instance() = ReadFile() : Instance();
}

} // namespace game
