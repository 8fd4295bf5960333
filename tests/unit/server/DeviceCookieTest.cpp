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

TEST(ServerDeviceCookieTest, APageThatHasLostItsIdGetsItBackAndAnIdOfItsOwnWins) {
    const std::string first = AnswerDevice({.host = kHost, .origin = kPage, .device = "a1"});
    EXPECT_THAT(first, HasSubstr("\r\nSet-Cookie: device=a1; Max-Age=31536000; Path=/device; HttpOnly; "
                                 "SameSite=Strict\r\n"));
    const std::string later = AnswerDevice({.host = kHost, .origin = kPage, .cookies = "x=1; device=a1; y=2"});
    EXPECT_THAT(later, AllOf(HasSubstr("Set-Cookie: device=a1;"), EndsWith("\r\n\r\na1")));
    EXPECT_THAT(AnswerDevice({.host = kHost, .origin = kPage, .cookies = "device=a1", .device = "b2"}),
                HasSubstr("Set-Cookie: device=b2;"));
    EXPECT_THAT(AnswerDevice({.host = kHost, .origin = kPage}),
                AllOf(StartsWith("HTTP/1.1 200"), EndsWith("\r\n\r\n")));
    EXPECT_THAT(AnswerDevice({.host = "loft", .origin = "https://loft", .device = "a1"}), HasSubstr("; Secure\r\n"));
}

TEST(ServerDeviceCookieTest, NobodyElseLearnsOrSetsIt) {
    const DeviceRequest strangers[] = {
        {.host = kHost},
        {.host = kHost, .origin = "null"},
        {.host = kHost, .origin = "http://evil"},
        {.host = kHost, .origin = "http://loft:82"},
        {.host = kHost, .origin = "http://loft:81.evil"},
        {.host = kHost, .origin = kPage, .fetchSite = "same-site"},
    };
    for (DeviceRequest stranger : strangers) {
        stranger.cookies = "device=secret";
        stranger.device = "planted";
        EXPECT_THAT(AnswerDevice(stranger),
                    AllOf(StartsWith("HTTP/1.1 403"), Not(HasSubstr("secret")), Not(HasSubstr("planted"))))
            << stranger.origin;
    }
    EXPECT_THAT(AnswerDevice({.host = kHost, .origin = kPage, .device = "a; Domain=evil"}), Not(HasSubstr("evil")));
}

} // namespace
} // namespace server
