#include "server/web/DeviceCookie.h"

#include "engine/core/Text.h"

namespace server {
namespace {

using namespace engine;

constexpr std::string_view kCookie = "loft-device=";
/// Until the end of 2027, players may come whose browser has it by this name only. Cookies know no ports, so another
/// program of this machine may have laid down one that is called so too: we neither renew nor remove it.
constexpr std::string_view kFormerCookie = "device=";
constexpr int kYear = 365 * 24 * 60 * 60;
/// Our answer where there is no id: an empty one may come from anything between the page and us.
constexpr std::string_view kNoId = "none";

bool IsSecure(const DeviceRequest& request) {
    return request.origin.starts_with("https://");
}

bool IsFromOurPage(const DeviceRequest& request) {
    const std::string_view scheme = IsSecure(request) ? "https://" : "http://";
    return request.origin.starts_with(scheme) && request.origin.substr(scheme.size()) == request.host &&
           (request.fetchSite.empty() || request.fetchSite == "same-origin");
}

/// As the game draws it.
bool IsDeviceId(std::string_view id) {
    return id.size() == 32 && id.find_first_not_of("0123456789abcdef") == id.npos;
}

std::string_view KeptId(std::string_view cookies) {
    for (const std::string_view name : {kCookie, kFormerCookie}) {
        for (const std::string_view cookie : Split(cookies, ';')) {
            const std::string_view kept = Trim(cookie);
            if (kept.starts_with(name) && IsDeviceId(kept.substr(name.size()))) return kept.substr(name.size());
        }
    }
    return "";
}

std::string Answer(std::string_view status, std::string_view body, std::string_view headers = "") {
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nContent-Type: text/plain\r\nCache-Control: no-store\r\n"
                       "Connection: close\r\n{}\r\n{}",
                       status, body.size(), headers, body);
}

} // namespace

std::string AnswerDevice(const DeviceRequest& request) {
    if (!IsFromOurPage(request)) return Answer("403 Forbidden", kNoId);
    const std::string_view id = request.device.empty() ? KeptId(request.cookies) : request.device;
    if (!IsDeviceId(id)) return Answer("200 OK", kNoId);
    return Answer("200 OK", id,
                  fmt::format("Set-Cookie: {}{}; Max-Age={}; Path={}; HttpOnly; SameSite=Strict{}\r\n", kCookie, id,
                              kYear, kDevicePath, IsSecure(request) ? "; Secure" : ""));
}

} // namespace server
