/*
 * Runs the guild's raid page: the season's boss on top, the other bosses in a list. `ShowPage`
 * draws what `GuildManager` holds, asks for the raid list and draws again through `SetUI` once it
 * has come. Between those draws `Update` keeps the times and buttons current. A tap on a record
 * leads through `OnClickRecord`, `OnReceiveLog` and `OpenRecord`, with `mLogBossKey` marking the
 * request under way, and a claimed reward ends in another `SetUI`.
 */
#include "game/social/raid/UIWindowGuild_Raid.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Tweener.h"
#include "game/frame/LoginState.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/raid/RaidRequests.h"
#include "game/social/raid/UIGuildRaidRecordPopup.h"
#include "game/social/raid/UIGuildRaidRulePopup.h"
#include "game/social/raid/UIRaidBossImageHelper.h"
#include "game/social/raid/UIRaidBossSummary.h"
#include "game/social/raid/UIScrollItemGuildMission.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIRewardTallPopUp.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr std::string_view kUnknown = "-";

GuildManager& Guilds() {
    return *GuildManager::Instance();
}

/// The season's boss as the guild last met it. Null between seasons, and before the first meeting.
const RaidBossData* CurrentBoss() {
    return Guilds().GetRaidSeasonBossData() ? Guilds().GetCurrentRaidData() : nullptr;
}

/// Those with a reward to claim come first; both parts keep their order, the latest first.
std::vector<int64_t> OtherBosses() {
    std::vector<RaidBossData> others = Guilds().GetRaidList();
    // The current boss is taken to be the first in the raid list. It has to go before the
    // partition, which could move another boss to the front. With keys 9, 8, 7, 6, where 9 is
    // current and only 7 has a reward, the result is 7, 8, 6.
    if (CurrentBoss()) others.erase(others.begin());
    std::ranges::stable_partition(others, GuildManager::HasRewardToClaim);
    // Keys rather than copies go to the list, so each row looks up the boss's latest state when it
    // is drawn.
    std::vector<int64_t> keys;
    for (const RaidBossData& boss : others) keys.push_back(boss.bossKey);
    return keys;
}

/// What has come by mail is only shown if there is nothing else.
void ShowReceived(const std::vector<RewardItem>& received) {
    // With two items at once and one by mail, the two are shown and the toast points to the
    // mailbox. With mail alone, the popup shows all that was received, and the toast follows as
    // well.
    std::vector<RewardItem> atOnce = received;
    const auto byMail = std::erase_if(atOnce, [](const RewardItem& reward) { return reward.byMail != 0; });
    if (!atOnce.empty()) UIUtils::ShowRewards(atOnce);
    else if (byMail > 0)
        UIManager::Instance()->OpenModalWindow<UIRewardTallPopUp>({.mRewards = received, .mIsPackage = true});
    if (byMail > 0) UIWindowToast::Open(TextId::RewardsInMailbox);
}

} // namespace

DESCRIBE(UIWindowGuild_Raid) {
    FIELD(mRemainSeasonLabel);
    FIELD(mSomebody);
    FIELD(mNobody);
    FIELD(mBossNameLabel);
    FIELD(mBossIcon);
    FIELD(mBoss);
    FIELD(mRemainStartLabel);
    FIELD(mWeakIcon);
    FIELD(mSpeechLabel);
    FIELD(mSpeech);
    FIELD(mStartButton);
    FIELD(mRecordButton);
    FIELD(mRewardButton);
    FIELD(mListView);
    FIELD(mNoOthers);
    OPERATION(Speak);
    OPERATION(OnClickStartGame);
    OPERATION(OnClickRule);
    OPERATION(OnClickCurrentRecord);
    OPERATION(OnClickCurrentReward);
}

void UIWindowGuild_Raid::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    // The row callback and `Init` are set up on the first showing only; later ones just change the
    // item count.
    if (!mListView->OnUpdateItem) {
        mListView->OnUpdateItem = [this](int index, SceneObject& row) {
            const RaidBossData* boss = Guilds().GetRaidData(mRaidList[index]);
            // A key in `mRaidList` may no longer have a boss behind it; the row is then left as it
            // is.
            if (!boss) return;
            auto& shown = row.Get<UIScrollItemGuildMission>();
            shown.SetInfo(*boss);
            shown.SetCallback([this](int64_t key) { OnClickRecord(key); }, [this](int64_t key) { OnClickReward(key); });
        };
        mListView->Init(0);
    }
    // Forgetting the speaker lets the boss speak again each time the page opens.
    mSpeakerId = 0;
    SetUI();
    mListView->Reset();
    if (!LoginState::Current().hasSession) return; // The page shows what is known.
    // The page may be gone when the answer comes, so the reference is tested first. After a
    // failure the page keeps what it showed.
    RequestRaidList([page = Ref(this)](const auto& answer) {
        if (page && answer.success) page->SetUI();
    });
}

void UIWindowGuild_Raid::SetUI() {
    SetSeasonInfoUI();
    // The list must be rebuilt before its size is passed on, because the rows index into it.
    mRaidList = OtherBosses();
    mNoOthers->SetActive(mRaidList.empty());
    mListView->SetItemCount(static_cast<int>(mRaidList.size()), Refill::Now);
}

void UIWindowGuild_Raid::SetSeasonInfoUI() {
    const auto season = Guilds().GetRaidSeasonBossData();
    mSomebody->SetActive(season != nullptr);
    mNobody->SetActive(!season);
    // Runs before the return, as the season's time and the buttons need their dashes and states
    // between seasons too.
    UpdateRemainTime();
    if (!season) return;

    mBossNameLabel->SetText(TextTables::GetText(season->name));
    mBossIcon->SetInfo(season->bossId);
    // `SetUI` runs again after answers, yet the boss should speak only once. For boss 12 the first
    // call swaps 0 for 12 and speaks; the next finds 12 already there and stays silent.
    if (std::exchange(mSpeakerId, season->bossId) != season->bossId) Speak();
    const auto weakSpot = TableStore::GetNullableData<BlockData>(season->attribution);
    mWeakIcon->Object().SetActive(weakSpot != nullptr);
    if (weakSpot) mWeakIcon->SetSprite(weakSpot->icon);

    const RaidBossData* boss = CurrentBoss();
    if (boss) mBoss->Show(*boss);
    else mBoss->ShowNothing();
    mRecordButton->SetInteractable(boss && boss->lv > 0);
}

void UIWindowGuild_Raid::Update() {
    // The times and buttons are worked out again only when the session time has changed, not on
    // every update.
    if (GuildManager::SessionTime() != mShownAt) UpdateRemainTime();
}

void UIWindowGuild_Raid::UpdateRemainTime() {
    mShownAt = GuildManager::SessionTime();
    // A season that has just run out would give a negative rest, which is held at 0.
    const int64_t season = std::max<int64_t>(0, Guilds().GetRaidSeasonRemainSeconds());
    mRemainSeasonLabel->SetText(Guilds().GetRaidSeasonBossData() ? UIUtils::GetRemainTime(season, true) : kUnknown);

    const RaidBossData* boss = CurrentBoss();
    const bool hasReward = boss && GuildManager::HasRewardToClaim(*boss);
    const bool canFight = boss && GuildManager::CanBeFought(*boss);
    // The reward button takes the start button's place while a reward waits. Without one the start
    // button is visible, but can be pressed only if the boss can be fought.
    mRewardButton->SetActive(hasReward);
    mStartButton->Object().SetActive(!hasReward);
    mStartButton->SetInteractable(canFight);
    // `canFight` implies a boss, so `boss` is read only when it isn't null.
    mRemainStartLabel->SetText(canFight ? UIUtils::GetRemainTimeChallenge(boss->expire - mShownAt) : kUnknown);
}

void UIWindowGuild_Raid::Speak() {
    const auto boss = Guilds().GetRaidSeasonBossData();
    // Without any lines there is no index to choose from.
    if (!boss || boss->dialogue.empty()) return;
    const int line = Chance::Get().Looks().Range(0, static_cast<int>(boss->dialogue.size()));
    mSpeechLabel->SetText(TextTables::GetText(boss->dialogue[line]));
    mSpeech->Restart();
}

void UIWindowGuild_Raid::OnClickStartGame() {
    const RaidBossData* boss = CurrentBoss();
    if (boss && GuildManager::CanBeFought(*boss)) UIWindowToast::Open(TextId::ComingSoon);
}

void UIWindowGuild_Raid::OnClickRule() {
    UIManager::Instance()->OpenModalWindow<UIGuildRaidRulePopup>();
}

void UIWindowGuild_Raid::OnClickCurrentRecord() {
    if (const RaidBossData* boss = CurrentBoss()) OnClickRecord(boss->bossKey);
}

void UIWindowGuild_Raid::OnClickCurrentReward() {
    if (const RaidBossData* boss = CurrentBoss()) OnClickReward(boss->bossKey);
}

void UIWindowGuild_Raid::OnClickRecord(int64_t bossKey) {
    // One record at a time: while a key is stored, further taps are ignored.
    if (mLogBossKey != 0) return;
    const auto onAnswer = [page = Ref(this)](const RSCallBackData<RSRaidBossLogPacketBody>& answer) {
        if (page) page->OnReceiveLog(answer);
    };
    // The key is kept only if the request was really sent. Otherwise no answer would come to clear
    // it, and later taps would be blocked.
    if (RequestRaidBossLog(bossKey, onAnswer) == Sent::Yes) mLogBossKey = bossKey;
}

void UIWindowGuild_Raid::OnReceiveLog(const RSCallBackData<RSRaidBossLogPacketBody>& answer) {
    // Without a body there is nothing to open, but the key must still be cleared to allow another
    // try.
    if (!answer.body) {
        mLogBossKey = 0;
        return;
    }
    const std::vector<RaidBossLogData>& logs = answer.body->raidBossLogs;
    int64_t damage = 0;
    for (const RaidBossLogData& log : logs) damage += log.damage;
    const RaidBossData* boss = CurrentBoss();
    // The logs tell how much health the boss should have left. With `maxHp` 1000 and logs of 300
    // and 450 that is 250; if the page still holds 400, its boss is older than the logs. Damage
    // beyond `maxHp` counts as 0 left. The check applies to the current boss only.
    const bool isOutdated =
        boss && boss->bossKey == mLogBossKey && boss->remainHp != std::max<int64_t>(0, boss->maxHp - damage);
    // The logs are copied into the callback, since `answer` is only borrowed for this call.
    const auto open = [page = Ref(this), logs](const RSCallBackData<RSRaidListPacketBody>& list) {
        if (!page) return;
        if (list.success) page->SetUI();
        // The record opens even if the new list failed, then with the boss as known before.
        page->OpenRecord(logs);
    };
    // Matching health skips the request altogether. If the request is dropped, the record opens at
    // once with what is known.
    if (!isOutdated || RequestRaidList(open) == Sent::Dropped) OpenRecord(logs);
}

void UIWindowGuild_Raid::OpenRecord(std::vector<RaidBossLogData> logs) {
    // The key is cleared before the checks, so the next tap works even if nothing opens. A page
    // hidden in the meantime opens no popup.
    const RaidBossData* boss = Guilds().GetRaidData(std::exchange(mLogBossKey, 0));
    if (boss && Object().IsActive())
        UIManager::Instance()->OpenModalWindow<UIGuildRaidRecordPopup>({*boss, std::move(logs)});
}

void UIWindowGuild_Raid::OnClickReward(int64_t bossKey) {
    const RaidBossData* boss = Guilds().GetRaidData(bossKey);
    // The boss is looked up afresh, so a reward already marked as claimed isn't asked for again by
    // a second tap.
    if (!boss || !GuildManager::HasRewardToClaim(*boss)) return;
    RequestRaidReward(*boss, [page = Ref(this)](const RSCallBackData<RSRaidRewardPacketBody>& answer) {
        if (!answer.success) return;
        // What was received is shown even if the page is gone by then; only the redraw needs the
        // page.
        ShowReceived(answer.body->received);
        if (page) page->SetUI();
    });
}

} // namespace game
