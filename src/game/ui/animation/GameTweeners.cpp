/*
 * Tweeners for a sprite's burn intensity and a label's outline colour, and a component that plays
 * groups of tweeners by index. The value tweeners look up their target anew at each read and
 * write; if it is missing, a write does nothing and a read gives a default.
 */
#include "game/ui/animation/GameTweeners.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/ui/widgets/UISpriteBurn.h"

namespace game {
namespace {

// A label on the object comes first, then a renderer if the object has no widget. Otherwise, as
// for a widget that is no label, a label below is sought, even an inactive one. The result may be
// null.
Renderer* TargetOf(const SceneObject& object) {
    if (Label* label = object.Find<Label>()) return label;
    if (Renderer* renderer = object.Find<Renderer>(); renderer && !object.Find<Widget>()) return renderer;
    return object.FindBelow<Label>(Inactive::Include);
}

} // namespace

DESCRIBE(TweenBurn) {
    FIELD(from);
    FIELD(to);
}

float TweenBurn::Value() const {
    const auto* sprite = Object().Find<UISpriteBurn>();
    return sprite ? sprite->BurnIntensity() : 0;
}

void TweenBurn::SetValue(float value) {
    if (auto* sprite = Object().Find<UISpriteBurn>()) sprite->SetBurnIntensity(value);
}

DESCRIBE(TweenLabelEffectColor) {
    FIELD(from);
    FIELD(to);
}

Color TweenLabelEffectColor::Value() const {
    Renderer* target = TargetOf(Object());
    if (auto* label = dynamic_cast<Label*>(target)) return label->Effects().outlineColor;
    return target ? target->GetColor() : Color{0, 0, 0, 1};
}

void TweenLabelEffectColor::SetValue(Color value) {
    Renderer* target = TargetOf(Object());
    if (auto* label = dynamic_cast<Label*>(target)) label->Effects().outlineColor = value;
    else if (target) target->SetColor(value);
}

DESCRIBE(TweenSimulatorData) {
    FIELD(mReversePlay);
    FIELD(mTweener);
}

void TweenSimulatorData::Play() const {
    for (const Link<Tweener> tweener : mTweener) {
        // An empty link is passed over, so the rest of the group still plays.
        if (!tweener) continue;
        if (mReversePlay) tweener->PlayReverse();
        else tweener->PlayForward();
        tweener->ResetToBeginning();
    }
}

DESCRIBE(TweenSimulator) {
    FIELD(mTweenSquence);
    OPERATION(TweenPlay);
}

void TweenSimulator::TweenPlay(int index) {
    // With two groups, 0 and 1 play, while -1 and 2 do nothing.
    if (index >= 0 && index < std::ssize(mTweenSquence)) mTweenSquence[index].Play();
}

} // namespace game
