/*
 * Shows the screen that lies over a running stage, and the texts that float above it, in states a
 * player would reach only by playing. ShowScreen first writes progress and helpers into the save,
 * then opens the screen and fills it from a changed copy of a real stage. The samples then add the
 * one detail that sets them apart.
 */
#include "gallery/WindowSamples.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/level/Goal.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveRecords.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/stage/screen/UIWindowStageText.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace gallery {
namespace {

using namespace game;

constexpr int kHardStage = 10020;
constexpr int kHammer = 1011;
constexpr int kPiecesOfAHugeMove = 40;

/// With the most goals that a level may have, and a player who is past the gate.
UIWindowStageScreen& ShowScreen(LimitType limitType, int limit) {
    CachingManager& save = *CachingManager::Instance();
    const int gate = GameTableManager::Instance()->ContentsConf()->noticeLobbyOpen;
    // The gate comes from the configuration and is used both as a cleared stage and as the final
    // one, so the player stays past it if the table changes.
    save.AddStageClearData({.id = static_cast<int16_t>(gate), .grade = 1});
    save.SetFinalStage(gate);
    save.AddItem(kHammer, 12);

    // A copy of the row, so that the new limit below doesn't reach the shared table.
    NormalStageTable stage = *TableStore::GetData<NormalStageTable>(kHardStage);
    stage.limitType = limitType;
    stage.limitValue = limit;
    std::array<CollectBlockGoal, 3> goals;
    const auto ask = [](CollectBlockGoal& goal, int blockId, int amount) {
        goal.collect = blockId;
        goal.totalCount = amount;
        return &goal;
    };
    UIWindowStageScreen& screen = *Open<UIWindowStageScreen>();
    screen.InitLevel(stage, *TableStore::GetData<StageMapTable>(stage.stage),
                     {ask(goals[0], 105, 120), ask(goals[1], 401, 6), ask(goals[2], 106, 38)});
    // The score lies 1000 above the first entry of starScore: with an entry of 5000 it would be
    // 6000.
    screen.SetScore(stage.starScore.front() + 1000);
    return screen;
}

void LastMoves() {
    ShowScreen(LimitType::Moves, 3).SetCompliment(kPiecesOfAHugeMove);
}

void TimedAward() {
    ShowScreen(LimitType::Time, 120).ShowAwardSpecialSkipBtn(true);
}

void FloatingTexts() {
    // The window is opened before the events are sent, because the texts reach it by events and
    // not by a call on the window.
    Open<UIWindowStageText>();
    UIEvent::SendStageScore(300, {0, 0.2f}, "#ff8fc0");
    UIEvent::Invoke<EventStageText>({StageTextType::Destory, {1, 0, 0}, "-3", {0, -0.2f}});
}

const WindowSamples kSamples("StageScreen",
                             {
                                 {"UIWindowStageScreen", "the last moves", BackKey::Stays, LastMoves},
                                 {"UIWindowStageScreen", "the award of a timed stage", BackKey::Stays, TimedAward},
                                 {"UIWindowStageText", "", BackKey::HandsOn, FloatingTexts},
                             });

} // namespace
} // namespace gallery
