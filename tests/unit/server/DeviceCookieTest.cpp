/*
 * Checks how AnswerDevice turns the values of a request into a complete HTTP answer, whose body is
 * the device's id or "none". A page may send its id to have it kept in a cookie, or send none and
 * get the cookie's back. Each call stands alone, without a server.
 */
#include "server/web/DeviceCookie.h"

#include <gmock/gmock.h>

namespace server {
namespace {

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

constexpr std::string_view kHost = "loft:81";
constexpr std::string_view kPage = "http://loft:81";

// Both have 32 characters; the same id with one more is not accepted below.
const std::string kOne(32, 'a');
const std::string kOther(32, '7');

TEST(ServerDeviceCookieTest, APageThatHasLostItsIdGetsItBackAndAnIdOfItsOwnWins) {
    const std::string first = AnswerDevice({.host = kHost, .origin = kPage, .device = kOne});
    EXPECT_THAT(first, HasSubstr("\r\nSet-Cookie: loft-device=" + kOne +
                                 "; Max-Age=31536000; Path=/device; HttpOnly; SameSite=Strict\r\n"));
    EXPECT_THAT(AnswerDevice({.host = kHost, .origin = kPage, .cookies = "loft-device=" + kOne, .device = kOther}),
                HasSubstr("Set-Cookie: loft-device=" + kOther));
    // `Secure` is added for an https page. The first answer above must end without it, as a
    // browser would not keep such a cookie from a plain http page.
    EXPECT_THAT(AnswerDevice({.host = "loft", .origin = "https://loft", .device = kOne}), HasSubstr("; Secure\r\n"));
}

TEST(ServerDeviceCookieTest, CookiesOfOtherProgramsOnTheMachineAreNobodysId) {
    // Each header stands beside the body it must give. The newer name wins even when it comes
    // second, a value that is no id is passed over, and `my-device` must not match by its ending.
    const std::pair<std::string, std::string> cases[] = {
        {"", "none"},
        {"x=1; loft-device=" + kOne + "; y=2", kOne},
        {"device=" + kOne, kOne}, // As it was called at first.
        {"device=" + kOther + "; loft-device=" + kOne, kOne},
        {"device=phone; device=" + kOne, kOne},
        {"device=phone", "none"},
        {"device=" + kOne + "0", "none"},
        {"my-device=" + kOne, "none"},
    };
    for (const auto& [cookies, known] : cases) {
        const std::string answer = AnswerDevice({.host = kHost, .origin = kPage, .cookies = cookies});
        EXPECT_THAT(answer, AllOf(StartsWith("HTTP/1.1 200"), EndsWith("\r\n\r\n" + known))) << cookies;
        // A known id is also set again, which starts its 365 days anew and moves an id from the
        // old name to the new one.
        EXPECT_EQ(answer.find("Set-Cookie: loft-device=" + known + ";") != answer.npos, known != "none") << cookies;
    }
}

TEST(ServerDeviceCookieTest, NobodyElseLearnsOrSetsIt) {
    // The last one has the right origin and is refused for `fetchSite` alone.
    const DeviceRequest strangers[] = {
        {.host = kHost},
        {.host = kHost, .origin = "null"},
        {.host = kHost, .origin = "http://evil"},
        {.host = kHost, .origin = "http://loft:82"},
        {.host = kHost, .origin = "http://loft:81.evil"},
        {.host = kHost, .origin = kPage, .fetchSite = "same-site"},
    };
    for (DeviceRequest stranger : strangers) {
        const std::string cookies = "loft-device=" + kOne;
        stranger.cookies = cookies;
        stranger.device = kOther;
        EXPECT_THAT(AnswerDevice(stranger), AllOf(StartsWith("HTTP/1.1 403"), EndsWith("\r\n\r\nnone"),
                                                  Not(HasSubstr(kOne)), Not(HasSubstr(kOther))))
            << stranger.origin;
    }
    // A semicolon would end the cookie's value and begin an attribute, so this text must not get
    // into the header.
    EXPECT_THAT(AnswerDevice({.host = kHost, .origin = kPage, .device = "a; Domain=evil"}), Not(HasSubstr("evil")));
}

} // namespace
} // namespace server
