/*
 * Works out where the content lies against the view and how far it may go, and keeps the scroll
 * bars in step. Moves are reckoned as steps in the object's own space: OvershootAfter tells how
 * far a step leads past the limits, and PositionAfter drops the axis that is not allowed and turns
 * the rest into a position for the panel or a spring. Bounds are measured when first asked for and
 * kept until InvalidateBounds, so widgets that change need that call before the limits follow
 * them.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Describe.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PanelSpring.h"
#include "engine/ui/ScrollBar.h"

namespace engine {
namespace {

/// From the lengths that are hidden before and after the view. Pulled past an end, the thumb shrinks.
void ShowOn(ScrollBar& bar, float before, float after, float whole) {
    constexpr float kNothing = 0.5f;
    before = std::max(before, 0.0f);
    const float hidden = before + std::max(after, 0.0f);
    if (hidden < kNothing) bar.Show(0, 1);
    else bar.Show(before / hidden, 1 - hidden / whole);
}

} // namespace

/// Takes the touches that fall between a scroll view's widgets: it lies just beneath the lowest of them.
class ScrollGround : public HitBox {
    COMPONENT(ScrollGround, HitBox);

public:
    uint64_t SortKey() const override {
        uint64_t key = HitBox::SortKey();
        Object().ForEachBelow<Renderer>(Inactive::Skip, [&key](const Renderer& drawn) {
            // Keys of widgets that don't run are left out, as they would push the ground lower
            // than it needs to be.
            if (drawn.IsRunning()) key = std::min(key, drawn.SortKey() - 1);
        });
        return key;
    }
};

DESCRIBE(ScrollGround) {}

DESCRIBE(ScrollView) {
    type.Field("movement", &ScrollView::mMovement);
    type.Field("padding", &ScrollView::mPadding);
    type.Field("touchable", &ScrollView::mTouchable);
    type.Field("horizontalBar", &ScrollView::mHorizontalBar).Optional();
    type.Field("verticalBar", &ScrollView::mVerticalBar).Optional();
    OPERATION(ResetPosition);
}

void ScrollView::CheckTemplate(std::vector<std::string>& complaints) const {
    if (!Object().Find<Panel>()) complaints.emplace_back("A scroll view needs a Panel on its object.");
}

void ScrollView::OnCreated() {
    GetPanel();
    if (mTouchable) {
        Object().GetOrAdd<ScrollGround>();
        Object().GetOrAdd<DragScrollView>();
    }
    if (mHorizontalBar) Follow(*mHorizontalBar);
    if (mVerticalBar) Follow(*mVerticalBar);
}

Panel& ScrollView::GetPanel() const {
    return Object().GetOrAdd<Panel>();
}

void ScrollView::SetCenterOnChild(CenterOnChild* centering) {
    mCenterOnChild = centering;
}

bool ScrollView::Centers() const {
    return mCenterOnChild && mCenterOnChild->IsRunning();
}

Rect ScrollView::View() const {
    const Panel& panel = GetPanel();
    const Rect region = panel.ClipRegion();
    const Vec2 soft = panel.GetClipping() == Clipping::Soft ? panel.Softness() : Vec2{};
    return {region.min + soft, region.max - soft};
}

Rect ScrollView::MeasureBounds() const {
    return WidgetBounds(Object());
}

const Rect& ScrollView::Bounds() const {
    if (!mBounds) {
        const Rect measured = MeasureBounds();
        // A reserved area can only widen what was measured. Without one, the measured area is
        // joined with itself and stays as it is.
        mBounds = measured.With(mReserved.value_or(measured));
    }
    return *mBounds;
}

void ScrollView::Reserve(std::optional<Rect> area) {
    mReserved = area;
    InvalidateBounds();
}

Rect ScrollView::Content() const {
    const Rect padded{Bounds().min - mPadding, Bounds().max + mPadding};
    const Vec2 view = View().Size();
    // Content that is too short grows downwards from its top left corner: from -300 to 0 in a view
    // 900 high, it counts as reaching from -900 to 0. That leaves it no room to move, and holds it
    // at the top.
    return padded.With({{padded.min.x, padded.max.y - view.y}, {padded.min.x + view.x, padded.max.y}});
}

Vec2 ScrollView::Allowed(Vec2 vector) const {
    return {mMovement == Movement::Vertical ? 0 : vector.x, mMovement == Movement::Horizontal ? 0 : vector.y};
}

Vec2 ScrollView::OvershootAfter(Vec2 step) const {
    const Rect view = View();
    // The view is moved against the step in place of the content. With content from 0 to 1000 and
    // a view from 0 to 600, a step of 50 puts the view at -50 to 550; the content would have to go
    // back by 50, so the overshoot is 50.
    return -Allowed(ShiftToCover(Content(), {view.min - step, view.max - step}));
}

Vec2 ScrollView::PositionAfter(Vec2 step) const {
    return Object().ToParent().Point(Allowed(step));
}

Vec2 ScrollView::Constrained(Vec2 position) const {
    // A difference of positions is a direction, so it goes through Vector, which leaves out the
    // object's own offset.
    const Vec2 step = Object().ToParent().Inverse().Vector(position - Object().Position());
    return PositionAfter(step - OvershootAfter(step));
}

Vec2 ScrollView::PositionCentering(Vec2 worldPoint) const {
    return PositionAfter(View().Center() - Object().ToWorld().Inverse().Point(worldPoint));
}

void ScrollView::MoveRelative(Vec2 step) {
    GetPanel().ScrollTo(PositionAfter(step));
}

bool ScrollView::RestrictWithinBounds(Arrive arrive) {
    constexpr float kNear = 0.1f;
    constexpr float kStrength = 8;
    const Vec2 overshoot = OvershootAfter({});
    if (overshoot.Length() < kNear) return false;
    Stop();
    if (arrive == Arrive::AtOnce) MoveRelative(-overshoot);
    else PanelSpring::Begin(Object(), PositionAfter(-overshoot), kStrength);
    return true;
}

void ScrollView::SetDragAmount(Vec2 amount) {
    Stop();
    const Rect content = Content();
    const Rect view = View();
    const Vec2 toMin = view.min - content.min;
    const Vec2 toMax = view.max - content.max;
    // The y ends are swapped because y grows upwards: amount 0 brings the top edges together,
    // amount 1 the bottom ones.
    MoveRelative({std::lerp(toMin.x, toMax.x, amount.x), std::lerp(toMax.y, toMin.y, amount.y)});
}

void ScrollView::ResetPosition() {
    InvalidateBounds();
    SetDragAmount({0, 0});
}

void ScrollView::SetScrollBar(ScrollBar& bar) {
    (mMovement == Movement::Horizontal ? mHorizontalBar : mVerticalBar) = bar;
    Follow(bar);
}

void ScrollView::Follow(ScrollBar& bar) {
    // Removing first keeps it to one listener when the same bar is followed again.
    // UpdateScrollBars can't set this off, since ScrollBar::Show tells nobody.
    bar.onChange.Remove(*this);
    bar.onChange.Add(*this, [this] {
        SetDragAmount({mHorizontalBar ? mHorizontalBar->Value() : 0, mVerticalBar ? mVerticalBar->Value() : 0});
    });
    bar.onDragFinished.Remove(*this);
    bar.onDragFinished.Add(*this, [this] {
        if (Centers()) mCenterOnChild->Recenter();
    });
}

void ScrollView::UpdateScrollBars() {
    if (!mHorizontalBar && !mVerticalBar) return;
    const Rect content = Content();
    const Rect view = View();
    const Vec2 belowView = view.min - content.min;
    const Vec2 aboveView = content.max - view.max;
    if (mHorizontalBar) ShowOn(*mHorizontalBar, belowView.x, aboveView.x, content.Size().x);
    // What lies above comes before the view in reading order, so the two lengths change places
    // here.
    if (mVerticalBar) ShowOn(*mVerticalBar, aboveView.y, belowView.y, content.Size().y);
}

} // namespace engine
