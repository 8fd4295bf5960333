#pragma once

// Shortcuts for what is seen. Given a null or destroyed animator or object, each does nothing.

#include "game/frame/ObjectExtensions.h"

namespace engine {
class Animator;
}

namespace game {

void SetIntegerEvent(Ref<Animator> animator, std::string_view name, int value);
void SetBoolEvent(Ref<Animator> animator, std::string_view name, bool value);
/// Moves a looping state to this share of its length, so that equal things don't move in step.
void SetTimeForCurrentClip(Ref<Animator> animator, float fraction);

} // namespace game
