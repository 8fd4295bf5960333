/*
 * Packs pictures of one colour into a shared texture, one after another, and then looks at the
 * screen to see whether the widgets that were served first still show their own.
 */
#include "game/ui/spare/UITextureAtlas.h"

#include "engine/ui/Picture.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using UITextureAtlasTest = WidgetTest;

TEST_F(UITextureAtlasTest, WidgetsKeepTheirPicturesAsItGrowsAndWhatIsTooLargeStaysOut) {
    const struct {
        const char* name;
        int size;
        Pixel color;
    } kPictures[] = {{"red", 100, {255, 0, 0, 255}},
                     {"huge", 1100, {}},
                     {"blue", 200, {0, 0, 255, 255}},
                     {"green", 90, {0, 255, 0, 255}}};
    const TemporaryFolder folder;
    for (const auto& [name, size, color] : kPictures) {
        // The same file is written again in each round, so its bytes are read into the content
        // before the next one replaces them.
        ASSERT_TRUE(Image::Filled(size, size, color).SavePng(folder / "made.png"));
        AddContent(fmt::format("textures/{}.png", name), *ReadFile(folder / "made.png"));
    }
    ReloadContent();

    std::vector<TexturePicture*> widgets;
    for (const auto& picture : kPictures) {
        // size() is read before the widget is added, so widget i lies at 100 * i, which the check
        // of the screen relies on.
        widgets.push_back(
            &Make<TexturePicture>(fmt::format("<TexturePicture size='80,80' pos='{},0'/>", 100 * widgets.size())));
        UITextureAtlas::Instance()->SetPackedTexture(*widgets.back(), picture.name);
    }
    // The first and the last widget share a texture, so the early one was carried along as the
    // atlas filled up.
    EXPECT_EQ(widgets[0]->GetTexture(), widgets[3]->GetTexture());
    EXPECT_FALSE(widgets[1]->GetTexture());
    const Result<Image> screen = player::TakePicture();
    ASSERT_TRUE(screen);
    // Index 1 is left out, as the picture of 1100 got no texture.
    for (const int index : {0, 2, 3}) EXPECT_EQ(screen->At(540 + 100 * index, 960), kPictures[index].color) << index;
}

} // namespace
} // namespace game
