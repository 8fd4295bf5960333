#pragma once

#include "game/social/guild/UIGuildPageBase.h"

namespace game {

class UIListView;
class UIScrollItemGuildRankGuild;
class UIScrollItemGuildRankIndividual;

/// The raid's best guilds and players, each above the player's own place.
class UIWindowGuild_Ranking : public UIGuildPageBase {
    COMPONENT(UIWindowGuild_Ranking, UIGuildPageBase);

public:
    void ShowPage(bool isShow) override;

private:
    enum class RankMode { Guild, User };

    void InitList();
    void RefreshList();
    void OnChanageRankMode(int mode);
    void OnClickGuildRaidRewardInfo();

    std::array<Link<UIListView>, 2> mListViews; ///< In the order of `RankMode`.
    Link<UIScrollItemGuildRankGuild> mMyGuildRank;
    Link<SceneObject> mNoGuild;
    Link<UIScrollItemGuildRankIndividual> mMyUserRank;
    Link<SceneObject> mRewardInfoButton;
};

} // namespace game
