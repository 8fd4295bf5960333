#pragma once

namespace server {
class Site;
}

namespace game {

/// The server offers a patch: the built-in tables, but a heart takes so many seconds. Only a game with `--zips` can
/// take it.
void PublishHeartSeconds(server::Site& site, int seconds);

} // namespace game
