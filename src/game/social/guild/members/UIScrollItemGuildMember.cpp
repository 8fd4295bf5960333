/*
 * Fills a member's card and turns its buttons into requests. The row keeps a copy of the member,
 * but looks up the tick in GuildManager by userKey whenever it draws, so a row filled with another
 * member shows that one's tick. ShowGuildMembers fills a whole list with such rows.
 */
#include "game/social/guild/members/UIScrollItemGuildMember.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/social/UIUserInfoPopup.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIScrollItemGuildMember) {
    // The cards differ in their parts. A card without one of these leaves the link empty, so each
    // is tested before use.
    FIELD(mScore).Optional();
    FIELD(mLeaderIcon).Optional();
    FIELD(mCheckBox).Optional();
    FIELD(mCheckMark).Optional();
    OPERATION(OnCheckBox);
    OPERATION(OnButtonUserDetail);
    OPERATION(OnButtonApprove);
    OPERATION(OnButtonRefuse);
}

void UIScrollItemGuildMember::SetInfo(const GuildMemberData& member, bool isLeader) {
    mGuildMemberData = member;
    Show({.name = member.name, .avatar = member.charId, .finalStage = member.finalStage, .lastTime = member.time});
    if (mScore) mScore->SetText(UIUtils::GetCountComma(member.point));
    if (mLeaderIcon) mLeaderIcon->SetActive(isLeader);
    ShowTick();
}

void UIScrollItemGuildMember::ShowTick() {
    const GuildManager& guilds = *GuildManager::Instance();
    const GuildMemberData* member = guilds.GetMyGuildMemberData(mGuildMemberData.userKey);
    // A leader's own box is locked, which keeps them out of the ticked ones.
    if (mCheckBox) mCheckBox->SetInteractable(!guilds.IsMyGuildLeader(mGuildMemberData.userKey));
    // The member may not be found by that key, and then no mark is shown.
    if (mCheckMark) mCheckMark->SetActive(member && member->isMark);
}

void UIScrollItemGuildMember::OnCheckBox() {
    GuildManager& guilds = *GuildManager::Instance();
    // Flips the tick in GuildManager and draws from there afterwards, so the mark agrees with what
    // the leader's buttons will send.
    if (const GuildMemberData* member = guilds.GetMyGuildMemberData(mGuildMemberData.userKey))
        guilds.SetMyGuildMemberMarking(member->userKey, !member->isMark);
    ShowTick();
}

void UIScrollItemGuildMember::OnButtonUserDetail() {
    UIUserInfoPopup::Ask(mGuildMemberData.userKey, mGuildMemberData.name, mGuildMemberData.charId);
}

void UIScrollItemGuildMember::OnButtonApprove() {
    RequestGuildApprove(mGuildMemberData.userKey, {});
}

void UIScrollItemGuildMember::OnButtonRefuse() {
    RequestGuildRefuse(mGuildMemberData.userKey, {});
}

void ShowGuildMembers(UIListView& list, std::vector<GuildMemberData> members, int64_t leader) {
    // A list that has its OnUpdateItem counts as initialised, so this test has to come before the
    // assignment below.
    if (!list.OnUpdateItem) list.Init(0);
    // Counted now, because the next statement moves the members away.
    const int count = static_cast<int>(members.size());
    // The callback owns the members, as the list can still ask for rows after this function has
    // returned.
    list.OnUpdateItem = [members = std::move(members), leader](int index, SceneObject& row) {
        const GuildMemberData& member = members[static_cast<size_t>(index)];
        row.Get<UIScrollItemGuildMember>().SetInfo(member, member.userKey == leader);
    };
    list.SetItemCount(count, Refill::Now);
    list.Reset();
}

} // namespace game
