#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/social/guild/UIGuildPageBase.h"

namespace engine {
class TextField;
}

namespace game {

class UIListView;

/// Guilds to join. The one that the player has applied to stands first; a search shows just the one that it has found.
class UIWindowGuild_Recommend : public UIGuildPageBase {
    COMPONENT(UIWindowGuild_Recommend, UIGuildPageBase);

public:
    void ShowPage(bool isShow) override;
    void OnCreated() override;

private:
    void ShowGuilds(std::vector<GuildData> guilds);
    void SetGuildList();
    void OnChangeFindInput();
    void OnButtonFindGuild();

    Link<TextField> mInput;
    Link<UIListView> mListView;
    Link<SceneObject> mNothingFound;

    std::vector<GuildData> mShownGuilds;
};

} // namespace game
