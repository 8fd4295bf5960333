/*
 * Checks that renderers placed inside the UI get sorting orders that fit the panels around them.
 * The fixture builds a window from a template, and the tests change panel orders, run the step
 * before drawing and read the orders again. Small helper components for order and texture movement
 * are checked the same way.
 */
#include "game/ui/spare/UIRenderer.h"

#include "engine/render/Material.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "support/WindowTest.h"

namespace game {
namespace {

class UIRendererTest : public WindowTest {
protected:
    // Part() and Orders() look inside mWindow, so this has to run first in each test.
    SceneObject& Make(std::string_view templateText) {
        AddContent("templates/figure.prefab", templateText);
        mWindow = Instantiate("figure", &UIRoot::Get().Object());
        return *mWindow;
    }
    template <class T> T& Part(std::string_view name) { return mWindow->FindChild(name, Depth::Descendants)->Get<T>(); }
    std::vector<int> Orders() {
        return {Part<Renderer>("a").Order(), Part<Renderer>("b").Order(), Part<Renderer>("c").Order()};
    }
    static void PrepareAPicture() { World::Get().Run(Hook::BeforeDraw); }

    Ref<SceneObject> mWindow;
};

TEST_F(UIRendererTest, AFigureStaysBetweenItsWidgetAndTheFrontPanel) {
    Panel& window = Make(R"(<Panel order="10" sortingLayer="Middle">
      <Picture name="back" sprite="white"/>
      <UIRenderer name="figure" mBgWidget="#back" mFgPanel="#front">
        <SpriteRenderer name="a" order="5"/><SpriteRenderer name="b" order="7" active="false"/><SpriteRenderer name="c" order="6"/>
      </UIRenderer>
      <Panel name="front" order="2"/>
    </Panel>)")
                        .Get<Panel>();
    auto& figure = Part<UIRenderer>("figure");
    figure.Reset(nullptr, Note("changed"));
    // The orders 5, 7 and 6 keep their sequence but now start at 12, above the window's 10. The
    // inactive "b" is counted too, so that it fits when it appears, and the front panel moves from
    // 2 to 15, just above the highest.
    EXPECT_EQ(Orders(), (std::vector{12, 14, 13}));
    EXPECT_EQ(Part<Renderer>("a").GetSortingLayer(), SortingLayer::Middle);
    EXPECT_EQ(Part<Panel>("front").Order(), 15);
    EXPECT_EQ(figure.GetMaxSortingOrder(UIRenderer::FrontPanel::Include), 15);
    EXPECT_EQ(TakeDiary(), "changed");

    // A lower window still lies beneath the figure, so nothing is renumbered and the callback
    // stays silent.
    window.SetOrder(8);
    PrepareAPicture();
    EXPECT_EQ(Orders(), (std::vector{12, 14, 13}));
    EXPECT_EQ(TakeDiary(), "");

    // At 20 the window would cover the figure, so all orders rise by 10 and the callback runs
    // once.
    window.SetOrder(20);
    PrepareAPicture();
    EXPECT_EQ(Orders(), (std::vector{22, 24, 23}));
    EXPECT_EQ(Part<Panel>("front").Order(), 25);
    EXPECT_EQ(TakeDiary(), "changed");
}

TEST_F(UIRendererTest, TheSpareHelpersFollowTheirPanelAndTheClock) {
    Make(R"(<Panel name="window" order="10">
      <SpriteRenderer name="a"><also><UIEffectEmitterWidget/></also></SpriteRenderer>
      <SpriteRenderer name="b"><also><UISortingOrderForRenderer mGetSortingOrderPanel="#other" mCurrentRenderer="#b"/></also></SpriteRenderer>
      <SpriteRenderer name="c"><also><MaterialMoveUV mRenderer="#c" mUVx="0.5"/></also></SpriteRenderer>
      <Panel name="other" order="3"/>
    </Panel>)");
    TickFor(2);
    PrepareAPicture();
    // "a" takes the order of the window, 10. "b" gets 13, which is 10 plus the 3 of the inner
    // panel. "c" has no helper for its order and stays at 0.
    EXPECT_EQ(Orders(), (std::vector{10, 13, 0}));
    // 0.5 a second for two seconds makes 1, and the offset is not wrapped back to 0.
    EXPECT_NEAR(Part<Renderer>("c").GetMaterial()->TextureOffset().x, 1, 0.01f);
}

} // namespace
} // namespace game
