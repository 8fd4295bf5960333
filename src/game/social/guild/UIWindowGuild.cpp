/*
 * Runs the guild window: its tabs, the page under them, the badges and the management menu.
 * `SetInfo` chooses the first tab through `InitTab`; later, `EventGuildRefresh` leads to
 * `OnRefresh`, which builds the tabs again from `GuildManager`. Leaving and disbanding therefore
 * only send a request and leave the redrawing to that event. `GuildTab` counts the tabs from 1,
 * while the toggles, badges and pages are indexed from 0, hence the many additions and
 * subtractions of 1.
 */
#include "game/social/guild/UIWindowGuild.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Toggle.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/IfStillHere.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIGuildPageBase.h"
#include "game/social/guild/chat/UIGuildChatPopup.h"
#include "game/social/guild/found/UIGuildCreatePopup.h"
#include "game/social/guild/found/UIGuildSettingPopup.h"
#include "game/social/guild/invite/UIGuildInvitePopup.h"
#include "game/social/guild/members/UIGuildManagementPopup.h"
#include "game/social/raid/RaidRequests.h"
#include "game/tables/TextIds.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

GuildManager& Guilds() {
    return *GuildManager::Instance();
}

// The action runs only on Confirm; any other click drops it.
void AskBefore(TextId question, std::function<void()> action) {
    const auto onClick = [action = std::move(action)](DialogButtonClickType click) {
        if (click == DialogButtonClickType::Confirm) action();
    };
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, question, onClick);
}

} // namespace

DESCRIBE(UIWindowGuild) {
    FIELD(mTabTable);
    FIELD(mTabToggles);
    FIELD(mTabBadge);
    FIELD(mTabPage);
    FIELD(mButtonCreateGuild);
    FIELD(mButtonChat);
    FIELD(mChatAlarmBadge);
    FIELD(mSettingButton);
    FIELD(mSettingAlarmBadge);
    FIELD(mManagement);
    FIELD(mLeaderManagement);
    FIELD(mMemberManagement);
    OPERATION(OnToggleTab);
    OPERATION(OnButtonCreateGuild);
    OPERATION(OnButtonChat);
    OPERATION(OnButtonManagementOpen);
    OPERATION(OnButtonManagementClose);
    OPERATION(OnButtonSetting);
    OPERATION(OnButtonMemberManagement);
    OPERATION(OnButtonInvite);
    OPERATION(OnButtonWithdraw);
    OPERATION(OnButtonDefuse);
}

void UIWindowGuild::OnCreated() {
    UIWindowCache::OnCreated();
    UIEvent::AddEvent<EventGuildRefresh, &UIWindowGuild::OnRefresh>(*this);
    UIEvent::AddEvent<EventGuildBadgeRefresh, &UIWindowGuild::OnBadgeRefresh>(*this);
}

void UIWindowGuild::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    // Other suggestions are drawn each time the window is set up, but not in `OnRefresh`, so a
    // refresh alone doesn't reshuffle the list.
    Guilds().ShuffleRecommendGuildData();
    OnButtonManagementClose();
    const auto* wish = data.As<UIIntInfoData>();
    // Without a wish NONE goes in, and `InitTab` falls back to the usual tab.
    InitTab(wish ? GuildTab{wish->mIntVal} : GuildTab::NONE);
}

/// Members see the raid, their guild and the rankings; all others see guilds to join, and the rankings.
void UIWindowGuild::InitTab(GuildTab wanted) {
    const bool joined = Guilds().IsGuildJoined();
    for (int tab = 0; tab < kTabs; ++tab) {
        const GuildTab shown{tab + 1};
        // Apart from the rankings, a tab is shown if exactly one of the two holds: the player has
        // joined, or the tab is RECOMMEND. For a member, RECOMMEND gives true != true and is
        // hidden, GUILDRAID gives true != false and is shown; without a guild it is the reverse.
        mTabToggles[tab]->SetActive(shown == GuildTab::RANKING || joined != (shown == GuildTab::RECOMMEND));
    }
    const GuildTab usual = joined ? GuildTab::GUILDRAID : GuildTab::RECOMMEND;
    // The range is tested first because the number is then used as an index. The toggles must be
    // set by now: a player expelled while on MYGUILD finds that tab hidden, and lands on
    // RECOMMEND.
    const bool exists = wanted >= GuildTab::RECOMMEND && wanted <= GuildTab::RANKING &&
                        mTabToggles[static_cast<int>(wanted) - 1]->IsActiveSelf();
    mTabIndex = exists ? wanted : usual;
    mTabTable->Select(static_cast<int>(mTabIndex) - 1);
    mTabTable->Object().Get<Grid>().Reposition();
    mButtonChat->SetActive(joined);
    // Applicants have a guild id too, so they can't found a guild while they wait, although they
    // haven't joined.
    mButtonCreateGuild->SetActive(Guilds().MyGuildID() == 0);
    ShowTabPage();
}

void UIWindowGuild::ShowTabPage() {
    for (int tab = 0; tab < kTabs; ++tab) mTabPage[tab]->ShowPage(GuildTab{tab + 1} == mTabIndex);
    // The setting button and the open menu are never shown together.
    mSettingButton->SetActive(mTabIndex == GuildTab::MYGUILD && !mManagement->IsActiveSelf());
    OnBadgeRefresh();
}

void UIWindowGuild::OnToggleTab(int index) {
    // Another click on the present tab doesn't draw its page again.
    if (GuildTab{index + 1} == mTabIndex) return;
    mTabIndex = GuildTab{index + 1};
    // Comes after the change of `mTabIndex`, from which it decides whether the setting button is
    // shown.
    OnButtonManagementClose();
    ShowTabPage();
}

void UIWindowGuild::OnRefresh() {
    // A hidden or closing window needs no redrawing, as `SetInfo` builds it from the current data
    // when it is used again.
    if (!Object().IsActive() || IsClose()) return;
    // Remembered before the menu is closed. Opening it again, rather than leaving it open, chooses
    // between the leader's and the member's buttons anew: after a handover the former leader gets
    // the member's. A player who has lost the guild gets no menu.
    const bool wasOpen = mManagement->IsActiveSelf();
    OnButtonManagementClose();
    InitTab(mTabIndex);
    if (wasOpen && Guilds().IsGuildJoined()) OnButtonManagementOpen();
}

void UIWindowGuild::OnBadgeRefresh() {
    const auto showOn = [this](GuildTab tab, bool on) { mTabBadge[static_cast<int>(tab) - 1]->SetActive(on); };
    showOn(GuildTab::RECOMMEND, false);
    showOn(GuildTab::GUILDRAID, Guilds().IsExistRaidBoss() || Guilds().IsExistGuildRaidReward());
    showOn(GuildTab::MYGUILD, Guilds().IsExistMyGuildJoinWaitMember());
    showOn(GuildTab::RANKING, false);
    mSettingAlarmBadge->SetActive(Guilds().IsExistMyGuildJoinWaitMember());
    mChatAlarmBadge->SetActive(Guilds().IsNewGuildChat());
}

void UIWindowGuild::OnButtonManagementOpen() {
    const bool leads = Guilds().IsMyGuildLeader();
    mSettingButton->SetActive(false);
    mLeaderManagement->SetActive(leads);
    mMemberManagement->SetActive(!leads);
    mManagement->SetActive(true);
}

void UIWindowGuild::OnButtonManagementClose() {
    mManagement->SetActive(false);
    mSettingButton->SetActive(mTabIndex == GuildTab::MYGUILD);
}

void UIWindowGuild::OnButtonCreateGuild() {
    UIManager::Instance()->OpenModalWindow<UIGuildCreatePopup>();
}

void UIWindowGuild::OnButtonChat() {
    UIGuildChatPopup::Ask();
}

void UIWindowGuild::OnButtonSetting() {
    OnButtonManagementClose();
    UIManager::Instance()->OpenModalWindow<UIGuildSettingPopup>();
}

void UIWindowGuild::OnButtonMemberManagement() {
    OnButtonManagementClose();
    UIManager::Instance()->OpenModalWindow<UIGuildManagementPopup>();
}

void UIWindowGuild::OnButtonInvite() {
    OnButtonManagementClose();
    UIManager::Instance()->OpenModalWindow<UIGuildInvitePopup>();
}

void UIWindowGuild::OnButtonWithdraw() {
    // The window does nothing more itself: success goes through `LoseMyGuild`, whose refresh
    // brings `OnRefresh` to show the tabs for players without a guild.
    AskBefore(TextId::GuildLeaveQuestion, [] { RequestGuildWithdraw({}); });
}

void UIWindowGuild::OnButtonDefuse() {
    // The count includes the leader, so 1 means that they are alone. From 2 on there is only the
    // toast, and neither question nor request.
    if (Guilds().GetMyGuildData().memberCnt > 1) {
        UIWindowToast::Open(TextId::GuildNotEmpty);
        return;
    }
    AskBefore(TextId::GuildDisbandQuestion, [] { RequestGuildDefuse({}); });
}

bool UIWindowGuild::OnKeyEscapeExcute() {
    // The first press closes just the menu, the next one the window.
    if (mManagement->IsActiveSelf()) OnButtonManagementClose();
    else Close();
    return true;
}

void UIUtils::CreateGuildUI() {
    // Doesn't look at the answer it is given, so a failed last request doesn't keep the window
    // from opening.
    const auto open = IfStillHere([](const auto&) { UIManager::Instance()->OpenModalWindow<UIWindowGuild>(); });
    RequestMyGuild([open] {
        // Decided only once the player's guild is known. Members wait for the chat and then the
        // raids, one after the other, so that the badges have their data when the window opens.
        // Everybody else, applicants included, waits for the suggestions instead.
        if (Guilds().IsGuildJoined()) RequestGuildChatAll([open](const auto&) { RequestRaidList(open); });
        else RequestGuildRecommend(open);
    });
}

} // namespace game
