/*
 * Collects the samples of all features in one register and takes their pictures. Each
 * WindowSamples object enters itself when it is made, and All and Of read from there. For a sheet,
 * every matching sample goes through PictureOf, which resets the game with ClearSample, opens the
 * window, lets it settle and takes the picture.
 */
#include "gallery/WindowSamples.h"

#include "app/standins/AdStandIn.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "game/ads/AdManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/NewAccount.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "script/Player.h"

namespace gallery {

using namespace game;

namespace {

// The list lives inside the function because the samples are made at namespace scope in several
// files, in no fixed order: the first to register creates it. It holds bare pointers, so a
// registered object must last as long as the program.
std::vector<const WindowSamples*>& Register() {
    static std::vector<const WindowSamples*> features;
    return features;
}

/// Who has just logged in, on a server that shows advertisements.
void BecomeNewPlayer() {
    LoginState::Set({.loggedIn = true});
    TimeManager::Instance()->SetRealServerTime(TimeManager::DeviceTime());
    AdManager::Instance()->Initialize(std::make_unique<AdStandIn>(AdStandInMode::Fills));
    CachingManager& save = *CachingManager::Instance();
    save.GameCache() = {NewAccount(*GameTableManager::Instance()->AccountConf(), TimeManager::DeviceTime())};
    save.DirtyCaching();
    save.ExpireDataInitialize();
}

Result<Image> PictureOf(const WindowSample& sample, int64_t time) {
    constexpr int kHeight = 640;
    // Each sample starts at the same moment, however long the ones before it took.
    Clock::Get().PretendUtc(time);
    ClearSample();
    sample.open();
    player::Wait(sample.settleSeconds);
    const Result<Image> picture = player::TakePicture();
    if (!picture) return picture.Why();
    // Multiplies before it divides, as whole numbers would lose the ratio: 1080 by 1920 becomes
    // 1080 * 640 / 1920 = 360 wide.
    return picture->Resized(picture->width * kHeight / picture->height, kHeight);
}

} // namespace

std::string WindowSample::Title() const {
    return variant.empty() ? std::string(window) : fmt::format("{}: {}", window, variant);
}

UIBaseWindow* WindowSample::FindShown() const {
    return UIManager::Instance()->FindTopUI(
        [this](UIBaseWindow& shown) { return shown.Type().name == window && !shown.IsClose(); });
}

WindowSamples::WindowSamples(std::string_view feature, std::vector<WindowSample> samples)
    : mFeature(feature), mSamples(std::move(samples)) {
    // Keeps the register sorted by feature, whatever the order of registering. Equal names stay in
    // the order in which they came.
    Register().insert(std::ranges::upper_bound(Register(), feature, {}, &WindowSamples::Feature), this);
}

std::span<const WindowSamples* const> WindowSamples::All() {
    return Register();
}

std::vector<const WindowSample*> WindowSamples::Of(std::string_view window) {
    std::vector<const WindowSample*> found;
    for (const WindowSamples* feature : All()) {
        for (const WindowSample& sample : feature->Samples()) {
            if (sample.window == window) found.push_back(&sample);
        }
    }
    return found;
}

void ClearSample() {
    UIManager::Instance()->RemoveAllUI();
    UIManager::Instance()->SetQuitDialogLocked(false);
    UIIndicator::SetIndicator(false);
    for (SceneObject& root : World::Get().Roots()) {
        if (!root.SurvivesSceneChange()) root.Destroy();
    }
    Clock::Get().SetTimeScale(1);
    // Starts the same seed over, so a sample's chance doesn't depend on what was drawn before it.
    Chance::Get().Reseed(Chance::Get().Seed());
    BecomeNewPlayer();
}

Result<Image> WindowsSheet(std::string_view words) {
    constexpr size_t kPicturesInRow = 6;
    const int64_t time = Clock::Get().UtcMilliseconds();
    std::vector<std::vector<Image>> rows;
    for (const WindowSamples* feature : WindowSamples::All()) {
        for (const WindowSample& sample : feature->Samples()) {
            // Looks in text such as "Shop UIGiftPopup: three gifts", so words may span feature and
            // title. Letter case counts, and empty words match every sample.
            if (fmt::format("{} {}", feature->Feature(), sample.Title()).find(words) == std::string::npos) continue;
            Result<Image> picture = PictureOf(sample, time);
            if (!picture) return picture.Why();
            // Thirteen pictures make rows of six, six and one.
            if (rows.empty() || rows.back().size() == kPicturesInRow) rows.emplace_back();
            rows.back().push_back(std::move(*picture));
        }
    }
    ClearSample();
    if (rows.empty()) return Fail("No window has a sample with \"{}\" in its name.", words);
    return player::Sheet(rows);
}

} // namespace gallery
