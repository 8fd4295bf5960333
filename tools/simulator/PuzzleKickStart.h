#pragma once

#include "engine/core/Result.h"
#include "engine/scene/Component.h"
#include "game/puzzle/board/level/Level.h"
#include "game/tables/rows/StageRows.h"

namespace simulator {

using namespace game;

/// Opens one stage with the real controller, without login, patch or lobby: `./play --level FILE`.
/// Where the game would go to the lobby, the stage begins anew.
class PuzzleKickStart final : public Component {
    COMPONENT(PuzzleKickStart, Component);

public:
    /// Call it instead of adding the scenes, once content and save stand, and only on a save that may be thrown away:
    /// that is put past the gate. The level stands in for that of the first stage that has its id; without a level it
    /// is the first stage as it is. It fails on a level that no stage can play.
    static Result<> Start(std::optional<Level> level = {});

    /// The one that is active, or null.
    static PuzzleKickStart* Instance();
    static bool IsInstance() { return Instance() != nullptr; }
    static bool IsUnlimited() { return IsInstance() && Instance()->unlimited; }
    static bool IsUseSkill() { return IsInstance() && Instance()->useSkill; }

    StageModeType mode = StageModeType::Normal;
    int16_t stageId = kFirstNormalStage;
    int16_t levelId = 1; ///< Becomes that of the stage, once it is entered.
    // These steer nothing yet.
    int16_t charcterIndex = 120;
    int16_t charcterLevel = 1;
    bool unlimited = false;
    bool useSkill = false;

private:
    void OnFirstFrame() override { StartRoutine(KickStart()); }
    Routine KickStart();
    void TakeLevel(Level level);
};

} // namespace simulator
