/*
 * Writes a rank as a number and picks the card and medal that go with it.
 */
#include "game/social/raid/UIRankHelper.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"

namespace game {

DESCRIBE(UIRankHelper) {
    FIELD(mRankLabel);
    FIELD(mCards);
    FIELD(mMedals);
}

void UIRankHelper::SetRank(int rank) {
    mRankLabel->SetText(rank < 1 ? "-" : std::to_string(rank));
    const int others = static_cast<int>(mMedals.size()) - 1;
    // With four medals `others` is 3: rank 1 takes look 0, rank 3 look 2, and rank 4, rank 50 and
    // no rank all take look 3. `mCards` uses the same index, so it must be ordered alike.
    const int look = rank < 1 ? others : std::min(rank - 1, others);
    ShowOnly(mCards, look);
    ShowOnly(mMedals, look);
}

} // namespace game
