/*
 * Runs a round while the page is active, with so many moves that they hardly run out. If the level
 * doesn't load, the error is logged and mRound stays null, which is why later code checks it.
 * Deactivation destroys the round and reloads the configuration, dropping what was tuned.
 */
#include "gallery/pages/LiveBoard.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "game/puzzle/board/FlowConsole.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace gallery {

using namespace simulator;

DESCRIBE(LiveBoard) {
    type.Field("level", &LiveBoard::mLevel);
    OPERATION(Restart);
}

void LiveBoard::OnActivated() {
    constexpr int kEndlessMoves = 9999;
    const Result<Level> level = LoadLevelFile(mLevel);
    const Result<Round*> round =
        level ? Round::Start(RoundPlan::ForLevel(*level).WithMoves(kEndlessMoves)) : level.Why();
    if (!round) return LogError("{}", round.Reason());
    mRound = **round;
    FlowConsole::RegisterCommands(PuzzleConfiguration::Instance().flow);
    StartRoutine(RestartWhenOver());
}

void LiveBoard::OnDeactivated() {
    if (mRound) mRound->Object().Destroy();
    FlowConsole::UnRegisterCommands();
    PuzzleConfiguration::Load();
}

void LiveBoard::Restart() {
    if (mRound) mRound->Restart();
}

Routine LiveBoard::RestartWhenOver() {
    for (;;) {
        co_await Until([this] { return mRound->IsEndGame(); });
        co_await Seconds(1);
        // Asked again because Restart may have been called during the pause, and a fresh round
        // should not be cut short.
        if (mRound->IsEndGame()) Restart();
    }
}

} // namespace gallery
