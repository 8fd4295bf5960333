/*
 * Shows the loaded bombs against the price of the next shot, and fires. A tap picks a prize and
 * sends it; once accepted, Shoot plays the cannon, tells the prize and calls Refresh to show the
 * new count and price.
 */
#include "game/events/bomb/UIEventBombPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/events/bomb/Bomb.h"
#include "game/frame/Ratio.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/util/ClickLock.h"

namespace game {
namespace {

using namespace BombProgress;

constexpr float kShotSeconds = 1.5f;

int BombsPerShot() {
    return CachingManager::Instance()->GetEventFirstParam(LimitedEvent::BOMB);
}

} // namespace

DESCRIBE(UIEventBombPopup) {
    FIELD(mShow);
    FIELD(mNextShot);
    FIELD(mOpenSliderValue);
    FIELD(mOpenSlider);
    FIELD(mPrizes);
    FIELD(mRewardButtonObjects);
    OPERATION(OnReceiveItem);
}

void UIEventBombPopup::Refresh() {
    ShowRandomShopPrizes(mPrizes, Settings().bombReward);
    const int64_t needed = BombsForShot(BombsPerShot(), Progress());
    if (IsOn()) { // Without the event there is no price.
        mOpenSliderValue->SetText(fmt::format("{}/{}", kBombs.Of(Progress()), needed));
        mOpenSlider->SetValue(Ratio(kBombs.Of(Progress()), needed));
    }
    const bool isDone = kShots.Of(Progress()) >= kMostShots;
    mNextShot->SetActive(!isDone);
    // 0 is the working button, 1 its idle look, 2 the end after the last shot.
    ShowOnly(mRewardButtonObjects, isDone ? 2 : CanShoot(BombsPerShot(), Progress()) ? 0 : 1);
}

void UIEventBombPopup::OnReceiveItem() {
    if (IsClose()) return;
    const RowRef<RandomShopTable> prize = GameTableManager::Instance()->GetBuildingRandomGacha(Settings().bombReward);
    // The message and the show get the same row, so the prize told is the one that was sent.
    if (prize && Send(EventBombMsg{prize})) StartRoutine(Shoot(prize));
    else OnRefused();
}

Routine UIEventBombPopup::Shoot(RowRef<RandomShopTable> prize) {
    // Lives in the routine's frame, and so holds through the wait until the routine ends.
    const TouchLock lock;
    // The button looks idle during the show; the Refresh at the end picks its state again.
    ShowOnly(mRewardButtonObjects, 1);
    mShow->SetBool("reward", true);
    co_await Seconds(kShotSeconds);

    mShow->SetBool("reward", false);
    const RewardItem reward{.itemId = prize->typeItem, .quantity = prize->valueItem};
    UIUtils::ShowRewardPopup({&reward, 1});
    Refresh();
}

} // namespace game
