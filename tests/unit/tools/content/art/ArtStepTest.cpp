/*
 * Builds atlases from small SVG files and checks the atlas text, the pixels of the page and the
 * problems. A folder below art/, such as toys, becomes an atlas, while files directly in art/,
 * such as lamp.svg, share their ids, styles and lists of words with all sprites. Tests write
 * sources, call Build and look into out/. A second Build works on the output of the first, which
 * shows whether a change is noticed.
 */
#include "content/art/ArtStep.h"

#include "content/art/ImagesStep.h"
#include "engine/core/Problem.h"
#include "engine/render/Image.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

namespace content {
namespace {

using testing::HasSubstr;
using testing::Not;

class ArtStepTest : public testing::Test {
protected:
    ArtStepTest() { ShareInk("#ff0000"); }

    // Writes the shared file anew with another fill for the class "ink". The constructor has done
    // so with red, so each test starts with a valid lamp.svg. The doubled braces are how fmt
    // writes single ones; only the lone {} takes the colour.
    void ShareInk(std::string_view colour) {
        Write("lamp.svg",
              fmt::format(R"(<svg><style>.ink {{ fill: {} }}</style><metadata id="kinds">big small</metadata>
            <rect id="big" width="4" height="4"/><rect id="small" width="1" height="1"/></svg>)",
                          colour));
    }

    void Write(const Path& name, std::string_view text) {
        ASSERT_TRUE(engine::WriteFile(mFolder / "art" / name, text));
    }

    /// Answers the problems.
    std::string Build() {
        // A new collector for each build keeps the problems of an earlier one out of the answer.
        const engine::ProblemCollector collector;
        BuildArt(mFolder / "art", mFolder / "out");
        return collector.ToString();
    }

    std::string AtlasText() const { return *engine::ReadFile(mFolder / "out/toys.atlas"); }

    /// As RGBA, with one digit each: colours may be off by a little.
    std::string PixelAt(int x, int y) const {
        // The page is loaded anew for each pixel, so it is that of the latest build. A place right
        // of or below the page gives "none", which fails a comparison instead of reading outside
        // the image.
        const engine::Result<engine::Image> page = engine::Image::Load(mFolder / "out/toys.webp");
        if (!page || x >= page->width || y >= page->height) return "none";
        const engine::Pixel pixel = page->At(x, y);
        // Rounds to the nearest of 16 steps that are 17 apart: 255 gives 263 / 17 = 15, or f, and
        // 128 gives 136 / 17 = 8.
        const auto digit = [](uint8_t channel) { return (channel + 8) / 17; };
        return fmt::format("{:x}{:x}{:x}{:x}", digit(pixel.r), digit(pixel.g), digit(pixel.b), digit(pixel.a));
    }

    engine::TemporaryFolder mFolder;
};

TEST_F(ArtStepTest, DescribesAndDrawsASprite) {
    // The box of 16 x 16 units at density 0.5 makes 8 x 8 pixels, and a gutter of 2 on each side
    // makes the page 12 x 12. The size stays in units. The pivot is where the point 0,0 lies,
    // counted from the lower left: 4 / 16 across, and 4 / 16 up, as the box ends at y = 4.
    Write("toys/ball.svg", R"(<svg viewBox="-4 -12 16 16" data-density="0.5" data-border="1,2,3,4">
        <use href="#big" x="-4" y="-12" class="ink" opacity=".5"/></svg>)");
    ASSERT_EQ(Build(), "");
    EXPECT_THAT(AtlasText(), HasSubstr(R"(<page image="toys.webp" size="12,12">)"));
    EXPECT_THAT(AtlasText(),
                HasSubstr(R"(<sprite name="ball" rect="2,2,8,8" size="16,16" pivot="0.25,0.25" border="1,2,3,4"/>)"));
    EXPECT_EQ(PixelAt(3, 3), "f008") << "straight alpha, and no rim in another colour";
    // The square of 4 units covers 2 x 2 pixels, from 2,2 to 3,3, so this is the first one beside
    // it. Only its alpha counts, since the colour of a clear pixel can't be seen.
    EXPECT_EQ(PixelAt(4, 3).back(), '0');
    EXPECT_EQ(PixelAt(0, 0), "f008") << "the gutter repeats the edge";
}

TEST_F(ArtStepTest, AChangeOfSharedArtReachesTheSprite) {
    Write("toys/ball.svg", R"(<svg viewBox="0 0 4 4"><use href="#big" class="ink"/></svg>)");
    ASSERT_EQ(Build(), "");
    // The sprite's own file stays as it is; only the style that it uses changes.
    ShareInk("blue");
    ASSERT_EQ(Build(), "");
    EXPECT_EQ(PixelAt(2, 2), "00ff");
}

TEST_F(ArtStepTest, MakesASpriteForEachWordAndForgetsRemovedOnes) {
    // The @ in the file name and in the reference stands for each word of the list "kinds", so
    // this one file makes ball_big and ball_small.
    Write("toys/ball_@.svg", R"(<svg viewBox="0 0 4 4" data-each="#kinds"><use href="#@"/></svg>)");
    Write("toys/doll.svg", R"(<svg viewBox="0 0 4 4"/>)");
    ASSERT_EQ(Build(), "");
    std::filesystem::remove(mFolder / "art/toys/doll.svg");
    ASSERT_EQ(Build(), "");
    EXPECT_THAT(AtlasText(), HasSubstr("\"ball_big\""));
    EXPECT_THAT(AtlasText(), HasSubstr("\"ball_small\""));
    EXPECT_THAT(AtlasText(), Not(HasSubstr("doll")));
}

TEST_F(ArtStepTest, RepeatsASpriteOfAnotherAtlasInItsOwnDensity) {
    // The repeated sprite lies in the atlas zoo and has 4 x 4 units, so density 0.5 gives it 2 x 2
    // pixels here. Size and pivot are those of the original: 0,0 is halfway across a box that
    // starts at x = -2, and at its top edge, hence 0.5,1.
    Write("toys/small_ball.svg", R"(<svg data-of="ball_big" data-density="0.5"/>)");
    Write("zoo/ball_@.svg", R"(<svg viewBox="-2 0 4 4" data-each="#kinds"><use href="#@" class="ink" x="-2"/></svg>)");
    ASSERT_EQ(Build(), "");
    EXPECT_THAT(AtlasText(), HasSubstr(R"(name="small_ball" rect="2,2,2,2" size="4,4" pivot="0.5,1")"));
    EXPECT_EQ(PixelAt(2, 2), "f00f");
    // Nothing in toys changes now, yet its atlas has to be drawn again, because it repeats a
    // sprite of this file.
    Write("zoo/ball_@.svg", R"(<svg viewBox="-2 0 4 4" data-each="#kinds"/>)");
    ASSERT_EQ(Build(), "");
    EXPECT_EQ(PixelAt(2, 2).back(), '0') << "a change of the original reaches it";
}

TEST_F(ArtStepTest, NamesEachMistakeOnceWithFileAndLine) {
    // The complaint begins with the line number and is joined to the file name by a colon, as in
    // "toys/a.svg:3: bad XML".
    struct Case {
        const char* file;
        const char* text;
        const char* complaint;
    };
    // Some cases depend on sums: 1100 units at density 2 are 2200 pixels, 4 at density 999 are
    // 3996, and borders of 2 and 2 use up a side of 4.
    const Case cases[] = {
        {"toys/a.svg", "<svg viewBox='0 0 4 4'>\n<g>\n</svg>", "3: bad XML"},
        {"toys/a.svg", "<html/>", "1: the outermost element must be <svg>"},
        {"toys/a.svg", "\n<svg/>", "2: a sprite needs a viewBox"},
        {"toys/a.svg", "<svg viewBox='0 0 4 -4'/>", "1: this makes 4 x -4 pixels"},
        {"toys/a.svg", "<svg viewBox='0 0 4 1100' data-density='2'/>", "1: this makes 8 x 2200 pixels"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4' data-density='fine'/>", "1: data-density"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4' data-border='1,1'/>", "1: data-border must be"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4' data-border='2,0,2,0'/>", "1: data-border leaves nothing"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4'>\n<use href='#bog'/></svg>", "2: nothing has the id \"bog\""},
        {"toys/a.svg", "<svg viewBox='0 0 4 4'>\n<g fill='url(#bog)'/></svg>",
         "2: nothing has the id \"bog\". Did you mean \"big\"?"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4'>\n<g class='ink oink'/></svg>",
         "2: no style has the class \"oink\". Did you mean \"ink\"?"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4'>\n<g id='big'/></svg>", "2: the id \"big\" is already used"},
        {"toys/a_@.svg", "<svg viewBox='0 0 4 4' data-each='#kind'/>",
         "1: no shared file has a list of words \"#kind\". Did you mean \"kinds\"?"},
        {"toys/a_@.svg", "<svg viewBox='0 0 4 4' data-each='#kinds'>\n<use href='#@-eye'/></svg>",
         "2: nothing has the id \"big-eye\""},
        {"toys/a.svg", "<svg data-of='dol'/>", "1: there is no sprite \"dol\" to repeat. Did you mean \"doll\"?"},
        {"toys/a.svg", "<svg viewBox='0 0 4 4' data-densty='2'/>",
         "1: \"data-densty\" means nothing here. Did you mean \"data-density\"?"},
        {"toys/a.svg", "<svg data-of='doll' data-density='999'/>", "1: this makes 3996 x 3996 pixels"},
        {"toys/Ball.svg", "<svg viewBox='0 0 4 4'/>", "1: the sprite name \"Ball\" may only"},
        {"ui/doll.svg", "<svg viewBox='0 0 4 4'/>", "1: the sprite name \"doll\" is already used"},
        {"more.svg", "<svg>\n<g id='big'/></svg>", "2: the id \"big\" is used twice"},
        {"more.svg", "<svg>\n<style>.soft { filter: url(#bog) }</style></svg>", "2: nothing has the id \"bog\""},
    };
    // Several cases need this sprite: one repeats it, one misspells it, and one uses its name
    // again in another atlas.
    Write("toys/doll.svg", "<svg viewBox='0 0 4 4'/>");
    for (const Case& mistake : cases) {
        Write(mistake.file, mistake.text);
        const std::string problems = Build();
        EXPECT_THAT(problems, HasSubstr(fmt::format("{}:{}", mistake.file, mistake.complaint)));
        // Each problem ends with a line break, so one break means one problem. A mistake in a
        // shared file must not be told again for each sprite.
        EXPECT_EQ(std::ranges::count(problems, '\n'), 1) << problems;
        // Otherwise the mistake would be reported again in the next case and spoil its count.
        std::filesystem::remove(mFolder / "art" / mistake.file);
    }
}

TEST_F(ArtStepTest, APictureOfItsOwnCantRepeatASprite) {
    // Write puts names below art/, so the ".." leads to the folder images beside it.
    Write("../images/ball.svg", "<svg data-of='ball_big'/>");
    const engine::ProblemCollector collector;
    BuildImages(mFolder / "images", mFolder / "out");
    EXPECT_THAT(collector.ToString(), HasSubstr("ball.svg:1: data-of repeats sprites only in an atlas"));
}

} // namespace
} // namespace content
