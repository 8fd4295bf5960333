/*
 * Checks how parts take their place and fill on screens and areas of different shapes, and how
 * widgets are found by id. Most tests build their parts from a short XML text with Make, where
 * bind attributes name the fields of the class under test, then drive that class and read back
 * geometry, values or text. Screen size and UIContainer are shared instances.
 */
#include "engine/device/Screen.h"
#include "engine/ui/Bounds.h"
#include "game/ui/spare/ScreenMeasures.h"
#include "game/ui/spare/UIAdjustSize.h"
#include "game/ui/spare/UIContainer.h"
#include "game/ui/spare/UIRatioScreenStretch.h"
#include "game/ui/widgets/UIProgressBarWithCount.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using GameLayoutTest = WidgetTest;

TEST_F(GameLayoutTest, TheRoomBeyondTheReferenceScreen) {
    // Room is three quarters of what the screen has beyond 720x1280 once the tighter axis fits.
    // 1536x2048 scales to 960x1280, so 240 are left over and 180 are reported; 1080x2340 scales to
    // 720x1560, where 280 give 210. The ratio is 960/720 or 1560/1280, with 0 on the other axis.
    const std::tuple<Vec2, Vec2, Vec2> cases[] = {
        {{720, 1280}, {0, 0}, {0, 1}},
        {{1536, 2048}, {180, 0}, {4 / 3.0f, 0}},
        {{1080, 2340}, {0, 210}, {0, 1.21875f}},
    };
    for (const auto& [screen, room, ratio] : cases) {
        EXPECT_EQ(UIUtils::GetStretchValue(screen), room);
        EXPECT_LT((UIUtils::GetStretchRatio(screen) - ratio).Length(), 1e-5f);
    }
}

// One object is stretched twice, first wide, then tall. A width of 100 must become 100 + 2 * 180 =
// 460 and later be 100 again, which fails if the second call builds on the first result.
TEST_F(GameLayoutTest, StretchingAlwaysStartsFromTheTemplate) {
    auto& stretch = Make<UIRatioScreenStretch>(R"(<UIRatioScreenStretch>
        <Panel name="all" bind="mStrechScroll[1]" size="100,100" center="7,7" clipOffset="3,3"/>
        <Panel name="wide" bind="mStrechScrollWidht[0]" size="100,100"/>
        <Panel name="half" bind="mStrechScrollHalfBottom[0]" size="100,100"/>
        <Panel name="low" bind="mStrechScrollAnchorBottom[0]" size="100,100"/>
        <Widget name="back" bind="mStrechBottom[0]" size="100,100"/>
        <Widget name="strip" bind="mStrechWidht[0]" size="100,100"/>
        <Widget name="left" bind="mAnchorLeft[0]" size="100,100"/>
        <Widget name="right" bind="mAnchorRight[0]" size="100,100"/></UIRatioScreenStretch>)");
    const auto on = [&](int width, int height) {
        Screen::Get().Resize(width, height);
        stretch.PlayStrech();
        std::string all;
        for (const SceneObject& part : stretch.Object().Children()) {
            const Panel* panel = part.Find<Panel>();
            const Rect area = panel ? panel->Area() : part.Get<Widget>().Area();
            const Vec2 middle = part.Position() + area.Center() + (panel ? panel->ClipOffset() : Vec2());
            // Adding 0.0f turns a negative zero into a plain one, which would otherwise print as
            // -0.
            all += fmt::format("{}x{}@{},{} ", area.Size().x, area.Size().y, middle.x + 0.0f, middle.y + 0.0f);
        }
        return all;
    };
    EXPECT_EQ(on(1536, 2048), "460x100@0,0 460x100@0,0 460x100@0,0 460x100@0,0 "
                              "460x100@0,0 460x100@0,0 100x100@-180,0 100x100@180,0 ");
    // The half panel gets 100 + 210 = 310 with its middle 105 lower, so its top edge stays at 50.
    EXPECT_EQ(on(1080, 2340), "100x520@0,0 100x100@0,0 100x310@0,-105 100x100@0,-210 "
                              "100x310@0,0 100x100@0,0 100x100@0,0 100x100@0,0 ");
}

TEST_F(GameLayoutTest, ContentShrinksAndMovesIntoItsArea) {
    // Content of 400x200 is halved to fit the 200x100 room. Content of 20x20 keeps its size and
    // moves from 500 only until its right edge meets 100.
    for (const auto& [size, expected] :
         {std::pair{"400,200", Rect{{-100, -50}, {100, 50}}}, {"20,20", {{80, -10}, {100, 10}}}}) {
        const auto& frame = Make<Widget>(fmt::format(R"(<Widget><Widget name="room" size="200,100"/>
            <UIAdjustSize name="content" pos="500,0" mObjTargetSize="#room"><Widget size="{}"/></UIAdjustSize></Widget>)",
                                                     size));
        Child("content").Get<UIAdjustSize>().Refresh();
        const Rect bounds = WidgetBounds(Child("content"), frame.Object());
        EXPECT_LT((bounds.min - expected.min).Length() + (bounds.max - expected.max).Length(), 0.1f) << size;
    }
}

TEST_F(GameLayoutTest, OnlyTheBarOfThePresentBandShows) {
    auto& bars = Make<UIChangeProgressBar>(R"(<UIChangeProgressBar>
        <ProgressBar use="common/bar_gold" name="low" bind="mProgressBarList[0]"/><ProgressBar use="common/bar_gold" name="high" bind="mProgressBarList[1]"/>
        <ProgressBar use="common/bar_gold" name="full" bind="mProgressBarList[2]"/><Label name="text" bind="mCountLabel"/></UIChangeProgressBar>)");
    // One half still belongs to the low band, and the full bar also serves 12 of 10 and 0 of 0.
    // The value is held between 0 and 1 while the text keeps the raw numbers.
    const std::tuple<int, int, std::string, float> cases[] = {
        {5, 10, "low", 0.5f}, {6, 10, "high", 0.6f}, {6, 12, "low", 0.5f},
        {12, 10, "full", 1},  {0, 0, "full", 1},     {-1, 10, "low", 0},
    };
    for (const auto& [current, max, bar, value] : cases) {
        bars.Init(current, max);
        EXPECT_EQ(Shown(), bar + " text");
        EXPECT_FLOAT_EQ(Child(bar).Get<ProgressBar>().Value(), value);
        EXPECT_EQ(Child("text").Get<Label>().Text(), fmt::format("{}/{}", current, max));
    }
}

TEST_F(GameLayoutTest, ACountedBarMovesInWholeSteps) {
    auto& counted = Make<UIProgressBarWithCount>(R"(<UIProgressBarWithCount>
        <ProgressBar use="common/bar_gold" name="bar" bind="mProgressBar"/><Label name="text" bind="mCountLabel"/></UIProgressBarWithCount>)");
    auto& bar = Child("bar").Get<ProgressBar>();
    counted.Init(3, 10);
    EXPECT_FLOAT_EQ(bar.Value(), 0.3f);
    bar.SetValue(0.58f);
    // 0.58 of ten steps is 5.8, which snaps to 6 even though the value is set on the bar itself.
    EXPECT_FLOAT_EQ(bar.Value(), 0.6f);
    counted.Init(0, 0);
    EXPECT_EQ(bar.Value(), 0);
    // A maximum of 0 is raised to 1, so this bar is empty where the banded one is full.
    EXPECT_EQ(Child("text").Get<Label>().Text(), "0/1");
}

TEST_F(GameLayoutTest, TheContainerKnowsAWidgetOnlyWhileThatLives) {
    UIContainer& container = *UIContainer::Instance();
    auto& widget = Make<Widget>("<Widget/>");
    const UIContainer::Id id = UIContainer::IdOf(widget);
    container.Connect(widget);
    EXPECT_EQ(container.GetWidget(id), &widget);
    EXPECT_EQ(container.GetPanel(id), nullptr);
    widget.Object().Destroy();
    EXPECT_EQ(container.GetWidget(id), nullptr);
}

} // namespace
} // namespace game
