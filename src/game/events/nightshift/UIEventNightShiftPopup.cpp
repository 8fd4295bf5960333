/*
 * Shows the day's lanterns, the track of further rewards and Bram, and turns taps into claim
 * messages. OnCreated connects the callbacks, and Refresh redraws everything from the saved
 * progress, also after a lantern is claimed. Bram alone may lag behind: while a gift is open, his
 * change waits for the callback that the gift runs when it goes away.
 */
#include "game/events/nightshift/UIEventNightShiftPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/events/EventMilestones.h"
#include "game/events/nightshift/Nightshift.h"
#include "game/events/nightshift/UIEventNightShift_BlockReward.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"

namespace game {

using namespace NightshiftProgress;

DESCRIBE(UIEventNightShiftPopup) {
    FIELD(mBlockCollectMission);
    FIELD(mRewardArray);
    FIELD(mBram);
}

void UIEventNightShiftPopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    for (int lantern = 0; lantern < std::ssize(mBlockCollectMission); ++lantern)
        mBlockCollectMission[lantern]->OnClaim = [this, lantern] { OnClickQuestReward(lantern); };
    mRewardArray->OnClaim = [this](int index) { Claim(EventNightShiftRewardMsg{kNightshiftRewards.Rewards()[index]}); };
}

void UIEventNightShiftPopup::Refresh() {
    for (size_t lantern = 0; lantern < mBlockCollectMission.size(); ++lantern) {
        const NightshiftQuest quest = GetNightshiftQuest(Progress(), lantern);
        // A blank quest has target 0, which names no block for the card to look up, so the card is
        // hidden and not filled.
        mBlockCollectMission[lantern]->Object().SetActive(quest.target != 0);
        if (quest.target != 0) mBlockCollectMission[lantern]->Show(quest);
    }
    mRewardArray->Show(kNightshiftRewards.Milestones(Progress()), kQuestsDone.Of(Progress()));
    // Nobody would see him wake up behind a gift.
    if (!mGift || !mGift->Object().IsActive()) ShowBram();
}

void UIEventNightShiftPopup::ShowBram() {
    // Claims count here, not light: with two lanterns taken and the third only lit, the flag stays
    // false.
    mBram->SetBool("reward", kQuestsTakenToday.Of(Progress()).size() >= kLanterns);
}

void UIEventNightShiftPopup::OnClickQuestReward(int lantern) {
    if (IsClose()) return;
    const NightshiftQuest quest = GetNightshiftQuest(Progress(), lantern);
    const auto today = TableStore::GetNullableData<EventNightShiftQuestTable>(Progress().last);
    if (!Send(EventNightShiftQuestRewardMsg{lantern, today})) return OnRefused();
    mGift = UIEventRewardPopup::Open(quest.rewardId, quest.rewardCount);
    if (mGift) {
        // The gift may outlast this popup, so the callback holds a Ref and checks it before use.
        mGift->SetInActiveCallBack([popup = Ref(*this)] {
            if (popup) popup->ShowBram();
        });
    }
    // Runs after the gift has opened, because Refresh holds Bram back only if it finds the gift
    // active. If no gift opened, he is updated at once.
    Refresh();
}

} // namespace game
