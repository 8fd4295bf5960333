#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

struct RandomShopTable;

// The big bang: bombs that went off in won stages load a cannon. Each shot brings a prize, and costs a few more of them
// than the last.

extern const EventKind kBomb;
constexpr int kMostShots = 20;
/// The block whose family is counted.
constexpr int kCountedBomb = 5140;

namespace BombProgress {

constexpr EventNumber kBombs{0, 0};
constexpr EventNumber kShots{1, 0};

} // namespace BombProgress

/// What the next shot costs. `perShot` is the event's first parameter; below 1 nothing can be had.
int64_t BombsForShot(int perShot, const EventApiData& progress);
bool CanShoot(int perShot, const EventApiData& progress);

bool OnEventBombMessage(const struct EventBombMsg& message);
/// Pays a shot for this prize. Refused without enough bombs, and after the last shot.
struct EventBombMsg {
    RowRef<RandomShopTable> table;

    static constexpr auto kHandler = OnEventBombMessage;
};

} // namespace game
