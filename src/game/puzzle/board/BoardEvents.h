#pragma once

// What happens on a board, for the pieces, spawners and windows that count turns: `board.Events().Add<...>(...)`.
// All listeners are dropped when the level closes.

#include "game/frame/EventBus.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

template <class Payload = NoPayload> struct BoardEvent : Event<BoardEvent, Payload> {};
using BoardEvents = EventBus<BoardEvent>;

/// Raised when the level's pieces have been laid out.
struct LevelLayerLoadedEvent : BoardEvent<const Level*> {};
/// Raised after that, when the spawners exist too.
struct LevelLoadedEvent : BoardEvent<const Level*> {};

// Once for each turn, however often its blocks rise.
struct LevelRearrangeStartEvent : BoardEvent<Mover> {};
struct LevelRearrangeEndEvent : BoardEvent<Mover> {};
/// After the end event, unless the stage is over.
struct LevelRearrangePostEvent : BoardEvent<Mover> {};

// With the number of the phase.
struct BoardPhaseStarted : BoardEvent<int> {};
struct BoardPhaseEnd : BoardEvent<int> {};

/// Raised just before a tile goes, while it is still in play.
struct DestroyTileEvent : BoardEvent<Ref<Tile>> {};
/// Raised when a tile has been replaced, with the new tile.
struct ReplaceTileEvent : BoardEvent<Ref<Tile>> {};

struct TrainRailItemCollect : BoardEvent<int> {};
struct TrainRailBlockSpawn : BoardEvent<> {};

} // namespace game
