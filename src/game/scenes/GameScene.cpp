/*
 * Runs one visit to a scene, from loading to leaving. Entering loads the engine scene and then the
 * atlases, clears `mIsLoading`, and builds the windows in advance. Leaving starts with `ExitGame`,
 * which notes the target in `mDeparture` and waits for the fade; `Depart` then takes that note and
 * asks `GameSceneManager` for the change. The manager ends the old visit with `EndVisit` before it
 * runs `ExitScene`.
 */
#include "game/scenes/GameScene.h"

#include "engine/device/Input.h"
#include "engine/scene/Scenes.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/packages/KeptAtlases.h"
#include "game/packages/ResourcesManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIResource.h"

namespace game {
namespace {

constexpr float kFadeOutSeconds = 0.5f;

Routine PreloadWindow(RowRef<iUIPrefab> row) {
    UIManager::Instance()->PreLoading(*row);
    co_await KeptAtlases::UploadOthers();
    co_await NextFrame();
}

} // namespace

Routine GameScene::EnterScene(std::optional<StageData> stageData) {
    OnEnter();
    mIsLoading = true;
    mPlayState = PlayStateType::Idle;
    mStageData = std::move(stageData);
    co_await LoadSceneBegin();
    co_await KeptAtlases::Instance()->KeepOnly(AtlasesToPreload());
    StartUnloadingUnusedAssets(); // The former scene's atlases are nobody's from here on.
    co_await LoadSceneComplete();
    // `mIsLoading` is already false here, so the scene gets updates and the manager counts the
    // change as done while windows are still being built.
    co_await Preload();
}

Routine GameScene::ExitScene() {
    mStageData.reset();
    OnExit();
    co_await ResourcesManager::UnloadUnusedSceneAssets();
}

Routine GameScene::LoadSceneBegin() {
    co_await NextFrame();
    if (!mStageData || mStageData->sceneName.empty()) co_return;
    // The name "none" loads nothing but still waits the two frames below; without a payload or a
    // name the routine has ended before them.
    if (!EqualIgnoringCase(mStageData->sceneName, "none")) {
        Scenes::Get().Load(mStageData->sceneName, Scenes::Mode::Single);
        co_await While([] { return Scenes::Get().IsLoading(); });
    }
    co_await Frames(2);
}

Routine GameScene::LoadSceneComplete() {
    co_await NextFrame();
    TimeManager::Instance()->ResetTimeScale();
    mIsLoading = false;
}

Routine GameScene::Preload() {
    // A scene that answers `None` skips the `Always` windows as well.
    if (WindowsToPreload() == PreLoadType::None) co_return;
    for (const PreLoadType when : {WindowsToPreload(), PreLoadType::Always}) {
        const RowList<iUIPrefab>* rows = GameTableManager::Instance()->GetUIPreLoadingData(when);
        if (!rows) continue;
        // The loop is suspended at each row, so it walks a copy, which stays whole if the table's
        // list changes meanwhile.
        for (const RowRef<iUIPrefab>& row : RowList<iUIPrefab>(*rows)) co_await PreloadWindow(row);
    }
}

Routine GameScene::PreloadWindows(std::vector<const TypeInfo*> windows) {
    for (const TypeInfo* window : windows) {
        if (const RowRef<iUIPrefab> row = window ? UIResource::GetPrefabData(*window) : nullptr)
            co_await PreloadWindow(row);
    }
}

void GameScene::ExitGame(GameSceneType target, Callback callback) {
    const bool isDarkening = mDeparture.has_value();
    // A second request during the fade replaces target and callback but starts no second fade.
    // Asked for the lobby and then for the login, the scene leaves for the login, and the lobby's
    // callback never runs.
    mDeparture = {target, std::move(callback)};
    if (isDarkening) return;
    const auto whenDark = [visit = Ref<GameScene>(*this)] {
        if (visit && visit->IsEnter()) visit->Depart();
        else UIFade::FadeIn(kFadeOutSeconds); // Another change has come first.
    };
    FadeOut(whenDark, kFadeOutSeconds);
}

void GameScene::FadeOut(Callback whenCovered, float seconds) {
    UIFade::FadeOut(std::move(whenCovered), seconds);
}

void GameScene::Depart() {
    // Emptied before the callback runs, so that an `ExitGame` from inside it starts a fade of its
    // own.
    const Departure departure = *std::exchange(mDeparture, std::nullopt);
    if (departure.target != mSceneType) OnFadedOut();
    if (departure.callback) departure.callback();
    // `ChangeScene` drops an unforced change to the current scene, so the dark has to be lifted
    // here.
    if (departure.target == mSceneType) UIFade::FadeIn(kFadeOutSeconds);
    GameSceneManager::Instance()->ChangeScene(departure.target, StageData::For(departure.target));
}

bool GameScene::Update() {
    PassOnBackKey();
    return FsmState::Update();
}

GameScene::Callback GameScene::DuringThisVisit(Callback callback) {
    return [visit = Ref<GameScene>(*this), callback = std::move(callback)] {
        if (visit) callback();
    };
}

void GameScene::StartUnloadingUnusedAssets() {
    // Started on the manager because `EndVisit` stops the routines that the scene owns.
    GameSceneManager::Instance()->StartRoutine(ResourcesManager::UnloadUnusedSceneAssets());
}

// Stops the routines of the visit, among them an `EnterScene` that is still building windows. The
// object itself lives on for the next visit, so `BeginNewLife` is what cuts off the references
// held by `ExitGame` and `DuringThisVisit`.
void GameScene::EndVisit() {
    mRoutines.StopAll();
    mDeparture.reset();
    BeginNewLife();
}

void PassOnBackKey() {
    const Input& input = Input::Get();
    if (input.WentDown(Key::Back) && !input.IsTyping()) UIEvent::Invoke<EventEscape>();
}

} // namespace game
