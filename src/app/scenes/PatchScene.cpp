#include "app/scenes/Scenes.h"
#include "game/ads/AdManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/PackageList.h"
#include "game/patch/PatchManager.h"
#include "game/patch/UIWindowLoading.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/scenes/GameSceneManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/StageStart.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// Counts and not times, so that a recorded play finds the same ticks again. Each comes to about 8 ms.
constexpr int kTableStepsPerTick = 12;
constexpr int kSoundsPerTick = 8;
/// After so many rounds the game begins with what there is: all packages of one version, if need be the built-in ones.
constexpr int kRoundsForAPatch = 3;

/// Behind the loading window it brings the content up to date and loads it. It leads to the lobby or, from a title
/// whose player hasn't opened that yet, straight into the next stage; either takes the window away. A lobby that lacks
/// packages is entered through it once more.
class PatchScene final : public GameScene {
public:
    PatchScene() : GameScene(GameSceneType::PatchScene) {}

    Routine EnterScene(std::optional<StageData> lobby) override {
        mIsDetour = lobby.has_value();
        mIsFromTitle = !UIWindowLoading::IsEnded(); // Which shows it itself.
        if (!mIsFromTitle) UIWindowLoading::Show();
        co_await GameScene::EnterScene(std::nullopt);
    }

    Routine ExitScene() override {
        UIManager::Instance()->RemoveUISubTopLayer();
        co_await GameScene::ExitScene();
        CachingManager::Instance()->ExpireDataInitialize();
    }

private:
    std::vector<std::string_view> AtlasesToPreload() const override { return kTitleAtlases; }

    Routine LoadSceneComplete() override {
        ClearFadeOfLastScene();
        co_await GameScene::LoadSceneComplete();
        SoundManager::PlaySound(kTitleMusic);

        PatchManager& patch = *PatchManager::Instance();
        if (mIsDetour) co_await patch.WaitForLackingPackages();
        if (!mIsDetour || patch.LacksPackages()) {
            AssetBundleManager::Instance()->Release();
            UIEvent::Invoke<EventLangueChange>();
            co_await OpenPackages();
            co_await PatchCompleteCoroutine();
        }
        // Whoever closed the game during the first visit goes on with it.
        if (!mIsFromTitle || UIUtils::IsNoticeLobbyOpen() || TutorialManager::DueInLobby()) ChangeLobbyScene();
        else DirectStageStart();
    }

    Routine OpenPackages() const {
        PatchManager& patch = *PatchManager::Instance();
        const bool isForFirstStages =
            mIsFromTitle && CachingManager::Instance()->GetBestClearStageNormal() < kLastFirstStage;
        const PatchExtent extent = isForFirstStages ? PatchExtent::FirstStages : PatchExtent::Everything;
        for (int round = 1;; ++round) {
            co_await patch.PatchChecksumProcess(extent);
            LogManager::SendOnce("A51_Download");
            if (patch.BundleVolume() > 0) {
                co_await patch.PatchAssetDownloadProcess();
                co_await patch.PatchVideoDownloadProcess();
            }
            const bool isLast = round >= kRoundsForAPatch;
            if (isLast || patch.Trouble() == PatchTrouble::None) {
                LogManager::SendOnce("A52_LoadingStart");
                co_await patch.PatchAssetPreloadProcess();
                // Now without the download that couldn't be opened.
                if (isLast && !patch.IsPreloaded()) co_await patch.PatchAssetPreloadProcess();
            }
            if (patch.IsPreloaded()) break;
            // A fresh manifest and the room of old packages mend most, so only a bad connection is told at once.
            if (round > 1 || patch.Trouble() == PatchTrouble::Connection) co_await PatchDownloadError(patch.Trouble());
        }
        LogManager::SendOnce("A53_LoadingEnd");
    }

    static TextId WordsFor(PatchTrouble trouble) {
        switch (trouble) {
        case PatchTrouble::Connection: return TextId::DownloadFailed;
        case PatchTrouble::Storage: return TextId::StorageLow;
        case PatchTrouble::None:
        case PatchTrouble::Content:
        case PatchTrouble::Program: break;
        }
        return TextId::ContentMissing;
    }

    static Routine PatchDownloadError(PatchTrouble trouble) {
        if (trouble == PatchTrouble::Program) {
            ShowErrorPopup(ResponseError::VERSION_WRONG);
            co_await Until([] { return false; }); // Only a newer game gets any further.
        }
        const Ref<UINetworkErrorPopup> popup =
            UINetworkErrorPopup::Open(TextId::DownloadFailedTitle, WordsFor(trouble), TextId::Retry);
        co_await NextFrame();
        co_await Until([popup] { return !popup || popup->IsClose(); });
    }

    static Routine Spread(Routine work, int stepsPerTick) {
        for (int step = 1; work.Step(); ++step) {
            if (step % stepsPerTick == 0) co_await NextFrame();
        }
    }

    static Routine PatchCompleteCoroutine() {
        co_await NextFrame();
        co_await Spread(GameTableManager::Instance()->LoadBundleTables(), kTableStepsPerTick);
        LocailManager::Instance()->LoadFont(LocailManager::Announce::Yes);
        co_await Spread(SoundManager::Instance()->LoadClips(), kSoundsPerTick);
        EffectManager::Instance()->Initialize();
        InAppPurchaseManager::Instance()->Initialize();
        AdManager::Instance()->SetMaxCount();
        CachingManager::Instance()->SetNormalMaxStage();
        CachingManager::Instance()->ReturnHeartOfStage();
    }

    static void ChangeLobbyScene() {
        GameSceneManager::Instance()->ChangeScene(GameSceneType::LobbyScene, StageData::For(GameSceneType::LobbyScene));
    }

    static void DirectStageStart() {
        CachingManager& save = *CachingManager::Instance();
        const auto next = static_cast<int16_t>(save.GetBestStageNormal());
        Send(StageStartMsg{.mode = StageModeType::Normal, .stageId = next});
        save.SetLastSelectStage(StageModeType::Normal, next);

        PuzzleStageManager& stage = *PuzzleStageManager::Instance();
        stage.StageStartUseItemList.clear();
        stage.Select({StageModeType::Normal, next});
        GameSceneManager::Instance()->ChangeScene(GameSceneType::StageScene, DirectStageData(next));
    }

    bool mIsDetour = false; ///< On the way to the lobby.
    bool mIsFromTitle = false;
};

} // namespace

std::unique_ptr<GameScene> MakePatchScene() {
    return std::make_unique<PatchScene>();
}

} // namespace game
