#pragma once

namespace game {
class World;
}

namespace gallery {

/// Shows the save's town, as the lobby does, and lets it answer the player.
game::World& ShowTown();

} // namespace gallery
