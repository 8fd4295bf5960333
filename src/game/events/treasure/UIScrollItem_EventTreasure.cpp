/*
 * Shows one chest of the treasure event and answers taps on it. SetInfo has to come first, as it
 * stores the row and the state that drawing and tapping rely on. A tap explains a chest still in
 * progress and hands a complete one to OnOpen. Burst only animates: the state and the tick stay as
 * they were until SetInfo runs again.
 */
#include "game/events/treasure/UIScrollItem_EventTreasure.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

constexpr int kRattleSound = 27850;
constexpr int kBurstSound = 27851;

} // namespace

DESCRIBE(UIScrollItem_EventTreasure) {
    FIELD(mChest);
    FIELD(mOpened);
    FIELD(mGoal);
    FIELD(mBlock);
    FIELD(mNowCountLabel);
    FIELD(mExplainObject);
    FIELD(mConditionExplain);
    OPERATION(OnRecieveReward);
}

int UIScrollItem_EventTreasure::Index() const {
    return mTable ? mTable->index : 0;
}

void UIScrollItem_EventTreasure::SetInfo(RowRef<EventTreasureTable> table, const EventApiData& progress) {
    mTable = std::move(table);
    mState = TreasureState(*mTable, progress);
    // The count stops at the goal: 130 gathered of 100 required reads "100/100".
    const std::string count =
        UIUtils::GetCountComma(std::min<int64_t>(mTable->require, TreasureCount(*mTable, progress)));
    const std::string goal = UIUtils::GetCountComma(mTable->require);
    mNowCountLabel->SetText(count + "/" + goal);
    mConditionExplain->SetText(FilledText(mTable->text, count, goal));
    mBlock->SetSprite(TableStore::GetData<BlockData>(mTable->index)->icon);
    mGoal->SetActive(mState != BoxState::REWARDED);
    mOpened->SetActive(mState == BoxState::REWARDED);
    ShowChest(mState == BoxState::REWARDED ? "_open" : mState == BoxState::COMPLETE ? "_ajar" : "");
}

// Needs a row in mTable, whose icon name gets the look appended: "box" with "_ajar" asks for
// "box_ajar".
void UIScrollItem_EventTreasure::ShowChest(std::string_view look) {
    mChest->SetSprite(mTable->icon + std::string(look));
}

// A rewarded chest ignores the tap, since neither state matches.
void UIScrollItem_EventTreasure::OnRecieveReward() {
    if (mState == BoxState::PROGRESS) ShowExplain();
    if (mState == BoxState::COMPLETE && OnOpen) OnOpen();
}

void UIScrollItem_EventTreasure::ShowExplain() {
    constexpr float kSeconds = 2;
    mExplainObject->SetActive(true);
    // Each tap starts the two seconds anew: tapped at 0 and again at 1.5, the explanation goes at
    // 3.5 rather than at 2.
    mHiding.Cancel();
    mHiding = CallLater(*this, kSeconds, Time::Game, [this] { mExplainObject->SetActive(false); });
}

void UIScrollItem_EventTreasure::InvokeExplainInActive() {
    mHiding.Cancel();
    mExplainObject->SetActive(false);
}

// Four rattles of two 0.07-second halves take about 0.56 seconds before the lid opens.
Routine UIScrollItem_EventTreasure::Burst() {
    constexpr int kRattles = 4;
    constexpr float kHalfRattle = 0.07f;
    constexpr float kTilt = 4;
    SceneObject& chest = mChest->Object();
    SoundManager::PlaySound(kRattleSound);
    for (int rattle = 0; rattle < kRattles; ++rattle) {
        ShowChest("");
        chest.SetRotation(kTilt);
        co_await Seconds(kHalfRattle);
        ShowChest("_ajar");
        chest.SetRotation(-kTilt);
        co_await Seconds(kHalfRattle);
    }
    // The last half rattle left the chest tilted, so it is set level before it lands.
    chest.SetRotation(0);
    ShowChest("_open");
    SoundManager::PlaySound(kBurstSound);
    constexpr float kSquash = 0.2f;
    motion::LandWith(chest, kSquash);
}

} // namespace game
