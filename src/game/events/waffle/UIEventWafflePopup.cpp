/*
 * Runs the waffle popup. Refresh fills the plates and the reward track from the event's progress
 * and gives each plate in use its draw callback. A draw picks the prize, sends it as a command,
 * and only on success starts the baking and refreshes. Bake merely presents a prize that the
 * command has already granted.
 */
#include "game/events/waffle/UIEventWafflePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "game/events/EventMilestones.h"
#include "game/events/waffle/UIEventWaffle_BlockReward.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

using namespace WaffleProgress;

constexpr float kBakeSeconds = 1;

} // namespace

DESCRIBE(UIEventWafflePopup) {
    FIELD(mDestoryCount);
    FIELD(mBlockCollectMission);
    FIELD(mRewards);
    FIELD(mIron);
}

// The index has to be a position in kWaffleRewards.Rewards(), as it picks the row directly.
void UIEventWafflePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    mRewards->OnClaim = [this](int index) { Claim(EventWaffleRewardMsg{kWaffleRewards.Rewards()[index]}); };
}

void UIEventWafflePopup::Refresh() {
    mDestoryCount->SetText(UIUtils::GetCountComma(kWaffles.Of(Progress())));

    const RowList<EventWaffleGachaTable> plates = WafflePlates();
    for (size_t place = 0; place < mBlockCollectMission.size(); ++place) {
        UIEventWaffle_BlockReward& slot = *mBlockCollectMission[place];
        // Slots without a plate are hidden: with five slots and three plates, places 3 and 4 go.
        slot.Object().SetActive(place < plates.size());
        if (place >= plates.size()) continue;
        slot.SetInfo(*plates[place], kWaffles.Of(Progress()));
        // The callback keeps its own row reference, because the list of plates ends with this
        // method.
        slot.OnDraw = [this, plate = plates[place]] { Draw(plate); };
    }

    mRewards->Show(kWaffleRewards.Milestones(Progress()), kDraws.Of(Progress()));
}

void UIEventWafflePopup::Draw(RowRef<EventWaffleGachaTable> plate) {
    if (IsClose()) return;
    const RowRef<GachaTable> prize = GameTableManager::Instance()->GetRandomGacha(plate->index);
    if (!prize || !Send(EventWaffleGachaMsg{plate, prize})) return OnRefused();
    StartRoutine(Bake(prize));
    Refresh();
}

Routine UIEventWafflePopup::Bake(RowRef<GachaTable> prize) {
    // The lock lives in the routine's frame, so it lasts through the wait and until the popup has
    // been asked to open.
    const TouchLock lock;
    mIron->Play("Baking");
    co_await Seconds(kBakeSeconds);

    UIEvent::Invoke<EventGoodsChange>();
    UIEventRewardPopup::Open(prize->itemId, prize->count);
}

} // namespace game
