/*
 * Keeps a shield count and shows it as text that pulses when the count changes. Both `InitShield`
 * and `UpdateShield` go through `Show`, which stores the number and ends a pulse still running.
 */
#include "game/puzzle/board/tiles/TileTextRenderer.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

DESCRIBE(TileTextRenderer) {}

void TileTextRenderer::CheckTemplate(std::vector<std::string>& complaints) const {
    if (!Object().Find<TextRenderer>()) complaints.emplace_back("it needs a TextRenderer on its object.");
}

TextRenderer& TileTextRenderer::Text() const {
    return Object().Get<TextRenderer>();
}

void TileTextRenderer::InitShield(const Tile& tile, int shield) {
    Object().SetActive(shield > 0);
    mShield = shield;
    if (shield < 1) return;
    Show(shield);
    SetSortingOrder(tile.GetLayerSortingOrder());
    SetSortingLayer(tile.GetSortingLayerID());
}

void TileTextRenderer::UpdateShield(int shield, AtZero atZero) {
    constexpr float kPulseSeconds = 0.16f;
    Show(shield);
    TweenScale(Object(), {2, 2}, kPulseSeconds).With(Ease::QuadInOut).Loop(2, Looping::PingPong).Then([this, atZero] {
        // Reads `mShield` when the pulse ends, not the number it began with.
        if (atZero == AtZero::Hides) Object().SetActive(mShield > 0);
    });
}

void TileTextRenderer::Show(int shield) {
    mShield = shield;
    // A pulse cut short would leave the text enlarged, so the scale goes back to 1 before the next
    // begins.
    KillTweens(Object());
    Object().SetScale(1);
    Text().SetText(std::to_string(shield));
}

void TileTextRenderer::SetSortingOrder(int order, Order how) {
    constexpr int kLift = 19;
    Text().SetOrder(how == Order::Exactly ? order : order + kLift);
}

} // namespace game
