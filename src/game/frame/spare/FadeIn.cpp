/*
 * Fades an object's renderers in from a given alpha, through a component that is kept and reused.
 * A start records each renderer's alpha as its target, a tween moves towards it, and the list is
 * emptied at the end. An idle component thus has an empty list, and finishing it again changes
 * nothing.
 */
#include "game/frame/spare/FadeIn.h"

#include "engine/motion/Tweens.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace game {
namespace {

/// Stays on the object, so that a fade that interrupts another knows the true alpha.
class FadeIn : public Component {
public:
    void Start(float startAlpha, float seconds, const Curve& ease) {
        // Must come before the alphas are read: halfway from 0 to 0.8 a material holds 0.4, which
        // would otherwise become the new target.
        Finish();
        for (Renderer* renderer : Object().FindAllBelow<Renderer>(Inactive::Include)) {
            mFading.push_back({renderer, renderer->OwnMaterial().GetColor().a});
        }
        mStartAlpha = startAlpha;
        // Applied at once, without waiting for the tween's first step.
        Show(0);
        mTween = Tween::Start(*this, seconds, [this](float share) { Show(share); }).With(ease).Then([this] {
            mFading.clear();
        });
    }

    /// Nothing goes back to its pool half seen.
    void OnDeactivated() override { Finish(); }

private:
    struct Fading {
        Link<Renderer> renderer;
        float alpha;
    };

    void Show(float share) {
        for (const auto& [renderer, alpha] : mFading) {
            if (!renderer) continue;
            Material& material = renderer->OwnMaterial();
            // Only the alpha is replaced, so a colour changed elsewhere during the fade stays.
            material.SetColor(material.GetColor().WithAlpha(Lerp(mStartAlpha, alpha, share)));
        }
    }

    void Finish() {
        mTween.Kill();
        Show(1);
        mFading.clear();
    }

    std::vector<Fading> mFading;
    float mStartAlpha = 0;
    Tween mTween;
};

} // namespace

void DOFadeIn(Ref<SceneObject> object, float startAlpha, float seconds, const Curve& ease) {
    if (object) object->GetOrAdd<FadeIn>().Start(startAlpha, seconds, ease);
}

} // namespace game
