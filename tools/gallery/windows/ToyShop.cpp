/*
 * Shows the window of a toy shop that stands in the player's town, with a chosen list of offers.
 * The shop and its stock are written into the save, the world is set from it, and then the window
 * opens by the shop's id.
 */
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowShopBuild.h"

namespace gallery {
namespace {

using namespace game;

constexpr int64_t kShop = 7;
constexpr int kToyShop = 101;

void OpenToyShop(std::vector<RandomShopSellItemData> offers) {
    GamePlayFile& save = CachingManager::Instance()->GameCache();
    const int64_t thisMorning = TimeManager::Now() - 5000;
    // The building and its stock are stored under the same id, which the window is opened with, so
    // all three must agree.
    save.worldCache.buildings[kShop] = {.id = kShop, .type = kToyShop, .lv = 1, .p = 1001, .d = 1};
    save.randomShopCache.randomShops[kShop] = {
        .id = kShop, .refreshTime = thisMorning, .refreshCount = 1, .shopList = std::move(offers)};
    WorldManager::Instance()->SetMyWorld();
    Open<UIWindowShopBuild>({kShop});
}

// clang-format off
const WindowSamples kSamples("ToyShop", {
    {"UIWindowShopBuild", "", BackKey::Closes, [] { OpenToyShop({{0, 101}, {1, 102}, {0, 105}, {0, 107}}); }},
    {"UIWindowShopBuild", "three offers", BackKey::Closes, [] { OpenToyShop({{0, 103}, {0, 104}, {0, 108}}); }},
});
// clang-format on

} // namespace
} // namespace gallery
