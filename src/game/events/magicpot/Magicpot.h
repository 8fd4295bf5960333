#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/TableStore.h"

namespace game {

struct GachaTable;

// Bubbling pot: potions thrown into the pot become prizes. Popping blocks in stages that are won earns some, and so do
// advertisements.

extern const EventKind kMagicpot;

// What the pot can be asked for: each is a row of e_magicpot.csv, and a group of gacha.csv.
constexpr int kPotOfGold = 1010;
constexpr int kPotOfHelpers = 1011;

namespace MagicpotProgress {

constexpr EventNumber kReagent{1, 0};
constexpr EventNumber kBlocksToday{2, 0};
constexpr EventNumber kStepsTakenToday{2, 1};
constexpr EventNumber kAdsToday{2, 2};

} // namespace MagicpotProgress

/// In potions. What isn't for sale has a price that nobody can pay.
int MagicpotPrice(int pot);

enum class PotMission : int16_t { Blocks, Ads };

/// Where the player stands in one of today's missions.
struct PotMissionState {
    int64_t done = 0;
    int64_t need = 0;
    int step = 1;
    bool isReady = false;
    bool isComplete = false;
};

PotMissionState GetPotMission(PotMission mission, const EventApiData& progress);

// Each command refuses, and changes nothing, if what it asks for isn't earned. After the event's end an advertisement
// that began before still brings potions, and the pot in the open popup still takes them.

bool OnEventMagicPotMessage(const struct EventMagicPotMsg& message);
/// Pays for this prize.
struct EventMagicPotMsg {
    int64_t eventId = 0;
    int16_t type = 0; ///< The pot.
    RowRef<GachaTable> table;

    static constexpr auto kHandler = OnEventMagicPotMessage;
};

bool OnEventMagicPotAddMessage(const struct EventMagicPotAddMsg& message);
/// Takes the potions of a mission.
struct EventMagicPotAddMsg {
    int64_t eventId = 0;
    PotMission type{};

    static constexpr auto kHandler = OnEventMagicPotAddMessage;
};

} // namespace game
