#pragma once

#include "game/protocol/LogRecords.h"

#include <map>
#include <string>

namespace game {

/// Holds the player's goods against the log that the game keeps of each gain and payment, after every tick. A
/// difference fails the test at once, and says during which step the two have parted.
///
/// Left out are hearts and what lasts for a time, since they come and go by the clock, and medals: no log tells of
/// them.
class Ledger {
public:
    /// Call it after each start of the game. The first time, what the player has then is taken for given.
    void Watch();
    /// From now on the player's goods are another account's.
    void BeginAnew() { mIsOpen = false; }
    /// What the player is about to do.
    void SetStep(std::string step) { mStep = std::move(step); }

    /// "500 + 3200 - 1700"; for a summary.
    std::string Totals(int itemId) const;
    int64_t Paid(int itemId) const { return mPaid.contains(itemId) ? mPaid.at(itemId) : 0; }

private:
    class Watcher;
    using Goods = std::map<int, int64_t>; ///< By item; never 0.

    void Compare();
    void Read(const CommonLogData& entry);
    void Book(int itemId, int64_t quantity);

    bool mIsOpen = false;
    Goods mFirst;
    Goods mGained;
    Goods mPaid;
    Goods mExpected;
    std::vector<CommonLogData> mWaiting; ///< The log's entries when it was last read.
    std::string mStep = "the start";
};

} // namespace game
