/*
 * Takes the game from a window to its first scene in separate steps, which share the `Options` and
 * the managers' single instances. `OpenWindow` comes before the engine is made, the others need
 * the engine. `PrepareDevice` goes before `ShowSplash`, and `UseServer`, if wanted, before
 * `StartUp`, which runs the managers, adds the scenes and changes to the first.
 */
#include "app/StartUp.h"

#include "app/AppServices.h"
#include "app/DeveloperTools.h"
#include "app/Watchman.h"
#include "app/scenes/Scenes.h"
#include "app/scenes/UIWindowSplash.h"
#include "app/standins/AdStandIn.h"
#include "app/standins/AnalyticsFile.h"
#include "app/standins/SignInStandIn.h"
#include "app/standins/StoreStandIn.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "game/ads/AdManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/DLogger.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/SystemManager.h"
#include "game/net/WebManager.h"
#include "game/packages/AssetBundleManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/video/MoviePlayerManager.h"

namespace app {

using namespace game;

Result<std::unique_ptr<Window>> OpenWindow(Options& options) {
    auto window = Window::Open("Lumi’s Loft", options.width, options.height);
    if (!window)
        return Fail("{}; take pictures instead with ./play --script FILE (see ./play --help).", window.Reason());
    // The window may get another size than was asked for. `ForEngine` copies width and height, so
    // it has to be called after this.
    std::tie(options.width, options.height) = (*window)->Size();
    return window;
}

void PrepareDevice(const Options& options) {
    DLogger::ShowDebugLines(options.developer);
    // The setting belongs to no engine, so it is put back on at the end and this run's choice
    // doesn't carry over to the next engine.
    Engine::Get().AtQuit([] { DLogger::ShowDebugLines(true); });
    // Phones longer than 1:2 have a notch, and so we pretend one.
    constexpr float kNotch = 96;
    Screen& screen = Screen::Get();
    // The comparison is strict: 1080x2160 has no notch, 1080x2340 has one of 96.
    screen.SetNotch(screen.Height() > 2 * screen.Width() ? kNotch : 0);
    for (const auto& [fact, value] : options.deviceFacts) {
        if (const Result<> done = Device::Get().Override(fact, value); !done) LogError("--device: {}", done.Reason());
    }
    AssetBundleManager::Instance()->Initialize(options.zips ? PackageForm::Zips : PackageForm::Folders);
    // Loaded this early because the splash is shown before the managers start.
    AssetBundleManager::Instance()->LoadFileAssetBundle("fonts");
}

void ShowSplash() {
    UIWindowSplash::Show();
}

void UseServer(std::shared_ptr<Transport> transport, std::string_view address) {
    const bool isWhole = !Address::Of(address).scheme.empty();
    GameConfiguration::Current().SetRepository(isWhole ? std::string(address) : fmt::format("http://{}", address));
    Network::Get().Install(std::move(transport));
}

// Goes by the folder of local data, so it tells the truth only until something has been written
// there.
bool IsNewInstall() {
    std::error_code missing;
    return !std::filesystem::exists(Engine::Get().PlayerFolder() / Device::kLocalFolder, missing);
}

void StartManagers(const Options& options) {
    // Has to stay first: once a manager has written to the local folder, a new install would pass
    // for an old one.
    if (IsNewInstall()) LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_NEW_USER, true);
    GameConfiguration::Current().Initialize();
    LogManager::Install(MakeAnalyticsFile("analytics"));
    UISignInStandIn::Install();
    UIStoreStandIn::Install();
    UIServices::Install(std::make_unique<AppServices>());

    // The result isn't used. The call is here to have the manager exist from this point of the
    // order on.
    GameSceneManager::Instance();
    SystemManager::Instance()->Initialize();
    GameTableManager::Instance()->Initialize();
    // Set before the tables are loaded below, so that it already holds for that loading.
    if (GameConfiguration::IsProductionEnv()) GameTableManager::Instance()->SetManner(TableStore::Manner::Silent);
    UIManager::Instance()->Initialize();
    UIIndicator::Instance();
    SoundManager::Instance()->Initialize();
    LocailManager::Instance()->Initialize();
    GameTableManager::Instance()->LoadResourcesTables().Finish(); // The link may have a dialog to show at once.
    WebManager::Instance()->Initialize();
    PuzzleStageManager::Initialize();
    EffectManager::Instance()->Initialize();
    LogManager::Instance()->Initialize();
    TutorialManager::Instance()->Initialize();
    MoviePlayerManager::Instance()->Initialize();
    AdManager::Instance()->Initialize(std::make_unique<AdStandIn>(options.ads));

    // The watchman adds handlers and asks several managers in its updates and events, so it
    // follows them.
    StartWatchman();
    if (options.developer) StartDeveloperTools();
}

void AddScenes() {
    for (const auto make : {MakeStartScene, MakeLoginScene, MakePatchScene, MakeLobbyScene, MakeStageScene})
        GameSceneManager::Instance()->AddScene(make());
}

// The change of scene comes last, as it needs the start scene to have been added, and the scenes
// rely on the managers.
void StartUp(const Options& options) {
    StartManagers(options);
    AddScenes();
    GameSceneManager::Instance()->ChangeScene(GameSceneType::StartScene, std::nullopt);
}

} // namespace app
