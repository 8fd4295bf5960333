/*
 * Checks the geometry of pictures with a free pivot: their area around it, the quad that is drawn,
 * and the size that a sprite forces on them. Two widget types are covered, one that can take its
 * sprite from an atlas and one that can swap to a next sprite.
 */
#include "game/ui/spare/UISpritePivot.h"

#include "engine/Engine.h"
#include "engine/core/Assets.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Panel.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using UISpritePivotTest = WidgetTest;

TEST_F(UISpritePivotTest, PivotsLieAnywhere) {
    // A pivot of (0.25, 1) on 100 by 40 leaves 25 to the left, 75 to the right and all 40 below.
    const std::pair<std::string_view, Rect> cases[] = {
        {R"(<UISpritePivot size="100,40"/>)", {{-50, -20}, {50, 20}}},
        {R"(<UISpritePivot size="100,40" mPivotCustom="0.25,1"/>)", {{-25, -40}, {75, 0}}},
        {R"(<UI2DSpritePivot sprite="lumi" mPixelSize="2"/>)", {{-224, -8}, {224, 516}}},
    };
    for (const auto& [xml, expected] : cases) {
        const Rect area = Make<Widget>(xml).Area();
        EXPECT_LT((area.min - expected.min).Length() + (area.max - expected.max).Length(), 0.1f) << xml;
    }
}

TEST_F(UISpritePivotTest, AnOddSpriteLeavesAStripOnTheSideThatItsFlipSays) {
    // A copy, because the loaded sprite may be shared and is changed here.
    auto odd = std::make_shared<Sprite>(*Assets::Get().Load<Sprite>("white"));
    odd->size = {31, 10};
    odd->border = {};
    auto& picture = Make<UISpritePivot>(R"(<UISpritePivot mPivotCustom="0,0"/>)");
    picture.SetSprite(odd);
    // The odd width of 31 is rounded up to 32.
    EXPECT_EQ(picture.Size(), (Vec2{32, 10}));
    picture.SetSize({62, 10});
    // At a width of 62 each of the 31 sprite pixels is 2 wide. The extra pixel leaves a strip of
    // 2, so the quad covers 60: from 0 to 60, or from 2 to 62 when flipped.
    for (const auto& [flip, left] : {std::pair(Flip::None, 0.0f), std::pair(Flip::Horizontal, 2.0f)}) {
        picture.SetFlip(flip);
        ASSERT_TRUE(GetEngine().Draw());
        const std::vector<Vertex> quad = picture.GetPanel()->Meshes().Vertices();
        EXPECT_NEAR(quad.front().position.x, left, 0.01f);
        EXPECT_NEAR(quad.back().position.x, left + 60, 0.01f);
    }
}

TEST_F(UISpritePivotTest, TakesTheFirstSpriteOfItsAtlasAndMakesRoomForABorder) {
    EXPECT_NE(Make<UISpritePivot>(R"(<UISpritePivot mAtlas="ui"/>)").GetSprite(), nullptr);
    const auto& panel = Make<UISpritePivot>(R"(<UISpritePivot sprite="panel" size="2,2000"/>)");
    const Vec4 border = panel.GetSprite()->border;
    // The width of 2 is too small for the left and right borders and is raised to their sum, while
    // the height stays.
    EXPECT_NEAR(panel.Size().x, border.x + border.z, 1);
    EXPECT_EQ(panel.Size().y, 2000);
}

TEST_F(UISpritePivotTest, TheNextSpriteIsTakenOnce) {
    auto& picture = Make<UI2DSpritePivot>(R"(<UI2DSpritePivot sprite="white" nextSprite="panel"/>)");
    Tick();
    EXPECT_EQ(picture.GetSprite()->Name(), "panel");
    // If the next sprite were not used up by the first tick, the second would bring "panel" back.
    picture.SetSprite("white");
    Tick();
    EXPECT_EQ(picture.GetSprite()->Name(), "white");
}

} // namespace
} // namespace game
