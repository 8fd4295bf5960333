/*
 * Makes full web addresses out of links and opens them in the browser. The form with one argument
 * turns away links that only make sense on a page, then takes the server information's address as
 * the page; the other form does the joining. Both give nothing for a link they can't accept.
 */
#include "game/net/WebAddresses.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"
#include "game/frame/GameConfiguration.h"

namespace game {

std::optional<std::string> FullWebAddress(std::string_view link) {
    link = Trim(link);
    const bool isRelative = !link.starts_with('/') && Address::Of(link).scheme.empty();
    if (isRelative) return std::nullopt;
    return FullWebAddress(link, GameConfiguration::Current().GetServerInfoURL());
}

std::optional<std::string> FullWebAddress(std::string_view link, std::string_view page) {
    link = Trim(link.substr(0, link.find('#')));
    // Unsigned, since the bytes of UTF-8 letters would be negative in a signed `char` and pass for
    // control characters.
    const auto isControl = [](unsigned char letter) { return letter < ' ' || letter == 0x7f; };
    if (link.empty() || std::ranges::any_of(link, isControl)) return std::nullopt;

    // A colon after the first "/" or "?" belongs to the path or the query, as in "a/b:c".
    if (link.find(':') < link.find_first_of("/?")) {
        const Address own = Address::Of(link);
        const bool isWeb = EqualIgnoringCase(own.scheme, "http") || EqualIgnoringCase(own.scheme, "https");
        return isWeb && !own.host.empty() ? std::optional(std::string(link)) : std::nullopt;
    }

    const Address base = Address::Of(page);
    const std::string_view scheme = base.scheme.empty() ? "http" : base.scheme;
    if (link.starts_with("//")) return fmt::format("{}:{}", scheme, link);
    if (link.starts_with('/')) return fmt::format("{}://{}{}", scheme, base.HostAndPort(), link);
    const std::string_view path = base.target.empty() ? "/" : base.target.substr(0, base.target.find('?'));
    // On a page with the path "/news/list", "?id=4" gives "/news/list?id=4" and "a.html" gives
    // "/news/a.html".
    const std::string_view start = link.starts_with('?') ? path : path.substr(0, path.rfind('/') + 1);
    return fmt::format("{}://{}{}{}", scheme, base.HostAndPort(), start, link);
}

void OpenInBrowser(std::string_view link) {
    const std::optional<std::string> address = FullWebAddress(link);
    if (!address) return;
    if (const Result<> opened = Device::Get().OpenAddress(*address); !opened) LogWarning("{}", opened.Reason());
}

} // namespace game
