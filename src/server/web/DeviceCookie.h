#pragma once

#include <string>
#include <string_view>

namespace server {

/// A browser deletes what a page has stored when nobody comes for a week, but not what the server lays down there. So
/// the device's id, which is its account's secret, lies in a cookie too: at its start a page of the game tells us the
/// id that it has, or asks for the one that it had.
constexpr std::string_view kDevicePath = "/device";

/// The headers of such a request; empty where there is none.
struct DeviceRequest {
    std::string_view host;
    std::string_view origin;
    std::string_view fetchSite;
    std::string_view cookies;
    std::string_view device; ///< As in "Loft-Device: 1f3b".
};

/// The whole answer, whose body is the id, or "none". Only pages of the server that was asked get a cookie, or learn
/// what it says.
std::string AnswerDevice(const DeviceRequest& request);

} // namespace server
