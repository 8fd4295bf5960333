/*
 * Tries small helpers for components, children, materials, shaders, types and call stacks. The
 * fixture's tests hang their objects under one root, call a helper and then read the objects back.
 * Several cases concern what a helper must leave alone: missing components, unbound links, null
 * entries and materials shared with others.
 */
#include "engine/core/Assets.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "game/frame/spare/CallStack.h"
#include "game/frame/spare/LookExtras.h"
#include "game/frame/spare/Manager.h"
#include "game/frame/spare/ObjectExtras.h"
#include "game/frame/spare/Reflection.h"
#include "game/frame/spare/ReservedEvents.h"
#include "support/EngineTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class ExtrasTest : public EngineTest {
protected:
    SceneObject& Child(std::string name) { return SceneObject::Create(std::move(name), &mRoot); }

    SceneObject& mRoot = SceneObject::Create("root");
};

TEST_F(ExtrasTest, WhatIsMissingOrDestroyedIsLeftAlone) {
    SpriteRenderer& sprite = Child("badge").Add<SpriteRenderer>();
    // This call takes the sprite away, so the next one finds nothing to remove and reports false.
    // SetActiveSelf through the removed component must not reach the object either, which stays
    // active.
    EXPECT_TRUE(RemoveComponentInChildren<SpriteRenderer>(mRoot));
    EXPECT_FALSE(RemoveComponent(sprite));
    SetActiveSelf(sprite, false);
    EXPECT_TRUE(sprite.Object().IsActive());

    const Link<SceneObject> unbound;
    SetActiveSelf(unbound, false);
    PlayParticles(unbound, Subsystems::Include);
    EXPECT_EQ(FindChildComponent<Renderer>(unbound, "badge", Depth::Children), nullptr);
}

TEST_F(ExtrasTest, ChildrenAreSwitchedByPartsOfTheirNames) {
    const SceneObject& first = Child("new_badge");
    const SceneObject& second = Child("old_badge");
    const SceneObject& title = Child("title");
    const auto states = [&] { return std::array{first.IsActive(), second.IsActive(), title.IsActive()}; };
    SetActiveChild(mRoot, false, "");
    // Two names contain badge, but only the first child is switched, so old_badge stays active.
    SetActiveChildWithName(mRoot, false, "badge");
    EXPECT_EQ(states(), (std::array{false, true, true}));
    // Here the text names the child to spare: title goes off for lacking old, while old_badge
    // stays on.
    SetActiveChild(mRoot, false, "old");
    EXPECT_EQ(states(), (std::array{false, true, false}));
}

TEST_F(ExtrasTest, ACopiedComponentHasTheFieldsAndRuns) {
    SpriteRenderer& source = mRoot.Add<SpriteRenderer>();
    source.SetOrder(7);
    source.SetEnabled(false);
    // The order of 7 is copied but the disabled state is not: the copy has to be enabled and
    // running.
    const auto& copy = dynamic_cast<SpriteRenderer&>(CopyComponent(source, Child("copy")));
    EXPECT_EQ(copy.Order(), 7);
    EXPECT_TRUE(copy.IsEnabled() && copy.IsRunning());
}

TEST_F(ExtrasTest, AMaterialValueChangesNoOtherObject) {
    const Asset<Material> grey = *Material::Load(Assets::Get(), "Grey");
    SpriteRenderer& greyed = Child("grey").Add<SpriteRenderer>();
    const SpriteRenderer& plain = Child("plain").Add<SpriteRenderer>();
    greyed.SetMaterial(grey);
    // The call on the root reaches the renderer below it, which ends up with a material of its
    // own: 0.25 shows there while the loaded asset keeps its value.
    SetMaterialFloat(mRoot, "_EffectAmount", 0.25f);
    EXPECT_EQ(greyed.GetMaterial()->Get("_EffectAmount").x, 0.25f);
    EXPECT_NE(grey->Get("_EffectAmount").x, 0.25f);
    EXPECT_EQ(plain.GetMaterial(), nullptr);
}

TEST_F(ExtrasTest, AListOfMaterialsTakesOnlyWhatEachShaderKnows) {
    Material grey;
    Material plain;
    grey.SetShader("Grey");
    const std::array<Material*, 3> materials{&grey, nullptr, &plain};
    SetMaterialFloat(materials, "_EffectAmount", 0.25f);
    SetMaterialColor(materials, Material::kColor, {1, 0, 0, 1});
    EXPECT_EQ(grey.Get("_EffectAmount").x, 0.25f);
    EXPECT_NE(plain.Get("_EffectAmount").x, 0.25f);
    EXPECT_EQ(plain.GetColor(), (Color{1, 0, 0, 1}));

    const Asset<Shader> reloaded = *Shader::Load(Assets::Get(), "Grey");
    EXPECT_TRUE(EqualShader(grey.GetShader(), reloaded.get()));
    EXPECT_FALSE(EqualShader(reloaded.get(), reloaded.get()));
}

TEST(Reflection, FindsGrandchildrenAndRefusesUnknownNames) {
    const std::vector<const TypeInfo*> widgets = GetAllDerivedTypes(Widget::StaticType());
    EXPECT_THAT(widgets, testing::Contains(&Button::StaticType()));
    EXPECT_THAT(widgets, testing::Not(testing::Contains(&Widget::StaticType())));
    // Case doesn't matter in a parsed name, while an unknown name gives an empty result.
    EXPECT_EQ(*EnumUtil::Parse<Pivot>("topleft"), Pivot::TopLeft);
    EXPECT_FALSE(EnumUtil::Parse<Pivot>("Middle"));
}

TEST(CallStack, NamesEachCallerAndEndsQuietly) {
    EXPECT_NE(DLogger::GetCallStackTrace(0), DLogger::GetCallStackTrace(1));
    EXPECT_EQ(DLogger::GetCallStackTrace(100), "");
}

} // namespace
} // namespace game
