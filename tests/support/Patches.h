#pragma once

#include <string_view>

namespace server {
class Site;
}

namespace game {

/// The server offers a patch: the built-in tables, but a heart takes so many seconds, and if need be another package,
/// which is merely packed anew. Only a game with `--zips` can take it.
void PublishHeartSeconds(server::Site& site, int seconds, std::string_view furtherPackage = {});

} // namespace game
