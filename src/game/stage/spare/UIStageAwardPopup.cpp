/*
 * Opens the banner with its expression and two sounds, and closes it 1.8 seconds later.
 */
#include "game/stage/spare/UIStageAwardPopup.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/view/StageEvents.h"

namespace game {
namespace {

constexpr float kSecondsShown = 1.8f;
constexpr int kBannerSound = 800;
constexpr int kWinSound = 10022;

} // namespace

DESCRIBE(UIStageAwardPopup) {}

void UIStageAwardPopup::OpenPopup(Callback onClose) {
    UIEvent::SendExpression(ExpressionAni::PROGRESS);
    // The base takes the callback before the timer starts, so it is in place by the time
    // ClosePopup runs.
    UIBasePopup::OpenPopup(std::move(onClose));
    SoundManager::PlaySound(kBannerSound);
    SoundManager::PlaySound(kWinSound);
    StartRoutine(CloseLater());
}

Routine UIStageAwardPopup::CloseLater() {
    co_await Seconds(kSecondsShown);
    ClosePopup();
}

} // namespace game
