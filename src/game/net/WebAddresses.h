#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The full address of a link in a table or a banner: one that begins with "/" lies on our server.
/// Empty for all but http and https.
std::optional<std::string> FullWebAddress(std::string_view link);
/// The same for a link on the page with this full address.
std::optional<std::string> FullWebAddress(std::string_view link, std::string_view page);

/// Leaves the game for the browser. A link that has no full address does nothing.
void OpenInBrowser(std::string_view link);

} // namespace game
