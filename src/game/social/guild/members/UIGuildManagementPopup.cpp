/*
 * Puts the leader's guild tools on tabs and keeps them current. Opening the popup and both guild
 * events lead to Redraw, which passes the selected tab to OnTab, and the page shown there then
 * loads its data anew. The ticks on members live in GuildManager, not here, so they are cleared on
 * opening and on closing.
 */
#include "game/social/guild/members/UIGuildManagementPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Toggle.h"
#include "game/frame/UIEvent.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIGuildPageBase.h"
#include "game/social/guild/UIGuildSummary.h"

namespace game {

DESCRIBE(UIGuildManagementPopup) {
    FIELD(mGuildBadge);
    FIELD(mTabToggles);
    FIELD(mTabPage);
    FIELD(mTabBadge);
    OPERATION(OnTab);
}

void UIGuildManagementPopup::OnCreated() {
    UIBasePopup::OnCreated();
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildManagementPopup::Redraw>(*this);
    UIEvent::AddEvent<EventGuildBadgeRefresh, &UIGuildManagementPopup::Redraw>(*this);
}

void UIGuildManagementPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    // Before the redraw, because the rows read their ticks from GuildManager.
    GuildManager::Instance()->ClearMyGuildMarkingMember();
    mTabToggles->Select(0);
    Redraw();
}

void UIGuildManagementPopup::Redraw() {
    if (IsClose()) return;
    // Checked on each redraw, since the lead can pass to someone else while the popup is open.
    if (!GuildManager::Instance()->IsMyGuildLeader()) return Close();
    UIGuildSummary::ShowBadge(*mGuildBadge, GuildManager::Instance()->GetMyGuildData().badge);
    OnTab(mTabToggles->Selected());
    mTabBadge->SetActive(GuildManager::Instance()->IsExistMyGuildJoinWaitMember());
}

void UIGuildManagementPopup::OnTab(int tab) {
    // Page n belongs to toggle n. The page already shown gets ShowPage(true) again, which is how a
    // redraw renews its list.
    for (int page = 0; page < std::ssize(mTabPage); page++) mTabPage[page]->ShowPage(page == tab);
}

void UIGuildManagementPopup::Close() {
    UIBasePopup::Close();
    GuildManager::Instance()->ClearMyGuildMarkingMember();
}

} // namespace game
