/*
 * Checks the shapes of ribbons by building each from prefab text and probing pixels that must be
 * white or stay black. Each case carries its attributes and both lists of pixels.
 */
#include "engine/render/RibbonRenderer.h"

#include "engine/scene/Prefab.h"
#include "unit/engine/render/DrawingTest.h"

namespace engine {
namespace {

class RenderRibbons : public DrawingTest {};

// A plain ribbon lies centred on its line: width 8 at y 10 covers 6 to 14. A hanging one has the
// line as its upper edge, so width 12 covers -2 to 10. The arc is the lower half of an ellipse,
// and Inside fills the outline.
TEST_F(RenderRibbons, LieOnTheirLineAsTheirStyleSays) {
    const struct {
        const char* ribbon;
        std::vector<std::pair<int, int>> covered;
        std::vector<std::pair<int, int>> clear;
    } cases[] = {
        {"line='-20,10; 0,10; 20,10' width='8'", {{0, 12}, {0, 8}, {-19, 10}, {18, 10}}, {{0, 16}, {0, 4}, {22, 10}}},
        {"line='0,-20; 0,20' width='8'", {{-3, 0}, {2, 18}}, {{-7, 0}, {6, 0}}},
        {"line='-20,10; 20,10' width='12' style='Hanging'", {{0, 8}, {0, 0}, {-19, 2}}, {{0, 12}, {0, -5}}},
        {"arc='20,30' width='6'", {{0, -30}, {-20, -3}, {19, -3}}, {{0, 0}, {0, 30}, {-20, 6}}},
        {"line='-20,0; 0,30; 20,0; 0,-30' style='Inside'",
         {{0, 0}, {0, 25}, {0, -25}, {12, 0}},
         {{-23, 25}, {23, -25}}},
    };
    for (const auto& [ribbon, covered, clear] : cases) {
        SCOPED_TRACE(ribbon);
        const auto prefab = Prefab::FromText(fmt::format("<RibbonRenderer {}/>", ribbon), "test");
        ASSERT_TRUE(prefab);
        SceneObject& object = Instantiate<RibbonRenderer>(*prefab, &mStage)->Object();
        for (const auto [x, y] : covered) EXPECT_EQ(Seen(x, y), "ffffff") << x << "," << y;
        for (const auto [x, y] : clear) EXPECT_EQ(Seen(x, y), "000000") << x << "," << y;
        // Gone before the next case, whose black pixels it might cover.
        object.Destroy();
        Tick();
    }
}

} // namespace
} // namespace engine
