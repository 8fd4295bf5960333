/*
 * Shows the raid's ranking in two lists, one of guilds and one of players, with the viewer's own
 * guild and own place apart from them. Showing the page sets the lists up once, draws what
 * GuildManager holds at that moment and, given a session, requests fresh ranks and draws again
 * when they have come. The page keeps no ranks itself: the counts and the rows are both read from
 * GuildManager, so a refresh only has to set the counts and the two rows of the viewer.
 */
#include "game/social/raid/UIWindowGuild_Ranking.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/LoginState.h"
#include "game/social/UIUserInfoPopup.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/find/UIGuildInfoPopup.h"
#include "game/social/raid/RaidRequests.h"
#include "game/social/raid/UIGuildRaidRankingRewardInfoPopup.h"
#include "game/social/raid/UIScrollItemGuildRankGuild.h"
#include "game/social/raid/UIScrollItemGuildRankIndividual.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr Vec2 kRow{920, 180};

GuildManager& Guilds() {
    return *GuildManager::Instance();
}

} // namespace

DESCRIBE(UIWindowGuild_Ranking) {
    FIELD(mListViews);
    FIELD(mMyGuildRank);
    FIELD(mNoGuild);
    FIELD(mMyUserRank);
    FIELD(mRewardInfoButton);
    OPERATION(OnChanageRankMode);
    OPERATION(OnClickGuildRaidRewardInfo);
}

void UIWindowGuild_Ranking::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    InitList();
    RefreshList();
    if (!LoginState::Current().hasSession) return; // The page shows what is known.
    // The answer may come after the page is gone, so the callback holds a Ref and tests it. A
    // failed answer leaves the ranks already drawn.
    RequestRaidRankList([page = Ref(this)](const auto& answer) {
        if (page && answer.success) page->RefreshList();
    });
}

void UIWindowGuild_Ranking::InitList() {
    // The first list's callback also serves as the mark that both lists are ready, so showing the
    // page again doesn't initialize them twice.
    if (mListViews[0]->OnUpdateItem) return;
    mListViews[0]->OnUpdateItem = [](int index, SceneObject& row) {
        const std::vector<GuildRankData>& guilds = Guilds().GetGuildRankDatas();
        // The count dates from the last refresh, but the ranks are read now. If 50 rows were
        // counted and 30 guilds are left, rows 30 to 49 stay as they are.
        if (index >= std::ssize(guilds)) return;
        const GuildRankData& guild = guilds[index];
        row.Get<UIScrollItemGuildRankGuild>().SetInfo(guild, [id = guild.id] { UIGuildInfoPopup::Ask(id); });
    };
    mListViews[1]->OnUpdateItem = [](int index, SceneObject& row) {
        const std::vector<UserRankData>& players = Guilds().GetIdividualRankDatas();
        if (index >= std::ssize(players)) return;
        const UserRankData& player = players[index];
        // The click gets its own copy of the player, because the reference points into a vector
        // that may have changed by then.
        row.Get<UIScrollItemGuildRankIndividual>().SetInfo(
            player, [player] { UIUserInfoPopup::Ask(player.userKey, player.name, player.avatar); });
    };
    for (const Link<UIListView>& list : mListViews) list->Init(kRow, 0, ItemSize::Forced, UIListView::kExtraLines);
}

void UIWindowGuild_Ranking::RefreshList() {
    mListViews[0]->SetItemCount(static_cast<int>(Guilds().GetGuildRankDatas().size()), Refill::Now);
    mListViews[1]->SetItemCount(static_cast<int>(Guilds().GetIdividualRankDatas().size()), Refill::Now);

    const std::optional<GuildRankData>& myGuild = Guilds().GetMyGuildRankData();
    mMyGuildRank->Object().SetActive(myGuild.has_value());
    mNoGuild->SetActive(!myGuild);
    if (myGuild) mMyGuildRank->SetInfo(*myGuild, {});
    mMyUserRank->SetInfo(Guilds().GetMyUserRankData(), {});
}

/// Only guilds are given prizes.
void UIWindowGuild_Ranking::OnChanageRankMode(int mode) {
    // Mode 0 is `Guild` and shows the button, mode 1 is `User` and hides it.
    mRewardInfoButton->SetActive(RankMode{mode} == RankMode::Guild);
}

void UIWindowGuild_Ranking::OnClickGuildRaidRewardInfo() {
    UIManager::Instance()->OpenModalWindow<UIGuildRaidRankingRewardInfoPopup>();
}

} // namespace game
