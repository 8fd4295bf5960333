/*
 * Shows guilds in one list that has two sources: the suggestions, and the answer to a search by
 * name. Both end in ShowGuilds, which stores the vector that the row callback reads by index.
 * Opening the page or blanking the field brings the suggestions back, while other typing leaves
 * the list alone until the search button is pressed.
 */
#include "game/social/guild/find/UIWindowGuild_Recommend.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextField.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/find/UIScrollItemGuildRecommend.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIWindowGuild_Recommend) {
    FIELD(mInput);
    FIELD(mListView);
    FIELD(mNothingFound);
    OPERATION(OnButtonFindGuild);
}

void UIWindowGuild_Recommend::OnCreated() {
    UIGuildPageBase::OnCreated();
    mInput->onChange.Add(*this, [this] { OnChangeFindInput(); });
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemGuildRecommend>().SetInfo(mShownGuilds[static_cast<size_t>(index)]);
    };
    mListView->Init(0);
}

void UIWindowGuild_Recommend::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    // Cleared without notice, since a change would run OnChangeFindInput and build the same list
    // twice.
    mInput->SetText("", Notify::No);
    SetGuildList();
    mListView->Reset();
}

void UIWindowGuild_Recommend::SetGuildList() {
    const GuildManager& guilds = *GuildManager::Instance();
    std::vector<GuildData> shown = guilds.GetRecommendGuildDatas();
    // With suggestions B and C and a pending application to A, the rows are A, B, C.
    if (guilds.IsJoinWait()) shown.insert(shown.begin(), guilds.GetMyGuildData());
    ShowGuilds(std::move(shown));
}

void UIWindowGuild_Recommend::ShowGuilds(std::vector<GuildData> guilds) {
    // The vector must be in place before the count is set, because a refill asks for rows at once
    // and they index into it.
    mShownGuilds = std::move(guilds);
    mListView->SetItemCount(static_cast<int>(mShownGuilds.size()), Refill::Now);
    mNothingFound->SetActive(mShownGuilds.empty());
}

void UIWindowGuild_Recommend::OnChangeFindInput() {
    if (Trim(mInput->Text()).empty()) SetGuildList();
}

void UIWindowGuild_Recommend::OnButtonFindGuild() {
    const std::string name(Trim(mInput->Text()));
    if (name.empty()) return SetGuildList();
    RequestGuildFind(name, [page = Ref(this), name](const RSCallBackData<RSGuildFindPacketBody>& answer) {
        // The player may have cleared the field by now, and sees the suggestions again.
        if (!page || !answer.success || Trim(page->mInput->Text()) != name) return;
        const std::optional<GuildData>& found = answer.body->departmentData;
        // An answer without a guild becomes an empty list, which switches mNothingFound on.
        page->ShowGuilds(found ? std::vector{*found} : std::vector<GuildData>());
        page->mListView->Reset();
    });
}

} // namespace game
