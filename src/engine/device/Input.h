#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Service.h"

#include <bitset>
#include <deque>
#include <functional>
#include <span>
#include <string>

namespace engine {

/// `Back` is Escape on a desktop, `Paste` Ctrl+V, `Reload` F5.
NAMED_ENUM(Key, None, Back, Left, Right, Up, Down, Enter, Backspace, Delete, Home, End, Tab, Paste, Reload);

// The ids of touches. Fingers count from 0.
constexpr int kLeftMouseButton = -1;
constexpr int kRightMouseButton = -2;
constexpr int kMiddleMouseButton = -3; ///< And all further ones.

/// One thing that a person or a script did. Positions are screen points.
struct InputEvent {
    enum class Kind { Press, Move, Release, Cancel, Wheel, Pinch, Key, Text, Composition, Line };

    Kind kind = Kind::Move;
    Vec2 position;
    int touch = kLeftMouseButton;
    float amount = 0; ///< Wheel: notches, away from the hand is positive. Pinch: UI units of spread.
    Key key = Key::None;
    std::string text; ///< Text: what was typed. Composition: what an input method is still putting together.
                      ///< Line: all of it, from a phone's keyboard, which also corrects what was typed before.
    size_t caret = 0; ///< Line: the byte before which it stands.
};

/// A finger or a mouse button that is down, or went up in this tick. It never begins and ends in the same tick.
struct Touch {
    int id = kLeftMouseButton;
    Vec2 position;
    Vec2 start;
    Vec2 delta; ///< Movement in this tick.
    bool began = false;
    bool ended = false;
    bool panned = false; ///< It has strayed too far to be a tap, or was cancelled.
    bool beganOverUI = false;

    bool IsMouse() const { return id < 0; }
    /// Not the left one, which does what a finger does.
    bool IsOtherMouseButton() const { return id < kLeftMouseButton; }
    bool IsTap() const { return ended && !panned; }
    Vec2 WholeDrag() const { return position - start; }
};

/// What the player does, as one unchanging picture for each tick.
class Input : public Service<Input> {
public:
    std::span<const Touch> Touches() const { return mTouches; }
    /// The newest finger, or the left mouse button. An older one may only rest on the glass.
    const Touch* PrimaryTouch() const;
    /// Where the mouse is, or a finger was last.
    Vec2 Pointer() const { return mPointer; }
    float Wheel() const { return mWheel; }
    /// UI units by which two fingers have spread in this tick.
    float Pinch() const { return mPinch; }
    bool WentDown(Key key) const;
    /// The keys 'a' to 'z', for developers' tools. Scripts don't record them.
    bool IsHeld(char letter) const { return mHeldLetters[letter - 'a']; }
    void SetHeld(char letter, bool held) { mHeldLetters[letter - 'a'] = held; }
    /// All that happened in this tick, in order: for text fields and recorders.
    std::span<const InputEvent> Events() const { return mEvents; }

    /// While a text field has the keyboard, the device shows its keys and its input method.
    bool IsTyping() const { return mTyping; }
    void SetTyping(bool typing) { mTyping = typing; }

    /// Sees each event first, and keeps from the game those for which it answers true.
    void SetInterceptor(std::function<bool(const InputEvent&)> interceptor) { mInterceptor = std::move(interceptor); }
    /// Sees each event in the tick in which it counts, intercepted or not.
    void SetObserver(std::function<void(const InputEvent&)> observer) { mObserver = std::move(observer); }

    /// It counts from the next tick on.
    void Push(InputEvent event);
    void BeginTick();

private:
    friend class TouchRouter;

    Touch* FindTouch(int id);
    bool MustWait(const InputEvent& event) const;
    void Apply(const InputEvent& event);
    void Move(Touch& touch, Vec2 position);
    void MeasurePinch();

    std::deque<InputEvent> mWaiting;
    std::vector<InputEvent> mEvents;
    std::vector<Touch> mTouches;
    std::vector<int> mChangedTouches; ///< Those that went down or up in this tick, intercepted ones too.
    Vec2 mPointer;
    float mWheel = 0;
    float mPinch = 0;
    std::bitset<26> mHeldLetters;
    bool mTyping = false;
    std::function<bool(const InputEvent&)> mInterceptor;
    std::function<void(const InputEvent&)> mObserver;
};

} // namespace engine
