/*
 * Throws a piece along an arc that peaks just above its goal, shrinking it on the way. Move lifts
 * the piece above the board and starts the routine, which waits, flies the arc, restores the size
 * and then calls back.
 */
#include "game/stage/screen/spare/GoalMovement.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/motion/Tweens.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {
namespace {

/// How far the arc's top lies above the goal.
constexpr float kOvershoot = 0.01f;

} // namespace

DESCRIBE(GoalMovement) {}

void GoalMovement::Move(Vec2 goalPosition, std::function<void()> callback) {
    LiftAboveBoard();
    StartRoutine(Throw(goalPosition, std::move(callback)));
}

Routine GoalMovement::Throw(Vec2 goal, std::function<void()> callback) {
    const Vec2 start = Object().Position();
    const Vec2 startScale = Object().Scale();
    if (Tile* tile = Object().Find<Tile>()) tile->PlayAnimation(BlockAnimType::Goal);
    co_await Seconds(mGoalDelay);

    const float height = std::max(goal.y - start.y, 0.0f) + kOvershoot;
    // The random factor varies the flight. For a goal 2 above the start and a factor of 4, height
    // is 2.01, gravity about 12.56 and the launch speed about 7.11.
    const float gravity = static_cast<float>(Chance::Get().Looks().Range(3, 5)) * height / (mTime * mTime);
    const float upwards = std::sqrt(2 * height * gravity);
    // The time to the top plus the time of the fall to the goal: in that example 0.57 + 0.04, so
    // about 0.61 seconds.
    const float seconds = (upwards + std::sqrt(2 * gravity * (start.y + height - goal.y))) / gravity;
    // The lower bound keeps the division below from being by zero when the piece starts on its
    // goal.
    const float wholeWay = std::max(Distance(start, goal), kOvershoot);
    const auto show = [=, this](float time) {
        const Vec2 place{Lerp(start.x, goal.x, time / seconds), start.y + (upwards - gravity * time / 2) * time};
        Object().SetPosition(place);
        // The size follows the distance still to go: halfway there, a scale of 1 has become 0.735.
        // The clamp holds the starting size if the arc leads further away than the start was.
        Object().SetScale(Lerp(startScale, startScale * mGoalScale, Clamp01(1 - Distance(place, goal) / wholeWay)));
    };
    co_await TweenValue(*this, 0.0f, seconds, seconds, show).With(Ease::Linear);
    Object().SetScale(startScale);
    if (callback) callback();
}

} // namespace game
