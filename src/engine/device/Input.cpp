/*
 * Turns events that arrive at any time into one steady picture for each tick. `Push` only queues
 * them; `BeginTick` clears what belonged to the last tick, then takes events from the queue in
 * order, shows each to the observer and the interceptor, and lets `Apply` change touches, pointer
 * and wheel. The first event that must wait for the next tick holds back all behind it, so their
 * order is kept.
 */
#include "engine/device/Input.h"

#include "engine/device/Screen.h"

#include <algorithm>

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// How far a tap may stray: pixels of a small window, UI units of a large screen.
constexpr float kMouseSlack = 10;
constexpr float kFingerSlack = 40;

/// Each tap takes two ticks. Those beyond this many would come long after the hand that made them.
constexpr int kMostWaitingPresses = 8;

bool GoesDownOrUp(const InputEvent& event) {
    return event.kind == Kind::Press || event.kind == Kind::Release || event.kind == Kind::Cancel;
}

} // namespace

const Touch* Input::PrimaryTouch() const {
    // New touches are added at the end, so the list read backwards starts with the newest.
    auto newestFirst = mTouches | std::views::reverse;
    const auto found = std::ranges::find_if(newestFirst, std::not_fn(&Touch::IsOtherMouseButton));
    return found == newestFirst.end() ? nullptr : &*found;
}

bool Input::WentDown(Key key) const {
    return std::ranges::any_of(mEvents, [key](const InputEvent& e) { return e.kind == Kind::Key && e.key == key; });
}

void Input::Push(InputEvent event) {
    if (GoesDownOrUp(event)) {
        const auto isSame = [&](const InputEvent& other) {
            return other.kind == event.kind && other.touch == event.touch;
        };
        // Counted for each touch and kind. Ends may be one more than presses, since the first may
        // belong to a touch already down: release, then eight times press and release, makes eight
        // presses and nine releases.
        if (std::ranges::count_if(mWaiting, isSame) >= kMostWaitingPresses + (event.kind == Kind::Press ? 0 : 1))
            return;
    }
    mWaiting.push_back(std::move(event));
}

void Input::BeginTick() {
    // A touch that ended stays in the list for the rest of that tick, so that the game can see its
    // end, and goes only now.
    std::erase_if(mTouches, [](const Touch& touch) { return touch.ended; });
    for (Touch& touch : mTouches) {
        touch.began = false;
        touch.delta = {};
    }
    mEvents.clear();
    mChangedTouches.clear();
    mWheel = 0;
    mPinch = 0;

    for (; !mWaiting.empty() && !MustWait(mWaiting.front()); mWaiting.pop_front()) {
        // The reference stays good even if a callback pushes more events, since a deque doesn't
        // move its elements when it grows at the end.
        const InputEvent& event = mWaiting.front();
        // Noted before the interceptor is asked, so a press and release that it swallows take two
        // ticks as well.
        if (GoesDownOrUp(event)) mChangedTouches.push_back(event.touch);
        if (mObserver) mObserver(event);
        // The end of a touch that the game knows always gets through, or it would stay down for ever.
        const bool intercepted = mInterceptor && mInterceptor(event);
        if (!intercepted || (GoesDownOrUp(event) && FindTouch(event.touch))) Apply(event);
    }
    MeasurePinch();
}

bool Input::MustWait(const InputEvent& event) const {
    // Two quick presses of Back count in two ticks; other keys may count several times in one.
    if (event.kind == Kind::Key) return event.key == Key::Back && WentDown(Key::Back);
    return GoesDownOrUp(event) && std::ranges::find(mChangedTouches, event.touch) != mChangedTouches.end();
}

Touch* Input::FindTouch(int id) {
    const auto found = std::ranges::find(mTouches, id, &Touch::id);
    return found == mTouches.end() ? nullptr : &*found;
}

void Input::Apply(const InputEvent& event) {
    mEvents.push_back(event);
    Touch* touch = FindTouch(event.touch);
    switch (event.kind) {
    case Kind::Press:
        mPointer = event.position;
        // A second press of a touch that is already down doesn't restart it: its start and drag go
        // on.
        if (!touch) mTouches.push_back({.id = event.touch, .position = mPointer, .start = mPointer, .began = true});
        break;
    case Kind::Move:
        mPointer = event.position;
        // All of the mouse's buttons move with it.
        for (Touch& each : mTouches) {
            const bool moves = each.IsMouse() ? event.touch < 0 : &each == touch;
            if (moves && !each.ended) Move(each, event.position);
        }
        break;
    case Kind::Release:
        mPointer = event.position;
        if (touch) Move(*touch, event.position);
        if (touch) touch->ended = true;
        break;
    case Kind::Cancel:
        // Marked as panned too, so that `IsTap` doesn't take the cancelled touch for a tap.
        if (touch) touch->ended = touch->panned = true;
        break;
    case Kind::Wheel:
        mPointer = event.position;
        mWheel += event.amount;
        break;
    case Kind::Pinch: mPinch += event.amount; break;
    case Kind::Key:
    case Kind::Text:
    case Kind::Composition:
    case Kind::Line: break;
    }
}

void Input::Move(Touch& touch, Vec2 position) {
    touch.delta += position - touch.position;
    touch.position = position;
    // On a screen of 540 x 960 a UI unit is half a pixel: a finger may stray 20 pixels, the mouse
    // still 10. At 2160 x 3840 it is 80 and 20.
    const float slack = touch.IsMouse() ? kMouseSlack * std::max(1.0f, Screen::Get().PixelsPerUIUnit())
                                        : kFingerSlack * Screen::Get().PixelsPerUIUnit();
    // Once set it stays, so a finger that returns to its start is still no tap.
    touch.panned |= touch.WholeDrag().Length() > slack;
}

void Input::MeasurePinch() {
    if (mTouches.size() != 2 || mTouches[0].IsMouse() || mTouches[1].IsMouse()) return;
    const Vec2 apart = mTouches[0].position - mTouches[1].position;
    // Position less delta is where a touch was before this tick. Fingers now 300 pixels apart that
    // were 270 apart have spread by 30, which is 60 UI units at half a pixel each.
    const Vec2 apartBefore = apart - (mTouches[0].delta - mTouches[1].delta);
    mPinch += (apart.Length() - apartBefore.Length()) / Screen::Get().PixelsPerUIUnit();
}

} // namespace engine
