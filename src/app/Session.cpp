/*
 * Builds an engine and brings it, all within the constructor, to the gallery or to the list of
 * stages. The engine is made in the initialiser list, because the body uses `Screen`, `Device` and
 * `Audio`, which belong to it. Notch and device facts are set before the start picture goes up,
 * and the content starts loading only after that.
 */
#include "app/Session.h"

#include "app/DeveloperTools.h"
#include "app/Folders.h"
#include "app/StartContent.h"
#include "app/StartPicture.h"
#include "app/stages/StageList.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "gallery/Gallery.h"
#include "game/puzzle/board/level/LevelDrawing.h"

namespace app {

using namespace engine;

namespace {

/// Phones longer than 1:2 have a notch, and so we pretend one.
void PretendNotch() {
    constexpr float kNotch = 96;
    Screen& screen = Screen::Get();
    // Sets 0 as well, for a screen of 1080x1920, say, where 1920 is below 2160.
    screen.SetNotch(screen.Height() > 2 * screen.Width() ? kNotch : 0);
}

void OpenStages(const Path& levelFile) {
    StageList& list = StageList::Open();
    if (levelFile.empty()) return;
    Result<Level> level = ReadLevelFromDisk(levelFile);
    // A level that can't be read isn't dropped: `Play` gets the reason in place of a plan.
    list.Play(level ? Result<RoundPlan>(RoundPlan::ForLevel(std::move(*level))) : level.Why());
}

} // namespace

Session::Session(const Options& options, EngineOptions::Mode mode, const std::function<void()>& beforeLoading)
    : mEngine({.mode = mode,
               .screenWidth = options.width,
               .screenHeight = options.height,
               .seed = options.seed.value_or(1),
               .contentFolders = ContentFolders(),
               .packedFolders = options.zips ? PackedFolders() : std::vector<std::string>(),
               .playerFolder = options.player}) {
    PretendNotch();
    for (const auto& [fact, value] : options.deviceFacts) {
        // A fact that the device refuses is logged, and the run goes on without it.
        if (const Result<> done = Device::Get().Override(fact, value); !done) LogError("--device: {}", done.Reason());
    }
    if (options.zips) StartContent::Instance()->OpenFonts(game::PackageForm::Zips);
    ShowStartPicture();
    // The default is an empty function, and calling that would throw.
    if (beforeLoading) beforeLoading();

    StartContent::Instance()->Start();
    if (mode == EngineOptions::Mode::Windowed) Audio::Get().Preload();
    if (options.developerTools) StartDeveloperTools();
    if (options.gallery) gallery::Open(options.page);
    else OpenStages(options.level);
}

} // namespace app
