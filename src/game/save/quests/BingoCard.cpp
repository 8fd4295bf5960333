#include "game/save/quests/BingoCard.h"

#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/GameTableManager.h"

namespace game::BingoCard {

int Today(const EventMasterData& master) {
    using std::chrono::days;
    const int cards = GameTableManager::Instance()->mMaxBingoDay;
    if (cards < 1) return 0;
    const TimeManager& time = *TimeManager::Instance();
    const auto begin = std::chrono::floor<days>(time.GetLocalTimeFromUnix(master.begin));
    const auto today = std::chrono::floor<days>(time.GetLocalTime());
    return static_cast<int>(std::max<int64_t>((today - begin).count(), 0) % cards) + 1;
}

} // namespace game::BingoCard
