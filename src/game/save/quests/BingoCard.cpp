#include "game/save/quests/BingoCard.h"

#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/GameTableManager.h"

namespace game::BingoCard {

int Today(const EventMasterData& master) {
    using std::chrono::days;
    const int cards = GameTableManager::Instance()->mMaxBingoDay;
    if (cards < 1) return 0;
    // In no time zone, so that a journey changes no quilt. West of UTC the last one may come first.
    const auto begin = std::chrono::floor<days>(UIUtils::GetUnixTime(master.begin));
    const auto today = UIUtils::GetDateTimeFromIntDate(TimeManager::Instance()->DayExpire()) - days(1);
    const int64_t passed = std::chrono::floor<days>(today - begin).count() % cards;
    return static_cast<int>((passed + cards) % cards) + 1;
}

} // namespace game::BingoCard
