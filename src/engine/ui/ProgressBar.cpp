/*
 * Shows a value by a bar and the place of a thumb, and tells of its changes. The raw value is
 * stored as given; `Value` clamps and rounds it on each reading, and `Show` passes the result on
 * to bar and thumb. A slider feeds `SetValue` from the finger's place.
 */
#include "engine/ui/ProgressBar.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/HitBox.h"

namespace engine {

DESCRIBE(ProgressBar) {
    type.Field("value", &ProgressBar::mValue);
    type.Field("steps", &ProgressBar::mSteps);
    type.Field("bar", &ProgressBar::mBar);
    type.Field("thumb", &ProgressBar::mThumb).Optional();
    type.Field("call", &ProgressBar::mCall);
}

float ProgressBar::Value() const {
    const float value = std::isnan(mValue) ? 0 : Clamp01(mValue); // 0 of 0 is nothing.
    const auto gaps = static_cast<float>(mSteps - 1);
    // With 5 steps there are 4 gaps, so 0.3 becomes 1.2, rounds to 1 and gives 0.25.
    return mSteps < 2 ? value : std::round(value * gaps) / gaps;
}

void ProgressBar::SetValue(float value, Notify notify) {
    const float before = Value();
    mValue = value;
    Show();
    // Rounded values are compared: with 5 steps, going from 0.3 to 0.35 tells nobody.
    if (Value() == before || notify == Notify::No) return;
    Call{mCall.target, mCall.operation, Value()}();
    onChange.Tell(Value());
}

void ProgressBar::SetSteps(int steps) {
    mSteps = steps;
    Show();
}

void ProgressBar::OnActivated() {
    Picture::OnActivated();
    Show();
}

std::pair<float, float> ProgressBar::Travel() const {
    const Rect area = Area();
    // A bar of 400 by 40 keeps the thumb's middle 20 from either end.
    const float roundEnd = std::min(area.Size().x, area.Size().y) / 2;
    return {area.min.x + roundEnd, area.max.x - roundEnd};
}

void ProgressBar::Show() {
    const float value = Value();
    if (mThumb) mThumb->SetPosition({Lerp(Travel().first, Travel().second, value), Area().Center().y});
    if (!mBar) return;
    mBar->SetEnabled(value > 0);
    if (mBar->GetReveal() == Reveal::All) mBar->SetRegion({{0, 0}, {value, 1}});
    else mBar->SetAmount(value);
}

DESCRIBE(Slider) {}

void Slider::OnCreated() {
    Object().GetOrAdd<HitBox>();
}

void Slider::OnDrag(const Touch& touch) {
    const auto [left, right] = Travel();
    // A finger beyond the ends gives less than 0 or more than 1, which `Value` clamps.
    SetValue((TouchRouter::PointIn(Object(), touch.position).x - left) / (right - left));
}

} // namespace engine
