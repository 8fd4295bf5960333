/*
 * Holds the checks that come before a try and the steps that lead into a stage or home. A caller
 * asks `CheckLevel` and `CheckHeart` first, pays by itself, and then hands `FadeIntoStage` the
 * function that enters.
 */
#include "game/stage/ready/StageEntry.h"

#include "engine/core/Log.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/level/Level.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/CreateShopUI.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

bool CheckLevel(StageModeType mode, int stageIndex) {
    // The level is loaded just to learn whether it can be, and is dropped on return.
    const Result<Level> level = PuzzleStageManager::Instance()->LoadLevelOf(mode, stageIndex);
    if (level) return true;
    LogWarning("Stage {} can't be started: {}", stageIndex, level.Reason());
    UIWindowToast::Open(TextId::StageFailsToLoad);
    return false;
}

bool CheckHeart() {
    CachingManager& save = *CachingManager::Instance();
    // Brings the hearts up to date first; otherwise a player whose heart has just come back could
    // be turned away.
    save.UpdateHeartTime();
    if (save.IsStageStartAble()) return true;

    UIWindowToast::Open(TextId::NotEnoughHearts);
    UIUtils::CreateShopHeartUI();
    return false;
}

void FadeIntoStage(std::function<void()> enter) {
    constexpr int kStageStartSound = 22500;
    constexpr float kFadeSeconds = 0.3f;
    constexpr float kFadeDelay = 0.8f;
    SoundManager::PlaySound(kStageStartSound);
    // A delay of 0.8 and a fade of 0.3 seconds put about 1.1 seconds between the sound and the
    // dark.
    UIFade::FadeOut(std::move(enter), kFadeSeconds, kFadeDelay);
}

void EnterSameStage() {
    UIManager::Instance()->InActiveWindowSubTopLayer();
    PuzzleStageManager::Instance()->RestartGame();
}

void EnterNextStage() {
    UIManager::Instance()->InActiveWindowSubTopLayer();
    PuzzleStageManager::Instance()->OnNextStageStart();
}

void GoHome() {
    GameSceneManager::Instance()->GamePlayEnd();
}

} // namespace game
