/*
 * Tests the window that shows web pages: which links and addresses it follows, how loading ends,
 * and whether the game's own pages can be opened. With the first fixture a test writes a page into
 * the fake server's map, opens its address, lets frames pass and reads the title, the view's state
 * or the browser address. The last test instead walks through the game's own content in each
 * language, asking the site for every address it finds and opening the HTML ones in the window.
 */
#include "game/help/UIWebviewWindow.h"

#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"
#include "game/help/Notices.h"
#include "game/help/WebView.h"
#include "game/save/Settings.h"
#include "game/tables/LocailManager.h"
#include "support/AccountTest.h"
#include "support/LinkTest.h"

#include <regex>

namespace game {
namespace {

// Needs an open page, because the result of the search is used without a check.
WebView::State StateOfView() {
    return World::Get().FindFirst<WebView>(Inactive::Skip)->GetState();
}

class UIWebviewWindowTest : public LinkTest {
protected:
    UIWebviewWindow& Open(const std::string& address) {
        UIWebviewWindow::OpenWebView(address);
        Settle();
        return *Windows().FindUIWindow<UIWebviewWindow>(Inactive::Skip);
    }
};

TEST_F(UIWebviewWindowTest, ALinkStaysInsideOnlyOnItsOwnHostAndOnlyWebLinksLeave) {
    const struct {
        std::string link, title, browser;
    } kCases[] = {{"file:///etc/passwd", "First", ""},
                  {"javascript:alert(1)", "First", ""},
                  {"second", "Second", ""},
                  {"https://other.test/", "First", "https://other.test/"}};
    Server().pages["http://loft.test/second"] = "<title>Second</title>";
    // Links with file: and javascript: lead nowhere, a relative one loads in the window, and one
    // to another host goes to the browser while the page stays.
    for (const auto& [link, title, browser] : kCases) {
        // The first block of 900 pixels pushes the link out of the visible part, so the first tap
        // misses it and the tap after the drag reaches it.
        Server().pages["http://loft.test/"] = fmt::format(
            "<title>First</title><div style='height:900px'></div><a href='{}' style='display:block; height:900px'></a>",
            link);
        const UIWebviewWindow& window = Open("http://loft.test/");
        Tap(window, "paper"); // The link is out of sight.
        Settle();
        EXPECT_EQ(TextOf(window, "title"), "First");
        player::Drag({540, 400}, {540, 1500}, 0.5f);
        TickFor(3);
        Tap(window, "paper");
        Settle();
        EXPECT_EQ(TextOf(window, "title"), title) << link;
        EXPECT_EQ(Device::Get().LastOpenedAddress(), browser) << link;
    }
}

TEST_F(UIWebviewWindowTest, APageThatNeverComesOrIsHugeEndsInAMessageAndCanBeTriedAgain) {
    const UIWebviewWindow& window = Open("http://loft.test/");
    EXPECT_EQ(StateOfView(), WebView::State::Loading);
    // Nothing is served at the address yet, so the wait has to run out.
    TickFor(10);
    EXPECT_TRUE(Shows("This page won't open"));

    Server().pages["http://loft.test/"] = std::string(size_t{50} << 20, 'a');
    Tap(window, "retry");
    Settle();
    EXPECT_EQ(StateOfView(), WebView::State::Failed);

    // Only its style sheet makes this one too much.
    std::string nested = "<link rel=stylesheet href=a.css>";
    // None of the divs is closed, so the seventeen lie inside one another, and the style sheet
    // turns each into a table.
    for (int depth = 0; depth < 17; ++depth) nested += "<div>x";
    Server().pages["http://loft.test/"] = nested;
    Server().pages["http://loft.test/a.css"] = "div { display: table }";
    Tap(window, "retry");
    Settle();
    EXPECT_EQ(StateOfView(), WebView::State::Failed);

    Server().pages["http://loft.test/"] = "Words, and a picture that never comes: <img src=late.png>";
    Tap(window, "retry");
    // The picture isn't served, and the page must appear without it in the end.
    TickFor(6);
    EXPECT_EQ(StateOfView(), WebView::State::Shown);

    Open("http://loft.test/never");
    PressBack();
    EXPECT_TRUE(window.IsClose());
}

TEST_F(UIWebviewWindowTest, StaysShutWithoutANetworkOrAWebAddress) {
    UIWebviewWindow::OpenWebView("file:///etc/passwd");
    Server().isReachable = false;
    // Here it is the missing network that keeps the window shut and brings up the message.
    UIWebviewWindow::OpenWebView("/news");
    Settle();
    EXPECT_FALSE(Windows().FindUIWindow<UIWebviewWindow>(Inactive::Skip));
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NoConnectionTitle)));
}

TEST_F(UIWebviewWindowTest, FurtherLettersAppearWhereSomebodyReads) {
    Server().pages["http://loft.test/"] = "<div style='height:3000px'></div>A picture of words";
    Open("http://loft.test/");
    const auto& paper = World::Get().FindFirst<WebViewStrip>(Inactive::Skip)->Object().Get<TexturePicture>();
    // Finds which point of the paper lies under a fixed point of the screen, so it changes when
    // the page scrolls and must not change when the page is drawn again.
    const auto place = [&] { return TouchRouter::PointIn(paper.Object(), {540, 960}); };
    const Vec2 top = place();
    player::Drag({540, 800}, {540, 1000}, 0.5f);
    TickFor(3);
    const Vec2 read = place();
    EXPECT_NE(read, top);
    const Asset<Texture> before = paper.GetTexture();
    // A change of fonts makes the view draw its page again, which shows as another texture.
    Fonts::Get().SetRole(FontRole::Description, {"mplus"});
    TickFor(1);
    EXPECT_NE(paper.GetTexture(), before);
    EXPECT_EQ(place(), read);
}

class OurPagesTest : public AccountTest, public testing::WithParamInterface<Language> {
protected:
    OurPagesTest() {
        // The language is set before the content is loaded again, so that the reload already sees
        // it.
        LocailManager::Instance()->ChangeLanguage(GetParam().type, LocailManager::Choice::ForThisRun);
        ReloadContent();
    }
};

// GoogleTest wants names that are unique and made of letters, digits and underscores, which the
// country codes have to satisfy.
INSTANTIATE_TEST_SUITE_P(, OurPagesTest, testing::ValuesIn(kLanguages),
                         [](const auto& test) { return std::string(test.param.countryCode); });

TEST_P(OurPagesTest, NoAddressOfTheGameOrOfItsPagesLeadsNowhere) {
    const GameConfiguration& build = GameConfiguration::Current();
    std::vector<std::string> links{Settings().noticeLink, build.OfficialPageURL(), build.GoogleStoreURL()};
    for (const TextId text : {TextId::TermsAddress, TextId::PrivacyAddress, TextId::RulesAddress,
                              TextId::PaymentLawAddress, TextId::CommerceLawAddress, TextId::CurrencyTermsAddress})
        links.emplace_back(TextTables::GetText(text));
    for (const BannerData& notice : Server().Content().notices) {
        links.push_back("/img/" + TranslatedPicture(BannerPicture(notice, GetParam().type), GetParam().type));
        if (notice.linkEn.starts_with('/')) links.push_back(notice.linkEn);
    }

    const std::regex link("(?:href|src)=\"([^\"]*)\"");
    // The list grows inside the loop, so it goes by index: push_back may move the elements and
    // would break iterators. Addresses already listed aren't added again, which lets the walk end
    // when pages link to each other.
    for (size_t next = 0; next < links.size(); ++next) {
        const server::Site::Page page = Server().Web().Get({.host = "loft", .languages = GetParam().tag}, links[next]);
        ASSERT_TRUE(page.body) << links[next];
        if (!page.contentType.starts_with("text/html")) continue;

        UIWebviewWindow::OpenWebView(links[next]);
        Settle();
        EXPECT_EQ(StateOfView(), WebView::State::Shown) << links[next];
        const auto& window = *Windows().FindUIWindow<UIWebviewWindow>(Inactive::Skip);
        EXPECT_THAT(*page.body, testing::HasSubstr(fmt::format("<title>{}</title>", TextOf(window, "title"))));
        // The iterator refers to the text and the pattern without copying them, so both must
        // outlive it.
        for (std::sregex_iterator found(page.body->begin(), page.body->end(), link), end; found != end; ++found) {
            if (std::ranges::count(links, found->str(1)) == 0) links.push_back(found->str(1));
        }
    }
}

} // namespace
} // namespace game
