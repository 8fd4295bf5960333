/*
 * Puts a chosen stage into play on its own. Start makes a component, swaps in the given level if
 * there is one, and proves that the stage can be loaded. The first frame then runs the KickStart
 * routine, which writes a save that is far enough along, registers the scenes, changes to the
 * stage scene and prepares the board. KickStartScene keeps play there by turning an exit into a
 * new entry to the same stage.
 */
#include "simulator/PuzzleKickStart.h"

#include "engine/Engine.h"
#include "engine/core/Describe.h"
#include "engine/scene/World.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveRecords.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/ready/StageEntry.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "simulator/Round.h"

namespace simulator {
namespace {

constexpr float kFadeSeconds = 0.3f;
constexpr int kDiamondsForContinues = 999;
constexpr int kDayOfEndlessHearts = 48;

/// Each way out of it leads to the beginning of its stage.
class KickStartScene final : public GameScene {
public:
    KickStartScene() : GameScene(GameSceneType::StageScene) {}

    // Both arguments are ignored, so it makes no difference which scene was asked for or what was
    // to follow.
    void ExitGame(GameSceneType, Callback) override {
        // A stage that can't be built has logged why, and there is nothing else to play.
        if (PuzzleStageManager::Instance()->CurrentPhaseBoard()) UIFade::FadeOut(EnterSameStage, kFadeSeconds);
        else Engine::Get().RequestQuit();
    }

private:
    PreLoadType WindowsToPreload() const override { return PreLoadType::Stage; }
};

// The final stage is the greater of the two numbers: with a noticeLobbyOpen of 10, stage 30 gives
// 29 and stage 5 gives 10. A stageId of 0 stands for a stage outside the normal ones, and gets no
// clear record.
void PutPastTheGate(int stageId) {
    CachingManager& save = *CachingManager::Instance();
    const ContentsConfiguration& settings = *GameTableManager::Instance()->ContentsConf();
    save.ExpireDataInitialize();
    save.SetFinalStage(std::max<int>(settings.noticeLobbyOpen, stageId - 1));
    // A passed stage without a record would begin with all of its stars lit.
    if (stageId != 0) save.AddStageClearData({.id = static_cast<int16_t>(stageId), .grade = 0});
    save.AddItem(GoodsType::Diamond, kDiamondsForContinues);
    save.AddItem(settings.heartUnlimit, kDayOfEndlessHearts);
}

} // namespace

DESCRIBE(PuzzleKickStart) {
    FIELD(mode);
    FIELD(stageId);
    FIELD(levelId);
    FIELD(charcterIndex);
    FIELD(charcterLevel);
    FIELD(unlimited);
    FIELD(useSkill);
}

// The level is taken before the check, since LoadLevelOf looks it up by the mode and id that
// TakeLevel sets. If it can't be loaded, the object goes again and the caller gets the reason.
Result<> PuzzleKickStart::Start(std::optional<Level> level) {
    auto& kickStart = SceneObject::Create("kick_start").Add<PuzzleKickStart>();
    // KickStart runs on this component and waits across the change of scene, so its object has to
    // outlast that change.
    kickStart.Object().KeepAcrossScenes();
    if (level) kickStart.TakeLevel(std::move(*level));
    const Result<Level> playable = PuzzleStageManager::Instance()->LoadLevelOf(kickStart.mode, kickStart.stageId);
    if (playable) return {};
    kickStart.Object().Destroy();
    return playable.Why();
}

PuzzleKickStart* PuzzleKickStart::Instance() {
    return World::Get().FindFirst<PuzzleKickStart>(Inactive::Skip);
}

// ForLevel searches the normal stages alone and falls back to a made-up one, so the mode is Normal
// and both stage and level are there to be read.
void PuzzleKickStart::TakeLevel(Level level) {
    const RoundPlan plan = RoundPlan::ForLevel(std::move(level));
    mode = StageModeType::Normal;
    stageId = static_cast<int16_t>(plan.stage->index);
    PuzzleStageManager::Instance()->ReplaceStage(plan.stage, *plan.level);
}

Routine PuzzleKickStart::KickStart() {
    PutPastTheGate(mode == StageModeType::Normal ? stageId : 0);
    CachingManager::Instance()->SetLastSelectStage(mode, stageId);

    GameSceneManager& scenes = *GameSceneManager::Instance();
    scenes.AddScene(std::make_unique<KickStartScene>());
    // It is never entered, but without it there would be no way home to ask for.
    scenes.AddScene(std::make_unique<GameScene>(GameSceneType::LobbyScene));
    UIWindowSceneLoading::Show();
    scenes.ChangeScene(GameSceneType::StageScene, StageData::ForStage(mode, stageId));
    // The stage is selected and prepared once the new scene stands. The loading window stays up
    // until the board is ready and entered.
    co_await While([] { return GameSceneManager::Instance()->IsChangingScene(); });

    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    stage.Select({mode, stageId});
    co_await stage.Prepare();
    stage.OnEnterScene();
    UIWindowSceneLoading::End();
    // Without a map row, levelId keeps its default.
    if (const RowRef<StageMapTable> map = stage.CurrentMap()) levelId = static_cast<int16_t>(map->mapId.front());
}

} // namespace simulator
