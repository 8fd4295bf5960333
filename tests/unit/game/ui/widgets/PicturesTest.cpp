/*
 * Checks what pictures draw with: the material that burning, greying and brightening give them,
 * and the icon of an item slot. An effect that is switched off must take its material away again,
 * so the tests end on a null material or sprite.
 */
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "game/ui/animation/GameTweeners.h"
#include "game/ui/util/ObjectHelpers.h"
#include "game/ui/widgets/UISpriteBurn.h"
#include "game/ui/widgets/UISpriteGray.h"
#include "game/ui/widgets/UIStandardItem.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using GamePicturesTest = WidgetTest;

TEST_F(GamePicturesTest, EachPictureBurnsByItself) {
    auto& crate = Make<UISpriteBurn>(R"(<UISpriteBurn sprite="crate_1"/>)");
    const auto& other = Make<UISpriteBurn>(R"(<UISpriteBurn sprite="crate_1" burn_intensity_="5"/>)");
    TweenBurn::Begin(crate.Object(), 1, 5).Sample(0.5f);
    EXPECT_EQ(crate.GetMaterial()->ShaderName(), "Burn");
    EXPECT_FLOAT_EQ(crate.GetMaterial()->Get("_Intensity").x, 0.5f);
    // Both pictures use the same sprite, so a shared material would show the 0.5 of the crate here
    // too.
    EXPECT_FLOAT_EQ(other.GetMaterial()->Get("_Intensity").x, 1);

    EXPECT_FALSE(TweenBurn::Begin(crate.Object(), 0, 0).IsEnabled());
    EXPECT_EQ(crate.GetMaterial(), nullptr);
}

TEST_F(GamePicturesTest, GreyWinsOverBright) {
    auto& picture = Make<UISpriteGray>(R"(<UISpriteGray sprite="crate_1" isGray="true" isBright="true"/>)");
    EXPECT_EQ(picture.GetMaterial()->Get("_EffectAmount").x, 1);
    // Taking the grey away uncovers the brightness that was set all along, so the one must not
    // erase the other.
    picture.GrayScale(false);
    EXPECT_EQ(picture.GetMaterial()->Get("_EffectAmount").x, 0);
    EXPECT_GT(picture.GetMaterial()->Get("_Intensity").x, 1);
    picture.Bright(false);
    EXPECT_EQ(picture.GetMaterial(), nullptr);
}

TEST_F(GamePicturesTest, ASlotShowsItsItemAndNothingForAnUnknownOne) {
    UIStandardItem* slot = UIUtils::CreateItem(UIRoot::Get().Object());
    const auto& icon = slot->Object().FindChild("icon", Depth::Descendants)->Get<Picture>();
    slot->SetItem(10);
    EXPECT_TRUE(icon.IsRunning());
    EXPECT_EQ(icon.GetSprite()->Name(), "icon_gold");
    // The slot still holds the gold icon, so an unknown id has to clear it.
    slot->SetItem(-7);
    EXPECT_EQ(icon.GetSprite(), nullptr);
}

} // namespace
} // namespace game
