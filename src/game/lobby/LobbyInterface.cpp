/*
 * Fades a window's panels in or out by a count of those who want it away. `Leave` and `Return`
 * change the count, and `FadeInOrOut` then sends each panel towards 1 or 0.
 */
#include "game/lobby/LobbyInterface.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Panel.h"
#include "game/lobby/LobbyAway.h"

namespace game {
namespace {

void SetAlpha(Panel& part, float alpha) {
    part.SetAlpha(alpha);
    part.Object().SetActive(alpha > 0);
}

} // namespace

DESCRIBE(LobbyInterface) {
    FIELD(mInterface);
}

void LobbyInterface::Leave() {
    ++mAways;
    FadeInOrOut();
}

void LobbyInterface::Return() {
    --mAways;
    FadeInOrOut();
}

void LobbyInterface::FadeInOrOut() const {
    for (const Link<Panel>& part : mInterface) FadePart(*part, IsWanted() ? 1 : 0);
}

void LobbyInterface::FadePart(Panel& part, float alpha) {
    // The new fade starts from the alpha reached so far; the old one must end first, or both would
    // write to the panel.
    KillTweens(part);
    TweenValue(part, part.Alpha(), alpha, LobbyAway::kFadeSeconds, [&part](float now) {
        SetAlpha(part, now);
    }).In(Time::Real);
}

void LobbyInterface::HideAtOnce() const {
    for (const Link<Panel>& part : mInterface) {
        // A fade still running would bring the panel back.
        KillTweens(*part);
        SetAlpha(*part, 0);
    }
}

} // namespace game
