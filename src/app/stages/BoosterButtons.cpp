/*
 * Mirrors in the interface which booster the player holds. A tap goes through `Choose` to the
 * `Casting`, which alone decides what is in hand; `LateUpdate` reads that back and calls `Show`
 * when it differs from `mShown`. A tool put down or used up elsewhere is therefore shown just like
 * one chosen here.
 */
#include "app/stages/BoosterButtons.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "game/frame/Motion.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"

namespace app {
namespace {

constexpr std::array kAdvice{TextId::AimHammer, TextId::AimBomb, TextId::AimBrush};
/// The buttons that are not in hand step back.
constexpr Color kShaded{0.66f, 0.62f, 0.84f};

} // namespace

DESCRIBE(BoosterButtons) {
    FIELD(mButtons);
    FIELD(mCross);
    FIELD(mAdvice);
    FIELD(mAdviceText);
    OPERATION(Choose);
}

void BoosterButtons::Choose(int tool) {
    if (mCasting) mCasting->Choose(static_cast<Tool>(tool));
}

void BoosterButtons::LateUpdate() {
    const std::optional<Tool> inHand = mCasting ? mCasting->ToolInHand() : std::nullopt;
    if (std::exchange(mShown, inHand) != inHand) Show(inHand);
}

void BoosterButtons::Show(std::optional<Tool> inHand) {
    for (size_t i = 0; i < mButtons.size(); ++i) {
        // With tool 1 in hand, buttons 0 and 2 are shaded and 1 has the default colour; with none
        // in hand, all return to it.
        const Color color = inHand && *inHand != static_cast<Tool>(i) ? kShaded : Color();
        mButtons[i]->Object().ForEachBelow<Picture>(Inactive::Include, [color](Picture& picture) {
            TweenColor(picture, color, motion::kDim.seconds).Exclusive();
        });
    }
    mCross->SetActive(inHand.has_value());
    mAdvice->SetActive(inHand.has_value());
    if (!inHand) return;

    const auto index = static_cast<size_t>(*inHand);
    mCross->SetPosition(mButtons[index]->Object().Position());
    mAdviceText->SetText(GameTableManager::GetText(kAdvice[index]));
    motion::Swell(*mCross);
    motion::Swell(*mAdvice);
}

} // namespace app
