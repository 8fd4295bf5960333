/*
 * Lists the day's missions, puts one of the sortTop missions on a card above them, and sends
 * claims for a single mission or for a batch. GetQuestList is the centre: it reloads both lists
 * from QuestManager, then refills the rows, the card and the two states of the button for all. It
 * runs in SetInfo, on a change of day and after claims, so that what is shown follows the saved
 * state.
 */
#include "game/events/quests/UIWindowQuest.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/ads/AdManager.h"
#include "game/events/quests/MissionReward.h"
#include "game/events/quests/UIScrollItemQuest.h"
#include "game/events/quests/UISortTopQuest.h"
#include "game/frame/UIEvent.h"
#include "game/save/quests/QuestBadge.h"
#include "game/save/quests/QuestManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

bool IsHearts(const Mission& quest) {
    return GoodsType{quest.table->rewardId} == GoodsType::Heart;
}

bool IsForWatching(const Mission& quest) {
    return quest.table->subType == QuestSubType::Advertisement;
}

} // namespace

DESCRIBE(UIWindowQuest) {
    FIELD(mMissionList);
    FIELD(mTopQuest);
    FIELD(mAllReceiveActive);
    FIELD(mAllReceiveDisable);
    OPERATION(OnAllReceiveItem);
}

void UIWindowQuest::OnCreated() {
    UIWindowCache::OnCreated();
    // The index is used unchecked, so the list's item count has to follow mMission whenever that
    // changes; GetQuestList sets both.
    mMissionList->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemQuest>().SetInfo(mMission[index], [this](const Mission& quest) { OnReceive(quest); });
    };
    mMissionList->Init(0);
    UIEvent::AddEvent<EventLobbyAllBadge, &UIWindowQuest::OnDayChange>(*this);
}

void UIWindowQuest::SetInfo(const IUIInfoData& data) {
    GetQuestList();
    mMissionList->Reset();
    UIWindowCache::SetInfo(data);
}

void UIWindowQuest::GetQuestList() {
    mMission = QuestManager::Instance()->GetMissionQuest();
    // Missions with sortTop below 1 move to the front in their old order, and `top` is what
    // follows them. With values 0, 1, 0, 2 the list keeps the first and third, and the card gets
    // the second and fourth.
    const auto top =
        std::ranges::stable_partition(mMission, [](const Mission& quest) { return quest.table->sortTop < 1; });
    // Has to come before the erase, which removes the very entries that `top` points to.
    mMissionTopQuest.assign(top.begin(), top.end());
    mMission.erase(top.begin(), top.end());
    // UISortTopQuest takes the first mission that isn't rewarded, so the steps must ascend.
    std::ranges::stable_sort(mMissionTopQuest, {}, [](const Mission& quest) { return quest.table->step; });

    mMissionList->SetItemCount(static_cast<int>(mMission.size()), Refill::Now);
    mTopQuest->SetSortTopInfo(mMissionTopQuest, [this](const Mission& quest) { OnReceive(quest); });
    const bool hasRewards = !RewardsForAll().empty();
    mAllReceiveActive->SetActive(hasRewards);
    mAllReceiveDisable->SetActive(!hasRewards);
}

/// At midnight the missions are others.
void UIWindowQuest::OnDayChange() {
    if (!IsClose()) GetQuestList();
}

void UIWindowQuest::OnReceive(const Mission& quest) {
    // Hearts are checked before an advertisement starts or a claim is sent, so a refusal here
    // costs the player nothing.
    if (IsHearts(quest) && !UIUtils::IsRecivedHeart(quest.table->rewardcount)) return;
    // Who has watched it gets the reward, even if this window has gone by then.
    const auto take = [self = Ref(*this), id = quest.table->index] {
        Send(MissionRewardMsg{{id}});
        if (self && !self->IsClose()) self->GetQuestList();
    };
    if (IsForWatching(quest)) AdManager::Instance()->ShowRewardedAd(AdApiType::DAILY_QUEST, take);
    else take();
}

std::vector<int> UIWindowQuest::RewardsForAll() const {
    std::vector<int> taken;
    bool isOneForAll = false;
    for (const auto* quests : {&mMission, &mMissionTopQuest}) {
        for (const Mission& quest : *quests) {
            // Hearts need the check in OnReceive and advertisements have to be watched, so both
            // are left to single taps.
            if (!quest.IsWaiting() || IsHearts(quest) || IsForWatching(quest)) continue;
            taken.push_back(quest.table->index);
            isOneForAll |= UIUtils::IsRecived(quest.table->rewardId);
        }
    }
    // One reward that passes IsRecived is enough for the whole batch: if only the second of three
    // does, all three ids are returned, and if none does, the list is empty.
    return isOneForAll ? taken : std::vector<int>();
}

void UIWindowQuest::OnAllReceiveItem() {
    const std::vector<int> taken = RewardsForAll();
    if (!taken.empty()) Send(MissionRewardMsg{taken});
    else UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::NothingToCollect);
    // Reloads after a dialog as well, so the button for all is set afresh either way.
    GetQuestList();
}

void UIWindowQuest::InActive() {
    QuestBadge::Set(QuestManager::Instance()->IsFindDoneQuest());
    UIWindowCache::InActive();
}

} // namespace game
