#include "game/protocol/ProduceBodies.h"
#include "game/tables/lookups/TownTables.h"
#include "server/Endpoint.h"

namespace server {
namespace {

/// How long the building takes, as the server has it stored; 0 if it has none there that produces.
int SecondsOf(Call& call, int64_t buildingId) {
    const std::optional<AllTabs> tabs = call.store.ReadTabs(call.account.userKey);
    if (!tabs) return 0;
    const auto& buildings = tabs->building.buildings;
    const auto stored = std::ranges::find(buildings, buildingId, &BuildingData::id);
    const BuildingTable* row = stored == buildings.end() ? nullptr : FindRow(call.catalogue.buildings, stored->type);
    return row && stored->lv > 0 ? TownTables::GetProduceSeconds(*row) : 0;
}

/// When the present product is finished. Nobody waits for longer than it takes, even if our clock has run ahead.
int64_t EndOfProduction(Call& call, int64_t buildingId, int seconds) {
    const int64_t latest = call.now + seconds;
    return std::min(call.store.ProductionEnd(call.account.userKey, buildingId).value_or(latest), latest);
}

template <class Body> Body Expect(int64_t buildingId, bool isComplete, int64_t expected) {
    Body answer;
    answer.state = isComplete ? ProduceAnswer::kComplete : 0;
    answer.expected = expected;
    answer.id = buildingId;
    answer.type = static_cast<int16_t>(ProduceType::Building);
    return answer;
}

/// Asked again after a lost answer, it doesn't begin anew.
Answer<RSProduceBeginPacketBody> Begin(Call& call, const RQProduceBeginPacketBody& request) {
    const int seconds = SecondsOf(call, request.id);
    if (seconds < 1) return ResponseError::NOT_ALLOWED_ACCESS;
    const int64_t expected = EndOfProduction(call, request.id, seconds);
    call.store.SetProductionEnd(call.account.userKey, request.id, expected);
    return Expect<RSProduceBeginPacketBody>(request.id, false, expected);
}

/// A finished product is handed out, and the next begins. A game that still expects the one before has lost our answer,
/// and gets it again.
Answer<RSProduceCheckPacketBody> Check(Call& call, const RQProduceCheckPacketBody& request) {
    const int seconds = SecondsOf(call, request.id);
    if (seconds < 1) return ResponseError::NOT_ALLOWED_ACCESS;
    const int64_t end = EndOfProduction(call, request.id, seconds);
    const bool isComplete = end <= call.now;
    const bool wasLost = request.expected > 0 && request.expected <= end - seconds;
    const int64_t expected = isComplete ? call.now + seconds : end;
    call.store.SetProductionEnd(call.account.userKey, request.id, expected);
    return Expect<RSProduceCheckPacketBody>(request.id, isComplete || wasLost, expected);
}

const Endpoint kBegin(Begin, Access::Player);
const Endpoint kCheck(Check, Access::Player);

} // namespace
} // namespace server
