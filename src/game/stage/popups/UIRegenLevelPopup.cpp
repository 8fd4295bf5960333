/*
 * Shows a text with running dots while the board is shuffled. OpenPopup starts the text and, 0.1
 * seconds later, lets the board begin through onOpened. CloseTrigger starts the closing motion,
 * stops the dots and closes the popup 0.2 seconds later.
 */
#include "game/stage/popups/UIRegenLevelPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/assets/SoundManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

constexpr int kShuffleSound = 10007;
constexpr float kSecondsPerDot = 0.4f;
constexpr float kOpenedDelay = 0.1f;
constexpr float kCloseDelay = 0.2f;

} // namespace

DESCRIBE(UIRegenLevelPopup) {
    FIELD(mTextLabel);
    FIELD(mAnimator);
}

void UIRegenLevelPopup::OpenPopup(Callback onOpened, Callback onClose) {
    OpenPopup(std::move(onClose));
    mOnOpened = std::move(onOpened);
    mAnimateTextRoutine = StartRoutine(AnimateText());
    SoundManager::PlaySound(kShuffleSound);
    StartRoutine(TellOpenedSoon());
}

void UIRegenLevelPopup::CloseTrigger() {
    mAnimator->SetTrigger("Close");
    mAnimateTextRoutine.Stop();
    StartRoutine(CloseSoon());
}

void UIRegenLevelPopup::InActive() {
    // The back key can be quicker than `TellOpenedSoon`, and the stage waits for that call.
    const Callback onOpened = std::exchange(mOnOpened, {});
    UIBasePopup::InActive();
    // Called after the base class, so the popup has gone through its own InActive before the board
    // begins.
    if (onOpened) onOpened();
}

Routine UIRegenLevelPopup::AnimateText() {
    constexpr size_t kMostDots = 3;
    // Runs 1, 2, 3 and again 1, as 3 % 3 + 1 is 1. The loop has no end of its own; CloseTrigger
    // stops it by its handle.
    for (size_t dots = 1;; dots = dots % kMostDots + 1) {
        SetText(mTextLabel, std::string(TextTables::GetText(TextId::Shuffling)).append(dots, '.'));
        co_await Seconds(kSecondsPerDot);
    }
}

Routine UIRegenLevelPopup::TellOpenedSoon() {
    co_await Seconds(kOpenedDelay);
    // Emptied as it is taken, so onOpened runs once, here or in InActive, whichever comes first.
    if (const Callback onOpened = std::exchange(mOnOpened, {})) onOpened();
}

Routine UIRegenLevelPopup::CloseSoon() {
    co_await Seconds(kCloseDelay);
    ClosePopup();
}

} // namespace game
