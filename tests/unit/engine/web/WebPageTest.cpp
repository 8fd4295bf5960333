/*
 * Hands markup to `WebPage::From` and reads back what can be seen of the result: drawn pixels, the
 * height, links and the files that a page names. The `Page` helper takes away the body's margin,
 * so that places in the picture follow from the markup. Files are passed in as a map from name to
 * bytes. Markup that is to be refused goes to `From` directly, since the helper dereferences what
 * it gets.
 */
#include "engine/web/WebPage.h"

#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

constexpr Pixel kRed{255, 0, 0, 255};
constexpr Pixel kGround{255, 255, 255, 255};

class WebPageTest : public GameTest {
protected:
    static std::unique_ptr<WebPage> Page(std::string_view html, WebPage::Files files = {}) {
        return std::move(*WebPage::From("<body style='margin:0'>" + std::string(html), std::move(files), {400, 400}));
    }

    // The picture takes the way over a folder because it is saved to a path. Its bytes are read
    // before the folder goes out of scope.
    static std::string Png(int width, int height) {
        const TemporaryFolder folder;
        EXPECT_TRUE(Image::Filled(width, height, kRed).SavePng(folder / "red.png"));
        return *ReadFile(folder / "red.png");
    }

    static std::string Repeated(std::string_view piece, int times) {
        std::string text;
        while (times-- > 0) text += piece;
        return text;
    }
};

TEST_F(WebPageTest, StripsJoinToTheWholePage) {
    const auto page = Page("<h1>Jiggly 제목</h1><p style='border:2px solid red; border-radius:9px'>" +
                           Repeated("wrap <a href=x>these</a> words ", 9));
    // Otherwise part of the compared area would lie below the page.
    ASSERT_GT(page->Height(), 256);
    const Image whole = page->Draw(0, 256, kWhite);
    Image joined = Image::Filled(400, 256, {});
    // Sixteen strips of 16 rows make up the 256. Letters and borders that a strip's edge cuts must
    // join without a seam.
    for (int top = 0; top < 256; top += 16) joined.Paste(page->Draw(top, 16, kWhite), 0, top);
    EXPECT_TRUE(joined.pixels == whole.pixels);
    // Two blank pictures would be equal too.
    EXPECT_GT(std::ranges::count(whole.pixels, Pixel{0, 0, 0, 255}), 100) << "no letters";
}

TEST_F(WebPageTest, LinesEndWhereThoseOfTheGameDo) {
    const auto picture = [](std::string_view html) { return Page(html)->Draw(0, 200, kWhite).pixels; };
    // The `<br>` stands where the text must wrap by itself, so equal pixels mean equal breaks.
    EXPECT_TRUE(picture("実際の販売は行っていません。") == picture("実際の販売は<br>行っていません。"));
    EXPECT_TRUE(picture("点击两个或更多相连的方块。") == picture("点击两个或更多相连的<br>方块。"));
}

TEST_F(WebPageTest, BoldWordsStandOnOneLineWithTheOthers) {
    const auto foot = [](std::string_view html) {
        int y = 99;
        const Image picture = Page(html)->Draw(0, y + 1, kWhite);
        // It captures `y` by reference and so follows the loop, which climbs from row 99 to the
        // lowest one with ink.
        const auto isBlank = [&](int x) { return picture.At(x, y).r > 128; };
        while (y > 0 && std::ranges::all_of(std::views::iota(0, picture.width), isBlank)) --y;
        return y;
    };
    EXPECT_EQ(foot("<b>H</b>"), foot("H"));
}

TEST_F(WebPageTest, ShowsThePicturesAndStylesThatItIsHandedAndFindsItsLinks) {
    const std::string html = "<link rel=stylesheet href=a.css><style>p { background: url(back.png) }</style>"
                             "<div><a href='/next'><img src=red.png></a></div><p>";
    EXPECT_THAT(*WebPage::FilesNamedIn(html, {400, 400}), testing::ElementsAre("a.css", "back.png", "red.png"));
    // The sheet imports itself, which must come to an end, and back.png is named but not handed
    // over.
    const auto page =
        Page(html, {{"a.css", "@import url(a.css); img { width: 50px; height: 50px }"}, {"red.png", Png(4, 4)}});
    // The square of 50px covers 90 but not 110, so a style's pixel is drawn about two wide.
    EXPECT_EQ(page->Draw(0, 200, kWhite).At(90, 90), kRed);
    EXPECT_EQ(page->Draw(0, 200, kWhite).At(110, 90), kGround);
    EXPECT_EQ(page->LinkAt({90, 90}), "/next");
    EXPECT_EQ(page->LinkAt({300, 90}), "");
}

TEST_F(WebPageTest, WhatIsNoFitPictureOrAScriptShowsNothing) {
    const auto page = Page("<img src=wide width=50 height=50><img src=text width=50 height=50><script>run()</script>",
                           {{"wide", Png(30'000, 1)}, {"text", "no picture"}});
    EXPECT_THAT(page->Draw(0, 200, kWhite).pixels, testing::Each(kGround));
}

TEST_F(WebPageTest, OutlastsHostilePages) {
    for (const std::string& html :
         {Repeated("<div>", 500), Repeated("<b>", 80'000),
          Repeated("<div style='float:left'>x ", 17) + Repeated("x ", 200),
          Repeated("<div style='display:table'>x", 17), std::string("<table><tr><td colspan=2000000000>"),
          "<table><tr>" + Repeated("<td colspan=50>", 1500), "<style>" + Repeated("p {color:red}", 6000) + "</style>"})
        EXPECT_FALSE(WebPage::From(html, {}, {400, 400})) << html.substr(0, 40);
    // Moderate nesting and much text stay within the limits.
    EXPECT_TRUE(WebPage::From(Repeated("<table><tr><td colspan=3>", 3) + Repeated("word ", 2000), {}, {400, 400}));

    const auto overStyled =
        Page("<link rel=stylesheet href=a.css><p>", {{"a.css", Repeated("p {height:900px}", 6000)}});
    // The oversized sheet has had no effect, yet the page is there. The same excess in a `<style>`
    // refuses the page.
    EXPECT_LT(overStyled->Height(), 900);
    // The length is given because the text holds a zero byte.
    for (const std::string& html : {std::string("\xff\xfe\0<", 4), std::string("<p style='font-size:99999px'>W"),
                                    std::string("<div style='height:999999999px; background:red'></div>")}) {
        const auto page = Page(html);
        EXPECT_LE(page->Height(), 200'000);
        EXPECT_EQ(page->Draw(0, 64, kWhite).height, 64);
    }
}

} // namespace
} // namespace game
