#include "app/StartUp.h"
#include "engine/core/Assets.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/browser/PageText.h"
#include "engine/device/Device.h"
#include "engine/net/Transport.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Fonts.h"
#include "engine/ui/UIRoot.h"
#include "game/assets/SoundManager.h"
#include "game/packages/Folders.h"
#include "game/packages/PackageList.h"
#include "game/patch/PatchManager.h"
#include "game/protocol/Frames.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIBaseWindow.h"

#include <emscripten/em_js.h>
#include <emscripten/emscripten.h>

#include <random>

namespace app {
namespace {

using namespace engine;

// clang-format off
EM_JS(char*, AskOrigin, (), { return stringToNewUTF8(location.origin); });
/// Tries until the file is there.
EM_JS(void, FetchMusic, (const char* file), {
    const path = UTF8ToString(file);
    const ask = () => fetchMusic().then(music => FS.writeFile(path, music), () => setTimeout(ask, 5000));
    ask();
});
/// Then the music would take ten seconds or more.
EM_JS(bool, IsLineSlow, (), {
    return performance.getEntriesByType("resource").some(file => file.duration > 30e3);
});
EM_JS(bool, HasManyLetters, (), { return startPack.hasManyLetters; });
EM_JS(bool, IsForDeveloper, (), { return location.hash === "#developer"; });
/// Once its pictures are decoded, and the next turn has drawn them.
EM_JS(void, ShowGame, (), {
    const nextTurn = () => new Promise(requestAnimationFrame);
    PagePictures.decoded.then(nextTurn).then(nextTurn).then(() => PageCover.end());
});
EM_JS(void, TellWhyNothingIsShown, (), { PageWindow.hearRefusal(); });
EM_JS(void, AddPageFont, (const char* name, const char* bytes, size_t size), {
    document.fonts.add(new FontFace(UTF8ToString(name), HEAPU8.slice(bytes, bytes + size)));
});
EM_JS(bool, AreDownloadsBack, (), { return PageDisk.areDownloadsBack; });
EM_JS(void, KeepDeviceId, (const char* id), { PageDevice.keep(UTF8ToString(id)); });
// clang-format on

/// Browsers are silent until the first tap, so the title doesn't wait for its music. Nor do the packages on a slow
/// line, and the lobby has them all.
Routine PlayMusicOnceItIsHere() {
    const Path file = game::ContentFolders().front() / game::kBuiltInMusic;
    co_await Until([] { return game::SoundManager::Instance()->LacksMusic(); });
    const auto isInLobby = [] {
        return game::GameSceneManager::Instance()->GetCurSceneType() == game::GameSceneType::LobbyScene;
    };
    if (IsLineSlow()) co_await Until(isInLobby);
    std::filesystem::create_directories(file.parent_path());
    FetchMusic(file.c_str());
    co_await Until([&] { return std::filesystem::exists(file); });
    game::SoundManager::Instance()->PlayMissingMusic();
}

/// The page goes on when `main` has returned, and ends without a word, so the game is never taken down.
Result<> Play() {
    static Options options;
    const std::string origin = TakeText(AskOrigin());
    options.player = "/player";
    options.seed = std::random_device()();
    options.zips = true;
    options.developer = IsForDeveloper();

    static Result<std::unique_ptr<Window>> window = OpenWindow(options);
    if (!window) return window.Why();
    EngineOptions engineOptions = options.ForEngine(EngineOptions::Mode::Windowed);
    engineOptions.packedFolders.clear(); // The page's folders hold nothing but what is needed before the packages.
    static const Engine engine(std::move(engineOptions));
    PrepareDevice(options);
    KeepDeviceId(Device::Get().Facts().id.c_str());
    ShowSplash();
    if (Result<> shown = (*window)->ShowPicture(); !shown) return shown;
    ShowGame();
    UseServer(MakeSystemTransport(), origin);
    game::PatchManager& patch = *game::PatchManager::Instance();
    patch.FetchBuiltInFrom(origin + std::string(game::kBuiltInPackages),
                           HasManyLetters() ? game::Letters::Many : game::Letters::Few);
    patch.WaitForDownloads(AreDownloadsBack);
    patch.AskForAllAtOnce();
    StartUp(options);
    static RoutineOwner routines;
    routines.Start(PlayMusicOnceItIsHere());
    return (*window)->Run();
}

} // namespace
} // namespace app

int main() {
    const engine::Result<> begun = app::Play();
    if (begun) return 0;
    engine::Log(engine::LogLevel::Error, begun.Reason());
    app::TellWhyNothingIsShown();
}

// What the page calls, to speak for a game that stands still.
extern "C" {

/// The picture of the start, alone.
EMSCRIPTEN_KEEPALIVE void PageShowSplash() {
    for (auto* window : engine::UIRoot::Get().Object().FindAllBelow<game::UIBaseWindow>(engine::Inactive::Skip))
        window->Object().SetActive(false);
    app::ShowSplash();
}

/// Wants the name of a `TextId`. The text is good until the next call.
EMSCRIPTEN_KEEPALIVE const char* PageText(char* name) {
    static std::string text;
    text = game::TextTables::GetText(engine::ParseEnum<game::TextId>(engine::TakeText(name)).value());
    return text.c_str();
}

/// Gives the page the fonts of the player's language, as "Title" and "Description".
EMSCRIPTEN_KEEPALIVE void PageFonts() {
    game::LocailManager::Instance()->LoadResourceFont(); // The game may not have come so far.
    for (const engine::FontRole role : {engine::FontRole::Title, engine::FontRole::Description}) {
        const std::string_view font = engine::Fonts::Get().ChainOf(role).First()->Name();
        if (const auto bytes = engine::Assets::Get().Read(fmt::format("fonts/{}.otf", font)))
            app::AddPageFont(std::string(engine::EnumName(role)).c_str(), bytes->data(), bytes->size());
    }
}
}
