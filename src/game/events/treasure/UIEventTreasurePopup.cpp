/*
 * Shows today's chests, opens a full one for a random prize and lists the odds. Refresh hands
 * every chest its table row and the progress, and then picks the look of the common button from
 * their states. A tap on a chest and a tap on the common button both end in StartGacha, which
 * draws the prize, sends it with the command and, if that is accepted, starts Reveal. What Reveal
 * plays therefore has no influence on the prize.
 */
#include "game/events/treasure/UIEventTreasurePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/OneOf.h"
#include "game/events/treasure/UIScrollItem_EventTreasure.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/shop/gacha/UIGachaProbabilityPopup.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIEventTreasurePopup) {
    FIELD(mTreasureBoxes);
    FIELD(mRewardParent);
    FIELD(mBurst);
    FIELD(mOpenGroup);
    OPERATION(OnOpenClick);
    OPERATION(OnItemRewardGachaListClick);
}

void UIEventTreasurePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    // The place is captured by value, so each chest keeps its own number after the loop has moved
    // on.
    for (int place = 0; place < std::ssize(mTreasureBoxes); ++place)
        mTreasureBoxes[place]->OnOpen = [this, place] { StartGacha(place); };
}

void UIEventTreasurePopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    // The prize and its light stay hidden until Reveal places them at a chest.
    mRewardParent->Object().SetActive(false);
    mBurst->SetActive(false);
}

void UIEventTreasurePopup::Close() {
    // The chests' explanations are put away before the window itself closes.
    for (const auto& box : mTreasureBoxes) box->InvokeExplainInActive();
    UIEventBasePopup::Close();
}

void UIEventTreasurePopup::Refresh() {
    const RowList<EventTreasureTable> boxes = ListOf<EventTreasureTable>();
    bool isOneFull = false;
    bool isOneLeft = false;
    for (size_t place = 0; place < mTreasureBoxes.size(); ++place) {
        mTreasureBoxes[place]->Object().SetActive(place < boxes.size());
        // Skips the states of chests without a row too, so they don't count towards the button's
        // look.
        if (place >= boxes.size()) continue;
        mTreasureBoxes[place]->SetInfo(boxes[place], Progress());
        isOneFull |= mTreasureBoxes[place]->State() == BoxState::COMPLETE;
        isOneLeft |= mTreasureBoxes[place]->State() != BoxState::REWARDED;
    }
    // Place 0 is for at least one full chest, 1 for none full but some unopened, 2 for none left.
    // Chests in progress, full and opened give 0; once the full one is opened, they give 1.
    ShowOnly(mOpenGroup, isOneFull ? 0 : isOneLeft ? 1 : 2);
}

void UIEventTreasurePopup::OnOpenClick() {
    // Takes the first full chest by place; with none full, the tap does nothing.
    const auto full =
        std::ranges::find(mTreasureBoxes, BoxState::COMPLETE, [](const auto& box) { return box->State(); });
    if (full != mTreasureBoxes.end()) StartGacha(static_cast<int>(full - mTreasureBoxes.begin()));
}

void UIEventTreasurePopup::StartGacha(int place) {
    if (IsClose() || SayIfOver(AfterEnd::Stay, TextId::EventNotRunning)) return;
    // Drawn before sending, because the command carries the prize. A draw without a result goes
    // the way of a refusal, and no command is sent.
    const RowRef<GachaTable> prize = GameTableManager::Instance()->GetRandomGacha(Settings().eTreasureGacha);
    if (prize && Send(EventTreasureMsg{static_cast<int16_t>(mTreasureBoxes[place]->Index()), prize}))
        StartRoutine(Reveal(place, prize));
    else OnRefused();
}

// Runs after the command was accepted: the chest bursts, the prize rises out of it and rests, then
// flies off. The chests are refreshed only at the end, so the opened one isn't redrawn from here
// in the middle of its burst.
Routine UIEventTreasurePopup::Reveal(int place, RowRef<GachaTable> prize) {
    constexpr float kRise = 0.35f;
    constexpr float kShown = 0.8f;
    constexpr Vec2 kAboveChest{0, 130};
    constexpr float kPrizeScale = 1.5f;
    // Kept until the routine ends, through all the waits below.
    const TouchLock lock;
    WaitingReward waiting(prize->itemId, prize->count);
    for (const auto& box : mTreasureBoxes) box->InvokeExplainInActive();
    // The prize stays hidden until the burst is over.
    co_await mTreasureBoxes[place]->Burst();

    const Vec2 chest = mTreasureBoxes[place]->Object().Position();
    SceneObject& reward = mRewardParent->Object();
    mRewardParent->Show(prize->itemId, prize->count);
    // Placed and shrunk before it becomes active, so that it doesn't flash up at its former place
    // or size.
    reward.SetPosition(chest);
    reward.SetScale(0.2f);
    reward.SetActive(true);
    mBurst->SetPosition(chest + kAboveChest);
    mBurst->SetActive(true);
    // Not awaited, so the prize grows from 0.2 to 1.5 during the same 0.35 seconds in which it
    // rises by 130.
    TweenScale(reward, {kPrizeScale, kPrizeScale}, kRise).With(motion::kWindowOpen.curve);
    co_await TweenMove(reward, chest + kAboveChest, kRise).With(Ease::QuadOut);
    co_await Seconds(kShown);

    // The flight starts from the prize's raised position, so this has to come before the prize is
    // hidden.
    waiting.FlyFrom(reward.WorldPosition());
    UIEvent::Invoke<EventGoodsChange>();
    reward.SetActive(false);
    mBurst->SetActive(false);
    Refresh();
}

void UIEventTreasurePopup::OnItemRewardGachaListClick() {
    std::vector<WrappingProbabilityData> odds;
    // An unknown group gives null; the list then stays empty and the odds window still opens.
    if (const RowList<GachaTable>* prizes = GameTableManager::Instance()->GetGachaGroup(Settings().eTreasureGacha)) {
        for (const RowRef<GachaTable>& prize : *prizes) {
            const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(prize->itemId);
            // A prize whose item has no row is left out, as its name and index come from that row.
            if (item) odds.push_back({item->index, prize->count, prize->probability, item->name});
        }
    }
    // Stable, so that several prizes of the same item keep the order of the table.
    std::ranges::stable_sort(odds, {}, &WrappingProbabilityData::itemIndex);
    auto* popup = UIManager::Instance()->OpenModalWindow<UIGachaProbabilityPopup>();
    if (popup) popup->SetGachaList(std::move(odds), UIGachaProbabilityPopup::Counts::Shown);
}

} // namespace game
