#pragma once

#include "engine/ui/ScrollView.h"
#include "game/frame/Game.h"

namespace game {

// Each brings a point of the world to the middle of the view. `onFinished` is dropped if a finger or another
// spring takes over first.

/// Scrolls the world point to the middle of the view, but not past the ends of the content.
void ScrollToTarget(Ref<ScrollView> view, Vec2 target, Arrive arrive, std::function<void()> onFinished = {});
/// Even if that pulls an end of the content into the view.
void ScrollToTargetDontConstrain(Ref<ScrollView> view, Vec2 target, Arrive arrive,
                                 std::function<void()> onFinished = {});

} // namespace game
