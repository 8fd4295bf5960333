/*
 * Books gains and spending on gold, diamonds and item stacks. Both currencies go through `Change`,
 * which reaches their differently named fields through the references in `Purse`, so passing that
 * by value still alters the caller's tab.
 */
#include "game/save/Purse.h"

#include "game/protocol/PlayerRecords.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

/// The four sums that gold and diamonds both have.
struct Purse {
    int64_t& balance;
    int64_t& paidPart;
    int64_t& paidSum;
    int64_t& usedSum;
};

void Change(Purse purse, int64_t count, Paid paid) {
    purse.balance += count;
    if (count < 0) {
        // With 30 bought and 50 spent, the bought part stops at 0 while `usedSum` grows by the
        // full 50.
        purse.paidPart = std::max<int64_t>(purse.paidPart + count, 0);
        purse.usedSum -= count;
    } else if (paid == Paid::Yes) {
        purse.paidPart += count;
        purse.paidSum += count;
    }
}

} // namespace

void AddTo(GoldTabData& gold, int64_t count, Paid paid) {
    Change({gold.gold, gold.paidGold, gold.paidGoldSum, gold.usedGold}, count, paid);
}

void AddTo(DiaTabData& diamonds, int64_t count, Paid paid) {
    Change({diamonds.diamond, diamonds.paidDia, diamonds.paidDiaSum, diamonds.usedDia}, count, paid);
}

void AddTo(ItemApiData& stack, const ItemTable& row, int64_t count) {
    if (row.limitType == 1) stack.expire += count * row.limitTime;
    else stack.quantity += count;
}

} // namespace game
