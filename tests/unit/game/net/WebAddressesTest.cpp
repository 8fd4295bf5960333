/*
 * Checks how FullWebAddress() turns a link into a full http or https address, once on its own and
 * once relative to a page, and that other schemes and empty links yield nothing.
 */
#include "game/net/WebAddresses.h"

#include "support/GameTest.h"

namespace game {
namespace {

using WebAddressesTest = GameTest;

TEST_F(WebAddressesTest, OnlyWebLinksGetAnAddress) {
    const struct {
        std::string_view link, fromTable, fromPage;
    } kCases[] = {
        {"/news", "http://127.0.0.1:8080/news", "https://loft.test:81/news"},
        {" HTTP://a.test/b#part", "HTTP://a.test/b", "HTTP://a.test/b"},
        {"pic.png?at=1:2", "", "https://loft.test:81/help/pic.png?at=1:2"},
        {"?page=2", "", "https://loft.test:81/help/start?page=2"},
        {"//a.test/b", "http://a.test/b", "https://a.test/b"},
        {"", "", ""},
        {"#top", "", ""},
        {"file:///etc/passwd", "", ""},
        {"file:/etc/passwd", "", ""},
        {"javascript:go('http://a.test')", "", ""},
        {"java\nscript:go()", "", ""},
        {"http://", "", ""},
    };
    for (const auto& [link, fromTable, fromPage] : kCases) {
        EXPECT_EQ(FullWebAddress(link).value_or(""), fromTable) << link;
        // The page's query holds a slash that must not count as part of its folder: pic.png lands
        // in help/, not somewhere below start?from=a.
        EXPECT_EQ(FullWebAddress(link, "https://loft.test:81/help/start?from=a/b").value_or(""), fromPage) << link;
    }
}

} // namespace
} // namespace game
