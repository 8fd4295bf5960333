#pragma once

#include "engine/core/Enum.h"
#include "engine/device/Input.h"
#include "engine/scene/Component.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/ScrollPhysics.h"

#include <optional>

namespace engine {

class CenterOnChild;
class Panel;
class PanelSpring;
class ScrollBar;

NAMED_ENUM(Movement, Horizontal, Vertical, Unrestricted);

enum class Arrive { AtOnce, BySpring };

/// Lets the player scroll the widgets below its object, which needs a `Panel`:
///
///     <ScrollView movement="Vertical"><also><Panel clipping="Soft" size="800,900"/></also> ... </ScrollView>
///
/// It moves in real time, and only along its movement. Content that is shorter than the view rests at the top left.
/// *Positions* are those of its object; all else is in its object's space. Disabled, it can't be dragged.
class ScrollView : public Component {
    COMPONENT(ScrollView, Component); // Fields: movement, padding, touchable, horizontalBar, verticalBar.

public:
    Panel& GetPanel() const;
    Movement GetMovement() const { return mMovement; }
    void SetMovement(Movement movement) { mMovement = movement; }
    /// Room before and after the content.
    Vec2 Padding() const { return mPadding; }
    /// What decides where it comes to rest; may be null.
    void SetCenterOnChild(CenterOnChild* centering);
    /// The bar of its movement; the vertical one if that is unrestricted.
    void SetScrollBar(ScrollBar& bar);

    /// The part of the clip region in which nothing fades.
    Rect View() const;
    /// Around its content. It is measured anew when a touch or the wheel begins, and after `InvalidateBounds`.
    const Rect& Bounds() const;
    void InvalidateBounds() { mBounds.reset(); }
    /// Counts as content, though no widgets may stand there yet.
    void Reserve(std::optional<Rect> area);

    /// The nearest position at which no end of the content is pulled into the view.
    Vec2 Constrained(Vec2 position) const;
    /// The position at which the content has moved by so much.
    Vec2 PositionAfter(Vec2 step) const;
    /// The position at which this point is in the middle of the view.
    Vec2 PositionCentering(Vec2 worldPoint) const;

    void MoveRelative(Vec2 step);
    /// False if it was within them.
    bool RestrictWithinBounds(Arrive arrive);
    /// Stops, and shows this part: from (0, 0) at the top left to (1, 1).
    void SetDragAmount(Vec2 amount);
    void ResetPosition();
    /// It does this by itself late in each tick, while it is enabled.
    void UpdateScrollBars();

    /// Units a second.
    Vec2 Momentum() const { return mMomentum; }
    /// Ends momentum and spring.
    void Stop();
    /// Null unless a spring moves it.
    PanelSpring* MovingSpring() const;
    /// It moves by itself, and so fast that a touch means to stop it.
    bool IsCoasting() const;

    // What a `DragScrollView` hands on.

    bool TakesDrag(const Touch& touch) const;
    void Press();
    void Drag(const Touch& touch);
    void Release();
    /// Scrolls as the mouse wheel does: positive notches lead towards the start.
    void Scroll(float notches);
    /// Springs on by so much, as far as the content goes.
    void Pan(Vec2 step);

    Listeners<> onDragFinished;
    /// No finger, momentum or spring moves it any more.
    std::function<void()> onStoppedMoving;

    void CheckTemplate(std::vector<std::string>& complaints) const override;

protected:
    virtual Rect MeasureBounds() const;

    void OnCreated() override;
    void OnActivated() override { InvalidateBounds(); }
    void OnDeactivated() override;
    void Update() override;
    void LateUpdate() override;

private:
    enum class State { Resting, Held, Dragged, Gliding };

    bool Centers() const;
    /// The vector without the part along which the view doesn't move.
    Vec2 Allowed(Vec2 vector) const;
    /// The bounds with their padding, and at least as large as the view.
    Rect Content() const;
    /// How far past its limits the content would be after this step.
    Vec2 OvershootAfter(Vec2 step) const;
    void Glide();
    void Follow(ScrollBar& bar);

    Movement mMovement = Movement::Vertical;
    Vec2 mPadding;
    bool mTouchable = true; ///< Otherwise only a `DragScrollView` elsewhere moves it.
    Link<ScrollBar> mHorizontalBar;
    Link<ScrollBar> mVerticalBar;
    Link<CenterOnChild> mCenterOnChild;

    std::optional<Rect> mReserved;
    mutable std::optional<Rect> mBounds;
    State mState = State::Resting;
    DragSpeed mDragSpeed;
    Vec2 mMomentum;
    bool mWasMoving = false;
};

} // namespace engine
