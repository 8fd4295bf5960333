/*
 * Shows the dice trail and plays back throws that are already settled. OnPlayClick works out the
 * walk, sends the throw, and only then starts Play, which rolls the die, hops leg by leg and shows
 * what was found. Meanwhile the position, laps and dice on screen are kept in members of their
 * own, because the save is already at the end of the throw. The closing Refresh sets them from the
 * save again.
 */
#include "game/events/marble/UIEventMarblePopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/motion/Timers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/events/EventMilestones.h"
#include "game/events/marble/UIEventMarbleDiceTicketPopup.h"
#include "game/events/marble/UIEventMarble_Cell.h"
#include "game/frame/Motion.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using namespace MarbleProgress;

constexpr int kSides = 6;
constexpr int kRollSound = 27550;
constexpr int kHopSound = 27551;
constexpr float kPause = 0.5f;
constexpr Vec2 kFeetOnTile{0, -54};

} // namespace

DESCRIBE(UIEventMarblePopup) {
    FIELD(mPostionCells);
    FIELD(mArrivedCell);
    FIELD(mPiece);
    FIELD(mDice);
    FIELD(mDiceResult);
    FIELD(mDiceResultLable);
    FIELD(mDIceAdd);
    FIELD(mDiceAddLabel);
    FIELD(mDiceCountLabel);
    FIELD(mGaugeItem);
    FIELD(mDiceCast);
    FIELD(mDiceBuy);
    FIELD(mDiceEmpty);
    FIELD(mDiceBuyAlram);
    OPERATION(OnPlayClick);
    OPERATION(OnDiceBuyClick);
}

void UIEventMarblePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    mGaugeItem->OnClaim = [this](int index) { Claim(EventMarbleRewardMsg{kMarbleRewards.Rewards()[index]}); };
}

void UIEventMarblePopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    // Opening starts from rest, without the signs that a throw shows for a moment.
    mIsPlaying = false;
    mDiceResult->SetActive(false);
    mDIceAdd->SetActive(false);
}

void UIEventMarblePopup::Refresh() {
    // The board comes first: it fills mCellInfo, in which the next line looks up the piece's
    // position.
    ShowBoard();
    PutPiece(MarblePosition(mCellInfo, Progress()));
    ShowButtons();
    ShowLaps(Progress().last);
}

void UIEventMarblePopup::ShowBoard() {
    mCellInfo = MarbleBoard();
    mCellInfo.resize(std::min(mCellInfo.size(), mPostionCells.size()));
    for (size_t position = 0; position < mPostionCells.size(); ++position) {
        // Views without a row are hidden: 20 rows on 24 views leave the last 4 unseen.
        mPostionCells[position]->Object().SetActive(position < mCellInfo.size());
        if (position < mCellInfo.size())
            mPostionCells[position]->Show(*mCellInfo[position], static_cast<int>(position));
    }
}

void UIEventMarblePopup::ShowButtons() {
    const TicketRules tickets = MarbleTickets();
    const int64_t dice = kDiceLeft.Of(Progress());
    const bool canEarnMore = HasMoreTickets(tickets, Progress());
    ShowDice(dice);
    // The throw button stays visible, though disabled, while even the last die is played back.
    mDiceCast->Object().SetActive(dice > 0 || mIsPlaying);
    mDiceCast->SetInteractable(!mIsPlaying);
    // One of the three is on show at a time: the throw button with dice in hand or a throw under
    // way, otherwise this one or the empty sign, depending on whether tickets remain.
    mDiceBuy->SetActive(dice <= 0 && !mIsPlaying && canEarnMore);
    mDiceEmpty->SetActive(dice <= 0 && !mIsPlaying && !canEarnMore);
    mDiceBuyAlram->SetActive(IsTicketReady(tickets, Progress()));
}

void UIEventMarblePopup::ShowDice(int64_t dice) {
    mRemainDiceCount = dice;
    mDiceCountLabel->SetText(std::to_string(dice));
}

void UIEventMarblePopup::ShowLaps(int laps) {
    mTurnCount = laps;
    const std::vector<Milestone> rewards = kMarbleRewards.Milestones(Progress());
    // The gauge stops at its last reward: 12 laps with a last reward at 10 show as 10. An empty
    // list has no last entry, so it is tested first.
    mGaugeItem->Show(rewards, rewards.empty() ? laps : std::min<int64_t>(laps, rewards.back().need));
}

/// She looks where she goes: to the left on the first half of the way around.
void UIEventMarblePopup::PutPiece(int position) {
    mPosition = position;
    const Vec2 place = mPostionCells[position]->Object().Position();
    mPiece->Object().SetPosition(place + kFeetOnTile);
    // With 20 cells, positions 0 to 9 use the picture as it is, and 10 to 19 mirror it.
    mPiece->SetFlip(position < std::ssize(mPostionCells) / 2 ? Flip::None : Flip::Horizontal);
    mArrivedCell->SetPosition(place);
}

void UIEventMarblePopup::OnPlayClick() {
    if (mIsPlaying || IsClose() || mCellInfo.empty()) return;
    const int thrown = Chance::Get().Rules().Range(1, kSides + 1);
    // This has to come before Send, which moves the saved cell. Worked out afterwards, the walk
    // would start from where the throw ended.
    const MarbleWalk walk = WalkFrom(mCellInfo, MarblePosition(mCellInfo, Progress()), thrown);
    if (Send(EventMarbleMsg{static_cast<int16_t>(thrown)})) StartRoutine(Play(thrown, walk));
    else OnRefused();
}

Routine UIEventMarblePopup::Play(int thrown, MarbleWalk walk) {
    mIsPlaying = true;
    const TouchLock lock;
    mDiceCast->SetInteractable(false);
    // Counted down from the number on screen, because the save may already include dice from the
    // last cell. With 3 dice and a cell that gives 2, the save says 4, while the label goes from 3
    // to 2 and, in Arrive, to 4.
    ShowDice(mRemainDiceCount - 1);
    mArrivedCell->SetActive(false);
    co_await RollDie(thrown);
    for (size_t leg = 0; leg < walk.legs.size(); ++leg) {
        // A rest before each further leg lets the player see the arrow that sends the piece on.
        if (leg > 0) co_await Seconds(kPause);
        co_await Walk(walk.legs[leg]);
    }
    mArrivedCell->SetActive(true);
    co_await Arrive();
    // Cleared before Refresh, since ShowButtons reads it and would otherwise leave the throw
    // button disabled.
    mIsPlaying = false;
    Refresh();
}

Routine UIEventMarblePopup::RollDie(int thrown) {
    constexpr float kFlight = 0.5f;
    constexpr float kHeight = 150;
    constexpr int kSidesSeen = 7;
    SoundManager::PlaySound(kRollSound);
    SceneObject& die = mDice->Object();
    TweenJump(die, die.Position(), kHeight, kFlight).Exclusive();
    TweenRotate(die, -360, kFlight).Exclusive();
    for (int seen = 0; seen < kSidesSeen; ++seen) {
        // The passing sides are only for show and come from Looks, apart from the Rules source
        // that decides the throw.
        ShowSide(Chance::Get().Looks().Range(1, kSides + 1));
        // Seven sides share the half second of flight, so the real one appears as the die lands.
        co_await Seconds(kFlight / kSidesSeen);
    }
    ShowSide(thrown);
    die.SetRotation(0);
    constexpr float kSquash = 0.18f;
    motion::LandWith(die, kSquash);

    mDiceResultLable->SetText(std::to_string(thrown));
    mDiceResult->SetActive(true);
    motion::Swell(*mDiceResult);
    // The sign stays for 1 second, but the routine waits only a quarter of one, so the piece sets
    // off while the number can still be read.
    CallLater(*this, 1, Time::Game, [this] { mDiceResult->SetActive(false); });
    co_await Seconds(kPause / 2);
}

void UIEventMarblePopup::ShowSide(int side) {
    mDice->SetSprite(fmt::format("event_marble_dice_0{}", side));
}

Routine UIEventMarblePopup::Walk(int steps) {
    constexpr float kHopSeconds = 0.24f;
    constexpr float kHopHeight = 70;
    constexpr float kSquash = 0.14f;
    const int way = steps < 0 ? -1 : 1;
    for (int left = std::abs(steps); left > 0; --left) {
        // Hops go one cell at a time and wrap around the ring: two steps back from 1 on 20 cells
        // touch 0 and then 19.
        const int next = OnRing(mPosition + way, static_cast<int>(mCellInfo.size()));
        SceneObject& cell = mPostionCells[next]->Object();
        co_await TweenJump(mPiece->Object(), cell.Position() + kFeetOnTile, kHopHeight, kHopSeconds);
        // A lap shows at the moment the piece reaches the start forwards, by the same count as in
        // WalkFrom. Backward hops add none.
        if (next == 0 && way > 0) ShowLaps(mTurnCount + 1);
        // This also updates mPosition, from which the next hop is reckoned.
        PutPiece(next);
        SoundManager::PlaySound(kHopSound);
        motion::LandWith(cell, kSquash);
        motion::LandWith(mPiece->Object(), kSquash);
    }
}

/// What lies there is the player's already.
Routine UIEventMarblePopup::Arrive() {
    // By now the hops have brought mPosition to the end of the walk, the cell that the command has
    // paid out.
    const RowRef<EventMarbleBoard> cell = mCellInfo[mPosition];
    co_await Seconds(kPause);
    if (cell->cellType == MarbleBoardCellType::DICE) {
        mDiceAddLabel->SetText(fmt::format("+{}", cell->parameter));
        mDIceAdd->SetPosition(mPiece->Object().Position());
        mDIceAdd->SetActive(true);
        co_await motion::FlyTo(*mDIceAdd, mDiceCountLabel->Object());
        mDIceAdd->SetActive(false);
        ShowDice(mRemainDiceCount + cell->parameter);
    } else if (cell->itemId != 0) {
        UIEventRewardPopup::Open(cell->itemId, cell->count);
    }
}

void UIEventMarblePopup::OnDiceBuyClick() {
    if (SayIfOver(AfterEnd::Stay)) return;
    auto* tickets = UIManager::Instance()->OpenModalWindow<UIEventMarbleDiceTicketPopup>();
    if (!tickets) return;
    // The callback belongs to the other popup and may run after this one is gone, so it holds a
    // Ref and tests it.
    tickets->SetTicketCallBack([popup = Ref(*this)] {
        if (popup) popup->Refresh();
    });
}

} // namespace game
