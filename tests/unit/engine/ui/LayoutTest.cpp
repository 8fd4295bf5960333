/*
 * Checks where anchors, scrolling panels and grids put their widgets, and which entries of a list
 * ShowOnly leaves active. Objects come from XML and are found again by name; places are compared
 * in UI units with the origin in the middle of the screen. Anchors answer to a new screen or
 * parent size after a tick, whereas a grid is laid out as soon as it is made.
 */
#include "engine/ui/Grid.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Panel.h"
#include "unit/engine/ui/WidgetsTest.h"

namespace engine {
namespace {

using LayoutTest = WidgetsTest;

TEST_F(LayoutTest, AnchorsFollowTheScreenAndKeepOutOfTheNotch) {
    Make(R"(<Widget name="all">
        <also><Anchor to="Screen" stretch="Both" margin="10,0,30,0"/></also>
        <Object name="low"><also><Anchor side="BottomRight" offset="-5,5"/></also></Object>
        <Object name="high"><also><Anchor to="SafeArea" side="Top"/></also></Object>
    </Widget>)");
    int resizes = 0;
    UIRoot::Get().onResize.Add(mRoot, [&] { ++resizes; });
    // World positions are turned back into UI units to compare them with the screen's.
    const auto placeOf = [this](std::string_view name) { return Named(name).WorldPosition() * kUIUnitsPerWorldUnit; };
    const auto expect = [&](int width, int height, float notch, Vec2 low, float high) {
        Screen::Get().Resize(width, height);
        Screen::Get().SetNotch(notch);
        Tick();
        EXPECT_LT(Distance(placeOf("low"), low), 0.01f) << width << " x " << height;
        EXPECT_LT(Distance(placeOf("high"), {0, high}), 0.01f) << width << " x " << height;
    };
    // 540 by 1170 pixels are 1080 by 2340 UI units. The right edge at 540 less the margin of 30
    // and the offset of 5 gives 505, the bottom gives -1170 + 5 = -1165, and the notch lowers the
    // top from 1170 to 1074.
    expect(540, 1170, 96, {505, -1165}, 1074);
    expect(1440, 1920, 0, {685, -955}, 960);
    Tick();
    // The size and the notch change together before each of the first two ticks, and the third
    // tick finds nothing new.
    EXPECT_EQ(resizes, 2);
    Screen::Get().SetNotch(0, 90, 50);
    EXPECT_EQ(Screen::Get().SafeArea(), (Rect{{-630, -910}, {630, 960}}));
}

TEST_F(LayoutTest, AStretchedListKeepsItsScrolling) {
    auto& frame = Make<Widget>(R"(<Widget size="400,400">
        <Panel name="list" clipping="Soft"><also><Anchor stretch="Both"/></also></Panel>
    </Widget>)");
    auto& list = Named<Panel>("list");
    list.ScrollTo({0, 150});
    frame.SetHeight(800);
    Tick();
    EXPECT_EQ(list.Object().Position(), (Vec2{0, 150}));
    // Scrolling moves the panel up by 150 and its clip down by as much, so the window seen stays
    // put: -400 to 400 becomes -550 to 250.
    EXPECT_EQ(list.ClipRegion(), (Rect{{-200, -550}, {200, 250}}));
}

TEST_F(LayoutTest, AGridLaysOutWhatIsSwitchedOn) {
    // In the first row, widths of 100, 60 and 2 * 20 with two gaps make 220, starting at -110. So
    // c is centred at -60, b begins at 0, where its left pivot puts its position, and a is centred
    // at 90. The switched-off widget takes no room. By name, the order from the top is a, b, c.
    const std::pair<std::string_view, std::array<Vec2, 3>> cases[] = {
        {R"(gap="10,0")", {{{-60, 0}, {0, 0}, {90, 0}}}},
        {R"(columns="2" pivot="TopLeft" gap="10,10")", {{{50, -20}, {110, -20}, {50, -60}}}},
        {R"(columns="1" cell="0,100" byName="true")", {{{0, -100}, {-30, 0}, {0, 100}}}},
    };
    for (const auto& [fields, places] : cases) {
        SceneObject& grid = Make(fmt::format(R"(<Grid {}>
            <Widget name="c" size="100,40"/>
            <Widget size="900,900" active="false"/>
            <Widget name="b" size="60,20" pivot="Left"/>
            <Widget name="a" size="20,10" scale="2"/>
        </Grid>)",
                                             fields));
        EXPECT_EQ((std::array{Named("c").Position(), Named("b").Position(), Named("a").Position()}), places) << fields;
        grid.Destroy();
    }
}

TEST_F(LayoutTest, ShowOnlyCountsEmptyLinksToo) {
    Make(R"(<Object><Widget name="a"/><Widget name="c" active="false"/></Object>)");
    // The empty link keeps its index 1, so index 2 means c; -1 below matches none and hides them
    // all.
    ShowOnly(std::vector<Link<Widget>>{Named<Widget>("a"), nullptr, Named<Widget>("c")}, 2);
    EXPECT_TRUE(!Named("a").IsActive() && Named("c").IsActive());
    ShowOnly(std::vector<Link<SceneObject>>{Named("a"), Named("c")}, -1);
    EXPECT_FALSE(Named("a").IsActive() || Named("c").IsActive());
}

} // namespace
} // namespace engine
