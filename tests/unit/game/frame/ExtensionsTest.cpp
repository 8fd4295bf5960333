/*
 * Checks two helpers that act on live scene objects: the fade-in of a subtree and the time offset
 * of a running animation. Both need the engine of the fixture, as the fade advances with its
 * ticks. Each test hangs its components on the shared root object or a child of it.
 */
#include "engine/core/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "game/frame/LookExtensions.h"
#include "game/frame/spare/FadeIn.h"
#include "game/frame/spare/ObjectExtras.h"
#include "support/EngineTest.h"

namespace game {
namespace {

class ExtensionsTest : public EngineTest {
protected:
    SceneObject& Child(std::string name) { return SceneObject::Create(std::move(name), &mRoot); }

    SceneObject& mRoot = SceneObject::Create("root");
};

TEST_F(ExtensionsTest, AFadeInEndsAtTheTrueAlphaHoweverItIsInterrupted) {
    Material& material = Child("hidden").Add<SpriteRenderer>().OwnMaterial();
    // The child is switched off before the fade starts, so the fade must reach inactive renderers
    // as well.
    SetActiveChildWithName(mRoot, false, "hidden");
    material.SetColor(kWhite.WithAlpha(0.8f));

    // The second round interrupts the first halfway, at alpha 0.4. Had it taken that as its goal,
    // it would reach 0.2 here and not 0.4.
    for (int round = 0; round < 2; ++round) {
        DOFadeIn(mRoot, 0, 0.2f, Ease::Linear);
        EXPECT_EQ(material.GetColor().a, 0);
        TickFor(0.1f);
        EXPECT_NEAR(material.GetColor().a, 0.4f, 0.01f);
    }
    // Ending the root in mid-fade must put back the full 0.8.
    mRoot.EndLife();
    EXPECT_EQ(material.GetColor().a, 0.8f);
}

TEST_F(ExtensionsTest, OnlyALoopIsMovedOutOfStep) {
    AddContent("templates/sway.anim",
               R"(<Animation><State name="idle" length="1" loops="true"/><State name="hit" length="1"/></Animation>)");
    Animator& animator = mRoot.Add<Animator>();
    animator.SetController(*AnimationController::Load(Assets::Get(), "sway"));
    // The looping state jumps to half its length, while the one that plays once stays at its
    // start.
    for (const auto& [state, progress] : {std::pair("idle", 0.5f), std::pair("hit", 0.0f)}) {
        animator.Play(state);
        SetTimeForCurrentClip(animator, 0.5f);
        EXPECT_EQ(animator.Progress(), progress) << state;
    }
}

} // namespace
} // namespace game
