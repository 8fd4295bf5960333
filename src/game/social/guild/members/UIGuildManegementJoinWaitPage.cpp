/*
 * Lists the applicants from a copy of GuildManager's data, taken anew each time the page is shown,
 * also when it is already open.
 */
#include "game/social/guild/members/UIGuildManegementJoinWaitPage.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/members/UIScrollItemGuildMember.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIGuildManegementJoinWaitPage) {
    FIELD(mListView);
    FIELD(mJoinWaitCountLabel);
    FIELD(mNobody);
}

void UIGuildManegementJoinWaitPage::OnCreated() {
    UIGuildPageBase::OnCreated();
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        // The rows look into the page's copy by index, so count and copy have to change together.
        // An applicant is no leader, hence the false.
        row.Get<UIScrollItemGuildMember>().SetInfo(mGuildJoinWaitMemberDatas[index], false);
    };
    mListView->Init(0);
}

void UIGuildManegementJoinWaitPage::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    // Replaced before the list gets its new count, or rows would be filled from the old
    // applicants.
    mGuildJoinWaitMemberDatas = GuildManager::Instance()->GetMyGuildJoinWaitMemberDatas();
    const int count = static_cast<int>(mGuildJoinWaitMemberDatas.size());
    mListView->SetItemCount(count, Refill::Now);
    mNobody->SetActive(count == 0);
    mJoinWaitCountLabel->SetText(fmt::format("{}", count));
}

} // namespace game
