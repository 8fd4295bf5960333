/*
 * Lists the members a leader can act on, and sends the requests about those who are ticked. The
 * buttons don't look at the page's own list: they ask GuildManager for the ticked keys, which the
 * rows have set there. A request goes out once the player confirms, and its answer raises
 * EventGuildBadgeRefresh, on which UIGuildManagementPopup redraws and so calls ShowPage again.
 */
#include "game/social/guild/members/UIGuildManegementMemberPage.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/members/UIScrollItemGuildMember.h"
#include "game/tables/TextIds.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// For each answer: a refusal too has taken the ticks away.
constexpr auto kRedraw = [](const auto&) { UIEvent::Invoke<EventGuildBadgeRefresh>(); };

} // namespace

DESCRIBE(UIGuildManegementMemberPage) {
    FIELD(mListView);
    FIELD(mMemberCountLabel);
    FIELD(mNobody);
    OPERATION(OnButtonDelegation);
    OPERATION(OnButtonFired);
}

void UIGuildManegementMemberPage::OnCreated() {
    UIGuildPageBase::OnCreated();
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemGuildMember>().SetInfo(mGuildMemberDatas[index], false);
    };
    mListView->Init(0);
}

void UIGuildManegementMemberPage::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    const GuildManager& guilds = *GuildManager::Instance();
    mGuildMemberDatas = guilds.GetMyGuildMemberDatas();
    // Leaves the leader out before anything is counted: of 5 members 4 get a row, and a leader who
    // is alone sees mNobody.
    std::erase_if(mGuildMemberDatas,
                  [&](const GuildMemberData& member) { return guilds.IsMyGuildLeader(member.userKey); });
    mListView->SetItemCount(static_cast<int>(mGuildMemberDatas.size()), Refill::Now);
    mNobody->SetActive(mGuildMemberDatas.empty());
    // Taken from the guild's data and not from the list above, so leaving out the leader doesn't
    // lower the number.
    mMemberCountLabel->SetText(fmt::format("{}/{}", guilds.GetMyGuildData().memberCnt, Settings().teamMemberLimit));
}

void UIGuildManegementMemberPage::OnButtonDelegation() {
    const std::vector<int64_t> ticked = GuildManager::Instance()->GetMyGuildMarkingMember();
    // There can be one heir only: with none or two ticked, a toast opens and nothing is asked.
    if (ticked.size() != 1) {
        UIWindowToast::Open(TextId::GuildChooseOneMember);
        return;
    }
    // Holds the key by value, so the guild goes to the one who was ticked when the question
    // opened.
    const auto handOver = [heir = ticked.front()](DialogButtonClickType click) {
        if (click == DialogButtonClickType::Confirm) RequestGuildDelegation(heir, kRedraw);
    };
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, TextId::GuildHandOverQuestion, handOver);
}

void UIGuildManegementMemberPage::OnButtonFired() {
    const std::vector<int64_t> ticked = GuildManager::Instance()->GetMyGuildMarkingMember();
    // Without a tick there is nothing to ask, and the button stays silent.
    if (ticked.empty()) return;
    const auto expel = [ticked](DialogButtonClickType click) {
        if (click == DialogButtonClickType::Confirm) RequestGuildFired(ticked, kRedraw);
    };
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, TextId::GuildExpelQuestion, expel);
}

} // namespace game
