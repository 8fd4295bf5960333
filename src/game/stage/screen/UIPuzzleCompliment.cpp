/*
 * Hides all praise banners, then plays the voice and switches on the banner for the given grade,
 * so that at most one shows at a time.
 */
#include "game/stage/screen/UIPuzzleCompliment.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/tables/rows/BlockRows.h"

namespace game {
namespace {

/// From `Good` to `Awesome`.
constexpr std::array kVoices{10302, 10303, 10301, 10300};

} // namespace

DESCRIBE(UIPuzzleCompliment) {
    FIELD(mComplimentGroup);
}

void UIPuzzleCompliment::PlayAnimation(ComplimentType type) {
    StopAnimation();
    if (type == ComplimentType::None) return;
    // `Good` gives 0. The result indexes voices and banners alike, so both must keep the enum's
    // order.
    const int banner = static_cast<int>(type) - static_cast<int>(ComplimentType::Good);
    SoundManager::PlaySound(kVoices[banner]);
    mComplimentGroup[banner]->SetActive(true);
}

void UIPuzzleCompliment::StopAnimation() {
    for (const Link<SceneObject>& banner : mComplimentGroup) banner->SetActive(false);
}

} // namespace game
