#include "simulator/PuzzleKickStart.h"

#include "engine/core/Describe.h"
#include "engine/scene/World.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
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

    void ExitGame(GameSceneType, Callback) override {
        // A stage that can't be built has said why, and would only say it again.
        if (!PuzzleStageManager::Instance()->CurrentPhaseBoard()) return UIFade::FadeIn(kFadeSeconds);
        const auto beginAnew = [] {
            UIManager::Instance()->InActiveWindowSubTopLayer();
            PuzzleStageManager::Instance()->RestartGame();
        };
        UIFade::FadeOut(beginAnew, kFadeSeconds);
    }

private:
    PreLoadType WindowsToPreload() const override { return PreLoadType::Stage; }
};

void PutPastTheGate(int stageId) {
    CachingManager& save = *CachingManager::Instance();
    const ContentsConfiguration& settings = *GameTableManager::Instance()->ContentsConf();
    save.ExpireDataInitialize();
    save.SetFinalStage(std::max<int>(settings.noticeLobbyOpen, stageId - 1));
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

PuzzleKickStart& PuzzleKickStart::Start(std::optional<Level> level) {
    auto& kickStart = SceneObject::Create("kick_start").Add<PuzzleKickStart>();
    kickStart.Object().KeepAcrossScenes();
    kickStart.mLevel = std::move(level);
    return kickStart;
}

PuzzleKickStart* PuzzleKickStart::Instance() {
    return World::Get().FindFirst<PuzzleKickStart>(Inactive::Skip);
}

void PuzzleKickStart::TakeLevel() {
    const RoundPlan plan = RoundPlan::ForLevel(std::move(*mLevel));
    mode = StageModeType::Normal;
    stageId = static_cast<int16_t>(plan.stage->index);
    PuzzleStageManager::Instance()->ReplaceStage(plan.stage, *plan.level);
}

Routine PuzzleKickStart::KickStart() {
    if (mLevel) TakeLevel();
    PutPastTheGate(mode == StageModeType::Normal ? stageId : 0);
    CachingManager::Instance()->SetLastSelectStage(mode, stageId);

    GameSceneManager& scenes = *GameSceneManager::Instance();
    scenes.AddScene(std::make_unique<KickStartScene>());
    // It is never entered, but without it there would be no way home to ask for.
    scenes.AddScene(std::make_unique<GameScene>(GameSceneType::LobbyScene));
    scenes.ChangeScene(GameSceneType::StageScene, StageData::ForStage(mode, stageId));
    co_await While([] { return GameSceneManager::Instance()->IsChangingScene(); });

    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    stage.LastSelectedStage = stageId;
    stage.LastStageType = mode;
    stage.OnEnterScene();
    if (const RowRef<StageMapTable> map = stage.CurrentMap()) levelId = static_cast<int16_t>(map->mapId.front());
}

} // namespace simulator
