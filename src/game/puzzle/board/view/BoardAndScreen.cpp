/*
 * Carries a point from one camera's world to the other's through the screen position that both
 * share. The two directions use one helper with the cameras swapped.
 */
#include "game/puzzle/board/view/BoardAndScreen.h"

#include "engine/ui/TouchRouter.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {
namespace {

Vec2 Carry(Vec2 point, const Camera* from, const Camera* to) {
    return from && to ? to->ScreenToWorld(from->WorldToScreen(point)) : point;
}

} // namespace

Vec2 PuzzleBoardToUIScreenPoint(Vec2 point) {
    return Carry(point, PuzzleCamera::Instance(), TouchRouter::FindCamera());
}

Vec2 UIScreenToPuzzleBoardPoint(Vec2 point) {
    return Carry(point, TouchRouter::FindCamera(), PuzzleCamera::Instance());
}

} // namespace game
