#pragma once

#include <string>
#include <string_view>

/// The name that a player signs in with at the stand-in. Whoever knows it has the game, so it is a secret: never log
/// it. It can be drawn, as "KTRBN WXCDF GHJLS", so that nobody guesses it. The last letter then checks the others.
namespace game::SignInName {

std::string Draw();

/// The player whom the typed letters mean. However a drawn name is typed, it is the same one; any other counts as it
/// stands. Empty if there is none, or if the last letter tells of a slip.
std::string Read(std::string_view typed);

} // namespace game::SignInName
