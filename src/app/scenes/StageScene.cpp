/*
 * Loads a puzzle stage behind a cover, hands control to `PuzzleStageManager`, and cleans up when
 * the player leaves. `LoadSceneBegin` adds the stage's effects to the base loading;
 * `LoadSceneComplete` prepares the stage and starts a fade whose callback, `StartBehindFade`, lets
 * it begin. Leaving ends in `OnFadedOut`, which `ExitScene` calls as well. The managers are shared
 * singletons, so what a stage leaves in them outlives this scene unless it is cleared here.
 */
#include "app/scenes/Scenes.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/patch/PatchManager.h"
#include "game/patch/UIWindowLoading.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageMusic.h"
#include "game/stage/skills/SkillManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowSceneLoading.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.4f;
constexpr float kDarkSeconds = 0.5f;

/// The frame around the stages: it loads behind a cover, and hands over to `PuzzleStageManager`.
class StageScene final : public GameScene {
public:
    StageScene() : GameScene(GameSceneType::StageScene) {}

    Routine EnterScene(std::optional<StageData> stageData) override {
        // Cleared ahead of the base call, so that nothing loaded from there on is thrown away with
        // the old effects.
        EffectManager::Instance()->Clear();
        co_await GameScene::EnterScene(std::move(stageData));
    }

    Routine ExitScene() override {
        // A lost session changes the scene without the fade of `ExitGame`.
        OnFadedOut();
        UIManager::Instance()->RemoveUISubTopLayer();
        PuzzleStageManager::Instance()->OnExitScene();
        co_await GameScene::ExitScene();
    }

    bool OnMessage(const std::type_info& message) override { return message == typeid(ProviderSigninCallback); }

private:
    PreLoadType WindowsToPreload() const override { return PreLoadType::Stage; }
    std::vector<std::string_view> AtlasesToPreload() const override {
        return {"ui",        "cover",     "items",  "blocks", "blasts",        "lumi", "goals",
                "obstacles", "particles", "skills", "stage",  "stage_windows", "win"};
    }

    Routine LoadSceneBegin() override {
        co_await GameScene::LoadSceneBegin();
        co_await EffectManager::LoadForStage();
    }

    Routine LoadSceneComplete() override {
        if (GetStageData()) {
            co_await PuzzleStageManager::Instance()->Prepare();
            // The lobby's fade, under which all this loads, ends before the next begins.
            const Deadline latest = Clock::Get().After(1, Time::Real);
            // Gives up after one second of real time, so a fade that never ends cannot hold the
            // stage back.
            co_await While([latest] { return UIFade::FeadIsPlaying() && !Clock::Get().Reached(latest); });
        }
        co_await GameScene::LoadSceneComplete();
        co_await NextFrame();
        UIWindowSceneLoading::StayDark();
        UIFade::FadeInOut(DuringThisVisit([this] { StartBehindFade(); }), kFadeSeconds, 0, kDarkSeconds);
    }

    void StartBehindFade() {
        // A direct start lets the stage begin at once and ends `UIWindowLoading` after it.
        // Otherwise, and also without stage data, the stage begins in the callback of
        // `UIWindowSceneLoading::End`.
        if (GetStageData() && GetStageData()->isDirect) {
            PuzzleStageManager::Instance()->OnEnterScene();
            UIWindowLoading::End();
            PatchManager::Instance()->BeginRest();
            return;
        }
        UIWindowSceneLoading::End(DuringThisVisit([] {
            PuzzleStageManager::Instance()->OnEnterScene();
            StartUnloadingUnusedAssets();
        }));
    }

    // `ExitScene` calls this even if a fade has already done so, and each step has to bear being
    // repeated.
    void OnFadedOut() override {
        SoundManager& sounds = *SoundManager::Instance();
        if (!sounds.IsMusicOn(kCalmMusic)) sounds.StopBgmSound(); // The lobby and the title have it too.
        PuzzleStageManager::Instance()->OnStageEnd();
        SkillManager::Instance()->ClearSkill();
    }
};

} // namespace

std::unique_ptr<GameScene> MakeStageScene() {
    return std::make_unique<StageScene>();
}

} // namespace game
