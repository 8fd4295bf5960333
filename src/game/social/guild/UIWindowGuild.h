#pragma once

#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Button;
class OneOf;
class ToggleGroup;
} // namespace engine

namespace game {

class UIGuildPageBase;

/// All about guilds, on the whole screen. Who is in none finds one here; members have their guild, its raid, and a menu
/// that depends on whether they lead it.
class UIWindowGuild : public UIWindowCache {
    COMPONENT(UIWindowGuild, UIWindowCache);

public:
    enum class GuildTab { NONE, RECOMMEND, GUILDRAID, MYGUILD, RANKING };
    using Data = UIIntInfoData; ///< The tab.

    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    void OnCreated() override;

private:
    static constexpr int kTabs = 4;

    void InitTab(GuildTab wanted);
    void ShowTabPage();
    void OnToggleTab(int index);
    void OnRefresh();
    void OnBadgeRefresh();

    void OnButtonCreateGuild();
    void OnButtonChat();
    void OnButtonManagementOpen();
    void OnButtonManagementClose();
    void OnButtonSetting();
    void OnButtonMemberManagement();
    void OnButtonInvite();
    void OnButtonWithdraw();
    void OnButtonDefuse();

    Link<ToggleGroup> mTabTable;
    std::array<Link<SceneObject>, kTabs> mTabToggles; ///< In the order of `GuildTab`, from 1 on.
    std::array<Link<SceneObject>, kTabs> mTabBadge;
    std::array<Link<UIGuildPageBase>, kTabs> mTabPage;
    Link<SceneObject> mButtonCreateGuild;
    Link<SceneObject> mButtonChat;
    Link<SceneObject> mChatAlarmBadge;
    Link<SceneObject> mSettingButton;
    Link<SceneObject> mSettingAlarmBadge;
    Link<SceneObject> mManagement;
    Link<SceneObject> mLeaderManagement;
    Link<SceneObject> mMemberManagement;

    GuildTab mTabIndex = GuildTab::NONE;
};

namespace UIUtils {

/// Opens the window once the server has told of the player's guild, its chat, and others to join.
void CreateGuildUI();

} // namespace UIUtils
} // namespace game
