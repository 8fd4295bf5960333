#pragma once

// A tween changes something over time. It starts by itself, in the next tick, from the value that it finds then:
//
//     TweenScale(door, {1, 1}, 0.2f).With(Ease::BackOut).Then([this] { Creak(); });
//     co_await TweenMove(door, {0, 300}, 0.5f);
//
// It ends with its owner, also when that goes back to a pool, but goes on while the owner is merely inactive.
// It ends in the same tick as a routine's wait of the same length, and before that. Tweens.h has the kinds.

#include "engine/core/Routine.h"
#include "engine/motion/Curve.h"

#include <functional>

namespace engine {

enum class Outcome { Pending, Arrived, Cancelled };
/// Whether a tween that is killed stays where it is, or jumps to its end and counts as arrived.
enum class Completion { Skip, Run };
enum class Looping { Restart, PingPong };
constexpr int kForever = -1;

namespace detail {
class TweenState;
}

/// Names a tween. It may be dropped, or kept beyond the end; on an empty or ended one every call does nothing.
class Tween {
public:
    /// What it changes, as far as `Exclusive` cares.
    enum class Channel { Other, Position, Rotation, Scale, Color };
    /// Shows the state at that share of the way, which some curves take beyond 0 and 1.
    using Show = std::function<void(float share)>;

    Tween() = default;
    /// A tween of one's own kind. The owner is an object, a component or a `Lifetime`.
    static Tween Start(Referable& owner, float seconds, Show show, Channel channel = Channel::Other);

    // To be said right at the start.

    /// Instead of `Ease::QuadOut`.
    Tween With(Curve curve) const;
    Tween After(float delaySeconds) const;
    /// Instead of game time.
    Tween In(Time time) const;
    /// So many runs in all, or `kForever`. There and back are two.
    Tween Loop(int runs, Looping looping = Looping::Restart) const;
    /// Kills the other tweens that change the same thing of its object.
    Tween Exclusive() const;
    /// Runs when it arrives, so only while the owner lives.
    Tween Then(std::function<void()> action) const;
    /// Runs when it doesn't: inside `Kill`, or in the tick after the owner has gone. So capture `Ref`s only.
    Tween IfCancelled(std::function<void()> action) const;

    /// A tween that is delayed or paused counts as active too.
    bool IsActive() const { return GetOutcome() == Outcome::Pending; }
    Outcome GetOutcome() const;
    void Pause() const;
    void Play() const;
    void Kill(Completion completion = Completion::Skip) const;

    /// Waits for its end, and gives the `Outcome`.
    auto operator co_await() const {
        auto isOver = [tween = *this] { return !tween.IsActive(); };
        struct Wait : Until<decltype(isOver)> {
            Tween tween;
            Outcome await_resume() const { return tween.GetOutcome(); }
        };
        return Wait{Until<decltype(isOver)>(isOver), *this};
    }

private:
    friend class Sequence;

    template <class Change> Tween Changed(Change change) const;

    std::shared_ptr<detail::TweenState> mState;
};

/// Tweens one after the other, which play, pause and die as one. It can loop, but not backwards, and has no
/// curve of its own.
///
///     Sequence(door).Append(TweenMove(door, up, 0.2f)).Join(TweenRotate(door, 5, 0.2f)).Wait(1).Call(shut);
class Sequence : public Tween {
public:
    explicit Sequence(Referable& owner);

    /// Takes over a tween that has just been made, and which ends. It follows all that is there.
    Sequence Append(const Tween& tween) const;
    /// The same, but it starts together with the one appended last.
    Sequence Join(const Tween& tween) const;
    Sequence Wait(float seconds) const;
    Sequence Call(std::function<void()> action) const;
};

/// If the owner is a scene object, the tweens of its components end too.
void KillTweens(const Referable& owner, Completion completion = Completion::Skip);
bool IsTweening(const Referable& owner);

} // namespace engine
