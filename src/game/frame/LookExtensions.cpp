/*
 * Sets animator parameters and shifts looping states to a share of their length.
 */
#include "game/frame/LookExtensions.h"

#include "engine/motion/Animator.h"

namespace game {

void SetIntegerEvent(Ref<Animator> animator, std::string_view name, int value) {
    if (animator) animator->SetInteger(name, value);
}

void SetBoolEvent(Ref<Animator> animator, std::string_view name, bool value) {
    if (animator) animator->SetBool(name, value);
}

void SetTimeForCurrentClip(Ref<Animator> animator, float fraction) {
    const AnimationState* state = animator ? animator->CurrentState() : nullptr;
    // A state that doesn't loop stays where it is; a share outside 0 to 1 is clamped.
    if (state && state->loops) animator->Play(state->name, Clamp01(fraction));
}

} // namespace game
