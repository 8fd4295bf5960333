/*
 * Lets a leader edit the guild's badge, motto and entry rules, starting from the present data. The
 * name isn't part of this request: it is only displayed, and its button opens a separate popup.
 */
#include "game/social/guild/found/UIGuildSettingPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/frame/UIEvent.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/found/UIGuildNameChangePopup.h"
#include "game/social/guild/found/UIGuildNameField.h"
#include "game/ui/util/ForbiddenWords.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIGuildSettingPopup) {
    FIELD(mLabelGuildName);
    OPERATION(OnButtonChangeSetting);
    OPERATION(OnButtonChangeName);
}

void UIGuildSettingPopup::OnCreated() {
    UIGuildForm::OnCreated();
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildSettingPopup::OnGuildChange>(*this);
}

void UIGuildSettingPopup::SetInfo(const IUIInfoData& data) {
    UIGuildForm::SetInfo(data);
    // Needs to come after the base SetInfo and before any button is used, since Filled later takes
    // the guild's id from this record.
    Fill(GuildManager::Instance()->GetMyGuildData());
    // Called directly to write the name at once, and to close the popup if the player leads no
    // guild.
    OnGuildChange();
}

// A refresh rewrites the name only. Calling Fill here would throw away choices that the leader
// hasn't sent yet.
void UIGuildSettingPopup::OnGuildChange() {
    if (IsClose()) return;
    if (!GuildManager::Instance()->IsMyGuildLeader()) return Close();
    mLabelGuildName->SetText(GuildManager::Instance()->GetMyGuildData().name);
}

void UIGuildSettingPopup::OnButtonChangeName() {
    UIManager::Instance()->OpenModalWindow<UIGuildNameChangePopup>();
}

void UIGuildSettingPopup::OnButtonChangeSetting() {
    const GuildData guild = Filled();
    // Only the motto is free text in this request, so it alone is checked for forbidden words.
    if (const std::string complaint = UIUtils::ComplainAboutForbiddenWord(guild.memo); !complaint.empty()) {
        UIWindowToast::Open(complaint);
        return;
    }
    RequestGuildJoinChange({.id = guild.id,
                            .joinType = guild.joinType,
                            .joinLv = guild.joinLv,
                            .memo = guild.memo,
                            .badge = guild.badge,
                            .language = guild.language},
                           [popup = Ref(this)](const auto& answer) {
                               // The popup may have been closed before the answer comes, so the
                               // reference is tested first.
                               if (popup && answer.success) popup->Close();
                           });
}

} // namespace game
