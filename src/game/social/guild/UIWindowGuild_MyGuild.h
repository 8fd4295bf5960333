#pragma once

#include "game/social/guild/UIGuildPageBase.h"

namespace game {

class UIGuildSummary;
class UIListView;

/// The player's guild and its members.
class UIWindowGuild_MyGuild : public UIGuildPageBase {
    COMPONENT(UIWindowGuild_MyGuild, UIGuildPageBase);

public:
    void ShowPage(bool isShow) override;

private:
    Link<UIGuildSummary> mGuild;
    Link<UIListView> mListView;
};

} // namespace game
