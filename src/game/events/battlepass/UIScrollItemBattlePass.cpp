/*
 * Fills one row of the pass's list with a level and its two rewards. The row keeps no state of the
 * pass; claims and the purchase go out through the actions it was given, and `SetInfo` has to run
 * again to show what came of them.
 */
#include "game/events/battlepass/UIScrollItemBattlePass.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIScrollItemBattlePass) {
    FIELD(mLevel);
    FIELD(mLevelBGs);
    FIELD(mLines);
    FIELD(mWayOn);
    FIELD(mFreeItem);
    FIELD(mPaidItem);
    FIELD(mLockObject);
    OPERATION(OnBuyPaidClick);
}

void UIScrollItemBattlePass::SetInfo(const PlayPassTable& level, int number, int reached, const Actions& actions) {
    mLevel->SetText(std::to_string(number));
    ShowOnly(mLevelBGs, number <= reached ? 1 : 0);
    // With three levels reached, row 2 lights both lines, row 3 only the first, and row 4 neither.
    mLines[0]->SetActive(number <= reached);
    mLines[1]->SetActive(number < reached);
    mWayOn->SetActive(number < std::ssize(GetPassLevels()));
    const bool hasPaidPass = CachingManager::Instance()->HasPaidPass();
    mLockObject->SetActive(!hasPaidPass);

    mFreeItem->Show(level.rewardId, level.rewardCount, GetPassRewardState(level, PassTrack::Free));
    // Without the golden pass its reward never looks ready, even if the medals suffice.
    mPaidItem->Show(level.rewardId2, level.rewardCount2,
                    hasPaidPass ? GetPassRewardState(level, PassTrack::Paid) : ClaimState::NotYet);
    // The index is copied, because `level` is a reference and the claim comes later.
    mFreeItem->OnClaim = [take = actions.take, index = level.index] { take(index, PassTrack::Free); };
    mPaidItem->OnClaim = [take = actions.take, index = level.index] { take(index, PassTrack::Paid); };
    mBuyPaidClick = actions.buyPaidPass;
}

void UIScrollItemBattlePass::OnBuyPaidClick() {
    // Without the copy, `SetInfo` could replace the function while it is still running.
    const auto buy = mBuyPaidClick; // It fills this row anew.
    if (buy) buy();
}

} // namespace game
