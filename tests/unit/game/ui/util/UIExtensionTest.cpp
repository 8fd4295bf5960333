/*
 * Covers the helpers with which windows change buttons, pictures and callbacks in one call. Most
 * tests make a widget, apply a helper twice or in both directions, and check what remains of the
 * first call. Taps go through the real input, so hit boxes and click handlers take part.
 */
#include "game/ui/util/UIExtension.h"

#include "engine/render/Sprite.h"
#include "engine/ui/HitBox.h"
#include "game/assets/spare/SpriteExtras.h"
#include "game/ui/spare/ScreenMeasures.h"
#include "game/ui/util/ObjectHelpers.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using UIExtensionTest = WidgetTest;

TEST_F(UIExtensionTest, WhatIsGoneIsLeftAlone) {
    const Ref<Button> button = Make<Button>(R"(<Button use="common/button_green"/>)");
    const Ref<Label> label = button->GetLabel();
    const Ref<SceneObject> object = button->Object();
    // The references outlive the object. There is nothing to compare afterwards: the test passes
    // if none of the calls below fails on an empty reference.
    object->Destroy();
    Tick();
    SetText(label, "x");
    SetSprite(button, "panel", Snap::Yes);
    SetColor(button, kWhite);
    SetButtonEnable(button, false);
    SetButtonEnable(object, false);
    SetButtonEnable_image(button, false, "", "");
    SetOnClickEvent(object, UIRoot::Get(), [] {});
    SetBlockSprite(object, "block_red");
}

TEST_F(UIExtensionTest, ADisabledButtonIsGreyForGoodAndLetsTouchesThrough) {
    auto& button = Make<Button>(R"(<Button sprite="button_green"><Picture name="gold" sprite="icon_gold"/>
        <Picture name="lock" sprite="icon_lock" active="false"/></Button>)");
    // The exception goes by the sprite's name, icon_gold, not by the object's name.
    SetButtonEnable(button, false, {"icon_gold"});
    player::Tap(kMiddle);
    EXPECT_TRUE(UIRaycastAll().empty());

    SetButtonEnable(button, true);
    EXPECT_EQ(UIRaycastAll(), std::vector{&button.GetHitBox()});
    // Enabling restores the hit box but not the colour. The inactive lock was greyed as well, and
    // only the excepted picture kept its full colour.
    EXPECT_EQ(button.GetColor().r, 0.5f);
    EXPECT_EQ(Child("lock").Get<Picture>().GetColor().r, 0.5f);
    EXPECT_EQ(Child("gold").Get<Picture>().GetColor().r, 1);
}

TEST_F(UIExtensionTest, AClickCallbackReplacesThoseBefore) {
    // The delimiter xml is needed because the text contains a closing bracket followed by a quote,
    // which would end a plain raw string.
    auto& button = Make<Button>(R"xml(<Button size="200,200" call="SetToggleActive(0)">
        <also><UICustomToggleObject/></also><Object name="on" bind="mActivate[0]"/></Button>)xml");
    std::string calls;
    // The name is captured by value, as the loop variable is gone by the time of the tap.
    for (const char* name : {"a", "b"}) OnClickEvent(button, button, [&calls, name] { calls += name; });
    for (const char* name : {"c", "d"}) SetOnClickEvent(button.Object(), button, [&calls, name] { calls += name; });
    player::Tap(kMiddle);
    // Each helper replaces only the callback that it set itself: "b" displaces "a" and "d"
    // displaces "c", but one of each kind remains.
    EXPECT_EQ(calls, "bd");
    EXPECT_EQ(Shown(), "on");
}

TEST_F(UIExtensionTest, ABlockSpriteIsFoundByItsFileNameAndStaysForAnUnknownOne) {
    auto& renderer = Make<SpriteRenderer>("<SpriteRenderer/>");
    // The folder and the extension are dropped before the lookup.
    SetBlockSprite(renderer.Object(), "blocks/block_red.png");
    SetBoardSprite(renderer, "no_such_block");
    EXPECT_EQ(renderer.GetSprite()->Name(), "block_red");
}

TEST_F(UIExtensionTest, AnUnscaledDelayEndsWhileTheGameStandsStill) {
    Clock::Get().SetTimeScale(0);
    bool called = false;
    UIUtils::DelayUnScaledTime(1, [&] { called = true; });
    // One second is 60 ticks, so the callback is due on the next one.
    Tick(59);
    EXPECT_FALSE(called);
    Tick();
    EXPECT_TRUE(called);
}

TEST_F(UIExtensionTest, SnappingSetsTheSizeOnce) {
    Picture& picture = Make<Picture>(R"(<Picture size="10,10"/>)");
    SetSprite(picture, "icon_star", Snap::Yes);
    const Vec2 snapped = picture.Size();
    EXPECT_GT(snapped.x, 10);
    // Without Snap::Yes a new sprite leaves the size as it is.
    SetSprite(picture, "panel");
    EXPECT_EQ(picture.Size(), snapped);

    // The snap asked for here must not carry over to the next sprite.
    SetSprite(picture, "", Snap::Yes);
    SetSprite(picture, "panel");
    EXPECT_EQ(picture.Size(), snapped);
}

} // namespace
} // namespace game
