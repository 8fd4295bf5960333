/*
 * Steps through a task's stages as a small state machine. Each Run does one thing: it starts the
 * next stage, or moves the current play on by a step, with a new player if there is none. A
 * finished play goes into the analytics; the last one of a stage also writes the file and takes
 * the board away, after which the next Run finds no round.
 */
#include "simulator/tasks/PuzzleSimulateTask.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "simulator/Crowd.h"
#include "simulator/tasks/PuzzleSimulateSerialize.h"

namespace simulator {

PuzzleSimulateTask::PuzzleSimulateTask(PuzzleSimulateProperty property, PuzzleSimulatorConfig config, uint64_t seed)
    : mProperty(std::move(property)), mConfig(std::move(config)), mSeed(seed), mStages(mProperty.Stages()) {}

// A play begins in a step of its own, and so never inside a report of the board that it replaces.
PuzzleSimulateTask::State PuzzleSimulateTask::Run() {
    if (mIsPaused) return State::Running;
    if (!mRound) {
        if (mNextStage == mStages.size()) return State::Terminated;
        // The index moves on before the start, so a stage that fails isn't tried again.
        const int stage = mStages[mNextStage++];
        const Result<> started = OnStageStart(stage);
        if (!started) LogError("Stage {} is passed over. {}", stage, started.Reason());
        return started ? State::Watting : State::Running;
    }
    // The seed grows with the finished plays: the first play has the first seed, the fourth that
    // plus 3. OnStageStart empties the analytics, so each stage begins at the first seed.
    if (!mPlayer) mPlayer.emplace(*mRound, mProperty.MakeChooser(), FirstSeedOf(mSeed) + mAnalytics.plays.size());
    return mPlayer->Step() ? State::Running : OnGameResult(mPlayer->Outcome());
}

Result<> PuzzleSimulateTask::OnStageStart(int stage) {
    const Result<RoundPlan> plan = mProperty.PlanFor(stage, mConfig);
    const Result<Round*> round = plan ? Round::Start(*plan) : plan.Why();
    if (!round) return round.Why();
    mRound = *round;
    // Replaced only once the round stands; until then the screens still see the stage before.
    mAnalytics = {.stage = stage, .allocationTurns = plan->stage->limitValue};
    return {};
}

PuzzleSimulateTask::State PuzzleSimulateTask::OnGameResult(const Play& play) {
    mAnalytics.OnGameResult(play);
    mPlayer.reset();
    if (std::ssize(mAnalytics.plays) < mProperty.PlaysPerStage())
        return mAnalytics.plays.size() % GC_CLEAR_STAGE_COUNT == 0 ? State::Watting : State::Running;

    const Result<Path> file = PuzzleSimulateSerialize::OnSerialize(mAnalytics, mConfig);
    if (file) LogInfo("{}", file->string());
    else LogError("{}", file.Reason());
    EndRound();
    return State::Running;
}

void PuzzleSimulateTask::EndRound() {
    mPlayer.reset();
    // mRound isn't cleared here: Run relies on the reference testing false once its object is
    // destroyed.
    if (mRound) mRound->Object().Destroy();
}

} // namespace simulator
