#include "engine/core/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "game/frame/LookExtensions.h"
#include "support/EngineTest.h"

namespace game {
namespace {

class ExtensionsTest : public EngineTest {
protected:
    SceneObject& Child(std::string name) { return SceneObject::Create(std::move(name), &mRoot); }

    SceneObject& mRoot = SceneObject::Create("root");
};

TEST_F(ExtensionsTest, WhatIsMissingOrDestroyedIsLeftAlone) {
    SpriteRenderer& sprite = Child("badge").Add<SpriteRenderer>();
    EXPECT_TRUE(RemoveComponentInChildren<SpriteRenderer>(mRoot));
    EXPECT_FALSE(RemoveComponent(sprite));
    SetActiveSelf(sprite, false);
    EXPECT_TRUE(sprite.Object().IsActive());

    const Link<SceneObject> unbound;
    SetActiveSelf(unbound, false);
    PlayParticles(unbound, Subsystems::Include);
    EXPECT_EQ(FindChildComponent<Renderer>(unbound, "badge", Depth::Children), nullptr);
}

TEST_F(ExtensionsTest, ChildrenAreSwitchedByPartsOfTheirNames) {
    const SceneObject &first = Child("new_badge"), &second = Child("old_badge"), &title = Child("title");
    const auto states = [&] { return std::array{first.IsActive(), second.IsActive(), title.IsActive()}; };
    SetActiveChild(mRoot, false, "");
    SetActiveChildWithName(mRoot, false, "badge");
    EXPECT_EQ(states(), (std::array{false, true, true}));
    SetActiveChild(mRoot, false, "old");
    EXPECT_EQ(states(), (std::array{false, true, false}));
}

TEST_F(ExtensionsTest, ACopiedComponentHasTheFieldsAndRuns) {
    SpriteRenderer& source = mRoot.Add<SpriteRenderer>();
    source.SetOrder(7);
    source.SetEnabled(false);
    const auto& copy = dynamic_cast<SpriteRenderer&>(CopyComponent(source, Child("copy")));
    EXPECT_EQ(copy.Order(), 7);
    EXPECT_TRUE(copy.IsEnabled() && copy.IsRunning());
}

TEST_F(ExtensionsTest, AMaterialValueChangesNoOtherObject) {
    const Asset<Material> grey = *Material::Load(Assets::Get(), "Grey");
    SpriteRenderer& greyed = Child("grey").Add<SpriteRenderer>();
    const SpriteRenderer& plain = Child("plain").Add<SpriteRenderer>();
    greyed.SetMaterial(grey);
    SetMaterialFloat(mRoot, "_EffectAmount", 0.25f);
    EXPECT_EQ(greyed.GetMaterial()->Get("_EffectAmount").x, 0.25f);
    EXPECT_NE(grey->Get("_EffectAmount").x, 0.25f);
    EXPECT_EQ(plain.GetMaterial(), nullptr);
}

TEST_F(ExtensionsTest, AFadeInEndsAtTheTrueAlphaHoweverItIsInterrupted) {
    Material& material = Child("hidden").Add<SpriteRenderer>().OwnMaterial();
    SetActiveChild(mRoot, false, "none");
    material.SetColor(kWhite.WithAlpha(0.8f));

    for (int round = 0; round < 2; ++round) {
        DOFadeIn(mRoot, 0, 0.2f, Ease::Linear);
        EXPECT_EQ(material.GetColor().a, 0);
        TickFor(0.1f);
        EXPECT_NEAR(material.GetColor().a, 0.4f, 0.01f);
    }
    mRoot.EndLife();
    EXPECT_EQ(material.GetColor().a, 0.8f);
}

TEST_F(ExtensionsTest, OnlyALoopIsMovedOutOfStep) {
    AddContent("templates/sway.anim",
               R"(<Animation><State name="idle" length="1" loops="true"/><State name="hit" length="1"/></Animation>)");
    Animator& animator = mRoot.Add<Animator>();
    animator.SetController(*AnimationController::Load(Assets::Get(), "sway"));
    for (const auto& [state, progress] : {std::pair("idle", 0.5f), std::pair("hit", 0.0f)}) {
        SetPlayEvent(animator, state);
        SetTimeForCurrentClip(animator, 0.5f);
        EXPECT_EQ(animator.Progress(), progress) << state;
    }
}

} // namespace
} // namespace game
