/*
 * Ties kinds of tweener to the values they move on a component of their own object. Value supplies
 * the start for BeginTweener, and SetValue receives each step from Show. Without a fitting
 * component, Value gives a fixed default and SetValue does nothing, while the tween still runs its
 * time and finishes.
 */
#include "engine/ui/Tweeners.h"

#include "engine/core/Describe.h"
#include "engine/ui/BasicPicture.h"
#include "engine/ui/Panel.h"

namespace engine {

// COMPONENT names Tweener as the base and skips the ValueTweener template, so each kind lists from
// and to itself.
DESCRIBE(AlphaTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(ColorTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(PositionTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(ScaleTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(RotationTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(SizeTweener) {
    FIELD(from);
    FIELD(to);
}

DESCRIBE(FillTweener) {
    FIELD(from);
    FIELD(to);
}

float AlphaTweener::Value() const {
    if (const Panel* panel = Object().Find<Panel>()) return panel->Alpha();
    const Renderer* drawn = Object().Find<Renderer>();
    return drawn ? drawn->GetColor().a : 1;
}

void AlphaTweener::SetValue(float value) {
    // The same precedence as in Value; otherwise a tween would start from one alpha and write
    // another.
    if (Panel* panel = Object().Find<Panel>()) panel->SetAlpha(value);
    else if (Renderer* drawn = Object().Find<Renderer>()) drawn->SetAlpha(value);
}

Color ColorTweener::Value() const {
    const Renderer* drawn = Object().Find<Renderer>();
    return drawn ? drawn->GetColor() : kWhite;
}

void ColorTweener::SetValue(Color value) {
    if (Renderer* drawn = Object().Find<Renderer>()) drawn->SetColor(value);
}

Vec2 SizeTweener::Value() const {
    const Widget* widget = Object().Find<Widget>();
    return widget ? widget->Size() : Vec2{};
}

void SizeTweener::SetValue(Vec2 value) {
    if (Widget* widget = Object().Find<Widget>()) widget->SetSize(value);
}

float FillTweener::Value() const {
    const BasicPicture* picture = Object().Find<BasicPicture>();
    return picture ? picture->Amount() : 1;
}

void FillTweener::SetValue(float value) {
    if (BasicPicture* picture = Object().Find<BasicPicture>()) picture->SetAmount(value);
}

} // namespace engine
