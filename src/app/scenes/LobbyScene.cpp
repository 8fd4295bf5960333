/*
 * Shows the lobby, then settles the save with the server, and leads on to a stage or to the login.
 * `LoadSceneComplete` is the main path: it prepares lessons and windows, shows the lobby, and only
 * then uploads the save or catches up offline, so that the player doesn't look at a cover while
 * requests run. Beside it a routine without an end uploads again whenever the player pauses. The
 * lobby window gets two callbacks, which are the ways out from here.
 */
#include "app/scenes/Scenes.h"
#include "engine/core/Log.h"
#include "engine/device/Input.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/account/SendLoginScene.h"
#include "game/ads/AdManager.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/events/EventKinds.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/help/UIBoardWindow.h"
#include "game/lobby/LobbyEntry.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/net/WebManager.h"
#include "game/net/requests/UserRequests.h"
#include "game/patch/PatchManager.h"
#include "game/patch/UIWindowLoading.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/ShopBadges.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageMusic.h"
#include "game/tables/TableStore.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowSceneLoading.h"

namespace game {
namespace {

constexpr float kFadeInSeconds = 0.7f;
// For the two changes that have a loading window on one side: from it into the lobby, and from the
// lobby to a stage.
constexpr float kQuickFadeSeconds = 0.3f;

/// The hub between stages. Once it is shown, it brings the server up to date.
class LobbyScene final : public GameScene {
public:
    LobbyScene() : GameScene(GameSceneType::LobbyScene) {}

    /// A new player in a browser may come home before all packages have.
    std::optional<GameSceneType> Detour() const override {
        return PatchManager::Instance()->LacksPackages() ? std::optional(GameSceneType::PatchScene) : std::nullopt;
    }

    Routine EnterScene(std::optional<StageData> stageData) override {
        EffectManager::Instance()->Clear();
        co_await GameScene::EnterScene(std::move(stageData));
    }

    Routine ExitScene() override {
        // The counterpart of `OnEnterLobby` in `LobbyUIShow`. All of this is cleared before the
        // base class leaves the scene.
        WorldManager::Instance()->OnExitLobby();
        SoundManager::Instance()->StopBgmSound();
        UIManager::Instance()->RemoveUISubTopLayer();
        AdManager::Instance()->DestroyInterstitialAd();
        co_await GameScene::ExitScene();
    }

    bool OnMessage(const std::type_info& message) override { return message == typeid(ProviderSigninCallback); }

private:
    PreLoadType WindowsToPreload() const override { return PreLoadType::Lobby; }
    std::vector<std::string_view> AtlasesToPreload() const override {
        std::vector<std::string_view> atlases{
            "ui",           "cover",     "items",  "goals",         "lobby",       "lumi",      "mail",
            "menus",        "particles", "shop",   "stage_windows", "events",      "town",      "town_hill",
            "town_windows", "residents", "quests", "attendance",    "battle_pass", "challenge", "friends"};
        // Which events are open can change between visits, so their atlases are asked for at each
        // call and not listed above.
        std::ranges::copy(AtlasesOfOpenEvents(), std::back_inserter(atlases));
        return atlases;
    }

    Routine LoadSceneComplete() override {
        co_await GameScene::LoadSceneComplete();
        co_await NextFrame();
        co_await TutorialManager::PrepareForLobby();
        // These greet the player before `Preload` has come to them.
        co_await PreloadWindows({&UIWindowAttendance::StaticType(), &UIBoardWindow::StaticType()});
        ShopAllBadgeRefrsh();
        LobbyUIShow();

        GameAccountManager::Instance()->TellOfOtherGame();
        // Started and not awaited: it never returns, so a `co_await` would keep everything below
        // from running.
        StartCoroutine(UploadInPauses());
        // Both are needed for the upload. A player who is connected but not logged in takes the
        // offline way, which asks for the session.
        if (WebManager::IsConnectServer() && GameAccountManager::IsLogging()) co_await UploadSave();
        else co_await CatchUpOffline();
        // Comes after the requests above, so the rest of the packages isn't begun before they have
        // had their turn.
        PatchManager::Instance()->BeginRest();
        // An advertisement stops the game's time, and would spoil what a scene has just told. During a lesson or a
        // scene, and on the way home from one, it waits for the next stage.
        const TutorialManager& lessons = *TutorialManager::Instance();
        if (lessons.IsTutorialPlay() || lessons.HadStageEndTutorial()) co_return;
        // The second's wait applies only if an advertisement is shown.
        if (AdManager::Instance()->CheckShowInterstitial(AdManager::Place::Lobby)) co_await Seconds(1);
    }

    void LobbyUIShow() {
        PreLoadingLastSelectStageData();
        InAppPurchaseManager::Instance()->Initialize();
        SettingBeginnerPackage();
        CachingManager::Instance()->ChallengeInfoExpireRefrsh();
        WorldController::ShowTown();

        // The window may be null, and then there is nothing to give the callbacks to; the rest of
        // the lobby is shown all the same.
        if (UIWindowLobby* lobby = UIManager::Instance()->OpenModalWindow<UIWindowLobby>())
            lobby->SetChangeSceneEvent(ChangeStageScneneCallback, ChangeLoginScneneCallback);
        SoundManager::PlaySound(kCalmMusic);

        // With the loading window gone, a plain fade in is enough. While it still covers the
        // screen, it has to be taken away in the dark, or the player would see the lobby jump into
        // view. `LobbyEnterShowUI` belongs to both ways, but in the second it must wait until the
        // cover is gone.
        if (UIWindowLoading::IsEnded()) {
            UIFade::FadeIn(kFadeInSeconds);
            LobbyEnterShowUI();
        } else {
            const auto whenDark = [] {
                UIWindowLoading::End();
                LobbyEnterShowUI();
                StartUnloadingUnusedAssets();
            };
            UIFade::FadeInOut(DuringThisVisit(whenDark), kQuickFadeSeconds);
        }
        WorldManager::Instance()->OnEnterLobby();
    }

    /// Reading the next stage's levels now brings their files into memory.
    static void PreLoadingLastSelectStageData() {
        // There may be no row for the best stage, and then nothing is read ahead.
        const auto map = TableStore::GetNullableData<StageMapTable>(CachingManager::Instance()->GetBestStageNormal());
        if (!map) return;
        for (const int levelId : map->mapId) {
            // The level itself is dropped. One that can't be read only gives a warning, and the
            // others are still read.
            if (const Result<Level> level = LoadLevelFile(levelId); !level) LogWarning("{}", level.Reason());
        }
    }

    static Routine UploadSave() {
        // The upload is the manager's, so that it goes on if the player leaves for a stage.
        co_await GameSceneManager::Instance()->StartRoutine(SaveSync::RequestWriteCacheWithUpload());
        CachingManager& save = *CachingManager::Instance();
        // The time zone is sent only if the server holds another, and only after the save has gone
        // up.
        if (!save.IsEqualServerTimeZone()) RequestUserTimeZone(save.GetTimeZone(), {});
        co_await NextFrame();
    }

    /// What the player does in the lobby must not wait for the next stage: they may take up another device before that.
    static Routine UploadInPauses() {
        constexpr float kPauseSeconds = 10;
        const auto isTouched = [] { return !Input::Get().Touches().empty(); };
        Deadline pause;
        // Each look that finds a finger down moves the deadline to ten seconds from then. If the
        // last touch is seen at 104 s, the upload is asked for at 114 s, however many touches came
        // before. Real time is used, since the game's own can stand still.
        const auto isPause = [&] {
            if (isTouched()) pause = Clock::Get().After(kPauseSeconds, Time::Real);
            return Clock::Get().Reached(pause);
        };
        for (;;) {
            // Waits for a touch first, so a lobby that nobody touches sends nothing after the
            // upload on entry.
            co_await Until(isTouched);
            co_await Until(isPause);
            SaveSync::RequestUploadDeeds();
        }
    }

    static Routine CatchUpOffline() {
        // The save is written first, whether or not any of the requests below succeeds.
        CachingManager::Instance()->WriteGameCaching(SyncId::Keep);
        co_await NextFrame();
        // The connection is asked for again: it may have been there without a login, or have come
        // back during the last frame.
        if (WebManager::IsConnectServer()) {
            SaveSync::RequestUploadLogs({});
            co_await NextFrame();
        }
        GameAccountManager& account = *GameAccountManager::Instance();
        account.RequestLoginSession();
        // Looked at only after the session has been asked for. The login scene follows only if the
        // answer demands it; otherwise the player stays in the lobby.
        if (GameAccountManager::IsLogout()) {
            account.RequestOfflineOut([](bool mustLogIn) {
                if (mustLogIn) SendLoginScene();
            });
        }
        co_await NextFrame();
    }

    static void ChangeStageScneneCallback() {
        const StageChoice stage = CachingManager::Instance()->GetLastSelectStage();
        // The stage manager is given the choice before the scene changes, so that the stage scene
        // finds it there. The same choice, read once, also makes the stage data, so the two can't
        // differ.
        PuzzleStageManager::Instance()->Select(stage);
        UIWindowSceneLoading::Show(); // Before the fade lifts.
        GameSceneManager::Instance()->ChangeScene(GameSceneType::StageScene,
                                                  StageData::ForStage(stage.mode, stage.index));
        UIFade::FadeIn(kQuickFadeSeconds);
    }

    static void ChangeLoginScneneCallback() {
        GameSceneManager::Instance()->ChangeScene(GameSceneType::LoginScene, StageData::For(GameSceneType::LoginScene));
    }
};

} // namespace

std::unique_ptr<GameScene> MakeLobbyScene() {
    return std::make_unique<LobbyScene>();
}

} // namespace game
