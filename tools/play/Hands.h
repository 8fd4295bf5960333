#pragma once

// A player who knows this game: they find things by their names, get past its greetings, and play its stages.
// Each function lets the ticks pass that it needs.

#include "engine/core/Math.h"
#include "engine/core/Result.h"

#include <string>

namespace engine {
class Random;
}

namespace simulator {
enum class Bot;
}

namespace play {

using namespace engine;

/// Whether a finger would reach a shown object of this name now.
bool CanTap(std::string_view name);
/// The one that a finger reaches: a picture may bear the name of the button beside it, and a list has rows out of
/// sight. If there is none, the first in the topmost window that has one, whatever lies over it.
Result<> TapObject(std::string_view name);
/// The same, as soon as it can be reached; it gives up after ten seconds.
Result<> TapWhenReady(std::string_view name);

bool LobbyTakesTaps();
bool StageTakesTaps();

/// Taps through login, lessons and greetings, until the lobby or a stage takes taps.
Result<> Enter();

/// The move that this bot likes best, on a board that takes taps; answers where. Without any it lets a tick pass.
Vec2 TapMove(simulator::Bot bot, Random& whim);

enum class Aim { Win, Lose };
/// What to do with a lesson or a scene that begins over the result.
enum class EndLesson { Skip, LeaveOpen };
/// Plays the open stage by taps, or else starts the next one, with moves added or taken away as needed.
/// It ends when the first window after the stage's end takes taps. Lessons are skipped; the one after stage 3 can't be,
/// and leads to the lobby.
Result<> PlayStage(Aim aim, EndLesson endLesson = EndLesson::Skip);

/// "hearts=5 gold=500 diamonds=30 stars=3 best=10007"
std::string Goods();

} // namespace play
