/*
 * Draws panels with pictures and labels and reads single points of the screen as hex colours to
 * see what is on top, clipped or faded. A panel keeps the meshes of its widgets between frames, so
 * many tests draw until it rests, change one thing and look again. Counters for draws, mesh writes
 * and allocations show whether the kept data was really reused. The last tests cover bounds,
 * partly revealed pictures, long labels and faulty XML.
 */
#include "engine/ui/Panel.h"

#include "engine/render/Material.h"
#include "engine/text/ShownWords.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"
#include "support/Allocations.h"
#include "unit/engine/ui/WidgetsTest.h"

namespace engine {
namespace {

using PanelTest = WidgetsTest;

TEST_F(PanelTest, WhatIsDrawnOnTop) {
    constexpr std::string_view kRed = R"(<Picture sprite="white" size="200,200" color="#ff0000"/>)";
    constexpr std::string_view kBlue = R"(<Picture sprite="white" size="200,200" color="#0000ff"/>)";
    // A panel without an order takes its turn among the widgets around it, so a later red covers
    // it. With an order it beats even a depth of 900 outside, and the sorting layer named Back,
    // which also holds for the panel inside, beats an order of 900.
    for (const std::string_view redOnTop : {
             R"({blue}{red})",
             R"(<Widget depth="1">{red}</Widget>{blue})",
             R"(<Panel>{blue}</Panel>{red})",
             R"(<Panel order="1">{red}</Panel><Widget depth="900">{blue}</Widget>)",
             R"(<Panel order="2">{blue}<Panel>{red}</Panel></Panel>)",
             R"(<Panel sortingLayer="Back"><Panel>{red}</Panel></Panel><Panel order="900">{blue}</Panel>)",
             // The second of two pictures from one atlas must not join the first under what lies between them.
             R"({blue}<Label text="■" fontSize="600" color="#0000ff"/>{red})",
             R"({blue}<SpriteRenderer sprite="white" size="200,200" color="#0000ff"/>{red})",
         }) {
        const std::string inner = fmt::format(fmt::runtime(redOnTop), fmt::arg("red", kRed), fmt::arg("blue", kBlue));
        SceneObject& made = Make("<Object>" + inner + "</Object>");
        // Both pictures cover the middle of the screen, so the colour there names the upper one.
        EXPECT_EQ(Seen(), "ff0000") << redOnTop;
        made.Destroy();
    }
}

TEST_F(PanelTest, KeptQuadsFollowEveryChange) {
    Make(R"(<Object>
        <Picture name="first" sprite="white" pos="-300,0" size="200,200" color="#ff0000"/>
        <Widget name="holder"><Picture name="second" sprite="white" size="200,200" color="#0000ff"/></Widget>
        <Panel name="other" pos="0,600"/>
    </Object>)");
    EXPECT_EQ(Seen(), "0000ff");
    Named("first").SetActive(false);
    // Two points are read and joined into one string: blue still in the middle, and black where
    // the first picture was.
    EXPECT_EQ(Seen() + Seen({-300, 0}), "0000ff000000");
    Named("first").SetActive(true);
    EXPECT_EQ(Seen() + Seen({-300, 0}), "0000ffff0000");
    Named("holder").SetPosition({300, 0});
    EXPECT_EQ(Seen() + Seen({300, 0}), "0000000000ff");
    Named<Picture>("second").SetWidth(800);
    EXPECT_EQ(Seen(), "0000ff");
    Named<Widget>("holder").SetAlpha(0.2f);
    // An alpha of 0.2 over black leaves 0.2 * 255 = 51, which is hex 33.
    EXPECT_EQ(Seen(), "000033");
    Named("second").SetParent(&Named("other"), Placement::KeepLocal);
    // With its local place kept, the picture appears at its new parent, and in full blue, because
    // the holder's alpha no longer applies.
    EXPECT_EQ(Seen() + Seen({0, 600}), "0000000000ff");
}

TEST_F(PanelTest, ARestingPanelWakesAtEveryChange) {
    struct Case {
        std::string_view what;
        std::function<void()> change;
        std::string_view seen;
    };
    // From back to front lie the green spark, the red ground and the blue word in the inner panel.
    // Whatever hides the word or lifts the ground shows red; lifting the spark above the panels
    // shows green.
    const Case cases[] = {
        {"colour", [&] { Named<Label>("word").SetColor(kWhite); }, "ffffff"},
        {"text", [&] { Named<Label>("word").SetText(""); }, "ff0000"},
        {"format", [&] { Named<Label>("word").Format().size = 1; }, "ff0000"},
        {"place", [&] { Named("word").SetPosition({0, 900}); }, "ff0000"},
        {"material", [&] { Named<Label>("word").OwnMaterial().SetColor(kTransparent); }, "ff0000"},
        {"depth", [&] { Named<Picture>("ground").SetDepth(1); }, "ff0000"},
        {"the panel's order", [&] { Named<Panel>("inner").SetOrder(-1); }, "ff0000"},
        {"the panel's alpha", [&] { Named<Panel>("inner").SetAlpha(0); }, "ff0000"},
        {"the panel's clip", [&] { Named<Panel>("inner").SetClipOffset({0, 900}); }, "ff0000"},
        {"a widget of the outer panel", [&] { Named<Widget>("holder").SetAlpha(0); }, "ff0000"},
        {"another renderer's order", [&] { Named<SpriteRenderer>("spark").SetOrder(1); }, "00ff00"},
    };
    for (const auto& [what, change, seen] : cases) {
        SceneObject& made = Make(R"(<Object>
            <Picture name="ground" sprite="white" size="200,200" color="#ff0000"/>
            <SpriteRenderer name="spark" sprite="white" size="200,200" color="#00ff00" order="-2"/>
            <Widget name="holder"><Panel name="inner" clipping="Soft" size="400,400">
                <Label name="word" text="■" fontSize="600" color="#0000ff" pos="0,-60"/>
            </Panel></Widget>
            <Picture sprite="white" size="200,200" pos="400,0"/>
        </Object>)");
        // Drawn several times first, so that the change meets panels that have come to rest. The
        // white picture at the side must be there before and after.
        for (int picture = 0; picture < 4; ++picture) ASSERT_EQ(Seen() + Seen({400, 0}), "0000ffffffff") << what;
        change();
        // The second look catches a change that would last for one frame only.
        for (int picture = 0; picture < 2; ++picture) EXPECT_EQ(Seen(), seen) << what;
        EXPECT_EQ(Seen({400, 0}), "ffffff") << what;
        made.Destroy();
        Tick();
    }
}

TEST_F(PanelTest, ARestingPanelVisitsNoWidgetAndWakesWithoutRebuilding) {
    // Counts how often the panel asks for its quads and then draws like any picture.
    struct Counting : Picture {
        void Draw(Painter& painter) override {
            ++draws;
            Picture::Draw(painter);
        }
        int draws = 0;
    };
    auto& panel = Make<Panel>("<Panel/>");
    auto& picture = SceneObject::Create("picture", &panel.Object()).Add<Counting>();
    picture.Object().SetLayer(panel.Object().GetLayer());
    picture.SetSprite("white");
    picture.SetSize({200, 200});
    for (int frame = 0; frame < 5; ++frame) EXPECT_EQ(Seen(), "ffffff");
    // Five frames need a single visit, as the others are drawn from the kept mesh.
    EXPECT_EQ(picture.draws, 1);

    panel.SetAlpha(0.2f);
    EXPECT_EQ(Seen(), "333333");
    // The one write is from the first frame: fading the whole panel changes the picture without
    // touching its vertices.
    EXPECT_EQ(panel.Meshes().Writes(), 1);
}

TEST_F(PanelTest, ScrollingScalingAndFadingRebuildAndAllocateNothing) {
    auto& panel = Make<Panel>(R"(<Panel clipping="Soft" size="900,900">
        <Grid columns="1">
            <Button use="common/button_price" text="1"/>
            <Button use="common/button_green" text="Two"/>
            <Button use="common/button_green" text="Three"/>
        </Grid>
    </Panel>)");
    const auto frame = [this] {
        Tick();
        ASSERT(GetEngine().Draw());
    };
    // The first frame builds the meshes and lets buffers grow, so the counts are taken after it.
    frame();
    EXPECT_EQ(Graphics::Get().DrawCalls(), 2);
    const uint64_t writes = panel.Meshes().Writes();
    const size_t allocations = AllocationCount();
    // All three changes concern the panel as a whole, so the kept quads of the buttons remain
    // valid.
    panel.ScrollTo({0, 33.3f});
    panel.SetAlpha(0.5f);
    panel.Object().SetScale(1.01f);
    frame();
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_EQ(panel.Meshes().Writes(), writes);
}

TEST_F(PanelTest, TheClipStandsStillForEyesFingersAndScripts) {
    auto& panel = Make<Panel>(R"(<Panel clipping="Soft" size="400,400">
        <Button sprite="white" pos="0,-300" size="400,100"><Label text="low"/></Button>
    </Panel>)");
    int moves = 0;
    panel.onClipMove = [&] { ++moves; };
    const auto noticedAt = [this](Vec2 point) {
        // The colour is read 150 to the side of the point, on the bare button, because the label's
        // letters stand in the middle.
        return std::array{Seen(point + Vec2{150, 0}) == "ffffff", TouchRouter::TopmostAt(OnScreen(point)) != nullptr,
                          FindWords("low").has_value()};
    };
    // The button reaches from -350 to -250 and the clip ends at -200, so it is out of sight, out
    // of reach and not found by its words.
    EXPECT_EQ(noticedAt({0, -300}), (std::array{false, false, false}));
    panel.ScrollTo({0, 300});
    EXPECT_EQ(noticedAt({}), (std::array{true, true, true}));
    EXPECT_EQ(moves, 1);
    panel.SetAlpha(0);
    // A fully transparent panel hides its words from the search too, even though they lie within
    // the clip.
    EXPECT_FALSE(FindWords("low"));
}

TEST_F(PanelTest, ContentIsConstrainedToCoverOrStayWithinWhatIsFullySeen) {
    // The soft edge of 10 on each side leaves -100 to 100 fully seen.
    const auto& panel = Make<Panel>(R"(<Panel clipping="Soft" size="220,220" softness="10,10"/>)");
    EXPECT_EQ(panel.ConstrainOffset({{-500, -500}, {500, 500}}), (Vec2{0, 0}));
    // Content wider than the view must cover it: its left edge at -70 has to go 30 to the left,
    // and its top at 60 has to go 40 up.
    EXPECT_EQ(panel.ConstrainOffset({{-70, -900}, {500, 60}}), (Vec2{-30, 40}));
    // Smaller content must stay inside instead, so its right edge at 130 comes back by 30.
    EXPECT_EQ(panel.ConstrainOffset({{90, -20}, {130, 20}}), (Vec2{-30, 0}));
}

TEST_F(PanelTest, BoundsOfAHiddenModel) {
    // The model's own place, scale of 0 and inactive state must not matter, since the bounds are
    // given in its own space.
    const SceneObject& model = Make(R"(<Widget size="100,100" pos="500,0" scale="0" active="false">
        <Widget pos="100,0" size="20,20" pivot="Left" scale="2"/>
        <Widget pos="0,200" size="10,10" active="false"/>
        <Panel pos="0,-100" clipping="Soft" size="20,20"><Widget size="900,900"/></Panel>
    </Widget>)");
    // The right edge is 100 + 2 * 20 = 140, as the left pivot sits at 100. The widget of 900
    // counts only as far as its panel's clip, which ends at -110. The inactive child is left out
    // here and reaches 200 + 5 = 205 when included.
    EXPECT_EQ(WidgetBounds(model), (Rect{{-50, -110}, {140, 50}}));
    EXPECT_EQ(WidgetBounds(model, Inactive::Include).max.y, 205);
}

TEST_F(PanelTest, APictureShowsItsAmount) {
    // A point in each quarter, clockwise from the upper right.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"(reveal="Horizontal" amount="0.5")", "..##"},
        {R"(reveal="Vertical" amount="0.5" invert="true")", "#..#"},
        {R"(reveal="Radial" amount="0")", "...."},
        {R"(reveal="Radial" amount="0.2")", "#..."},
        {R"(reveal="Radial" amount="0.5")", "##.."},
        {R"(reveal="Radial" amount="0.8")", "###."},
        {R"(reveal="Radial" amount="0.4" invert="true")", "..##"},
        {R"(region="0.5,0,1,0.5")", ".#.."},
    };
    for (const auto& [fields, expected] : cases) {
        SceneObject& made = Make(fmt::format(R"(<Picture sprite="white" size="800,800" {}/>)", fields));
        std::string seen;
        for (const Vec2 point : {Vec2{200, 200}, {200, -200}, {-200, -200}, {-200, 200}})
            seen += Seen(point) == "ffffff" ? '#' : '.';
        EXPECT_EQ(seen, expected) << fields;
        made.Destroy();
    }
}

TEST_F(PanelTest, ALabelShowsItsLatestTextHoweverLong) {
    auto& label = Make<Label>(R"(<Label text="■" fontSize="600" align="Left" pos="-300,0"/>)");
    EXPECT_EQ(Seen(), "ffffff");
    label.SetText("");
    EXPECT_EQ(Seen(), "000000");
    // The square still comes first and covers the middle, so it has to appear in spite of the
    // length.
    label.SetText("■" + std::string(100'000, 'm'));
    EXPECT_EQ(Seen(), "ffffff");
    // None of the long text went into the panel's own mesh.
    EXPECT_TRUE(mRoot.Get<Panel>().Meshes().Vertices().empty());
}

TEST_F(PanelTest, MistakesAreNamedAndTheRestIsDrawn) {
    Make(R"(<Picture sprite="white" size="200,200">
        <Picture sprite="nothing" size="-5,0" reveal="Radial" amount="0.3"/>
        <Label font="lost" fontSise="3"/>
        <Slider/>
        <TextField call="Nobody"/>
        <Typewriter/>
    </Picture>)");
    // The widgets with missing parts also get a touch and a typed letter, and the outer picture
    // must still be drawn.
    Tap();
    player::Do({.kind = InputEvent::Kind::Text, .text = "a"});
    EXPECT_EQ(Seen(), "ffffff");
    const std::string problems = TakeProblems();
    for (const char* named :
         {"nothing", "lost", "fontSise", "Slider.bar", "TextField.label", "Nobody", "needs a Label"})
        EXPECT_NE(problems.find(named), std::string::npos) << named << " is not in:\n" << problems;
}

} // namespace
} // namespace engine
