/*
 * Shows the inviting guild and the sender's name, and sends a join request if the player has come
 * far enough. SetInfo must have stored the guild first, as the button takes both the id and the
 * required stage from it.
 */
#include "game/social/guild/invite/UIGuildInviteMailPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/save/CachingManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIGuildInviteMailPopup) {
    FIELD(mGuild);
    FIELD(mInviteMessage);
    OPERATION(OnButtonRequest);
}

void UIGuildInviteMailPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* invitation = data.As<Data>();
    if (!invitation) return Close();
    mGuildData = invitation->guild;
    mGuild->Show(mGuildData);
    mInviteMessage->SetText(FilledText(TextId::GuildInvitation, invitation->senderName));
}

void UIGuildInviteMailPopup::OnButtonRequest() {
    // Reaching the stage exactly is enough: for a guild that asks 30, a best stage of 30 passes
    // and 29 gets the toast.
    if (CachingManager::Instance()->GetBestStageNormalNum() < mGuildData.joinLv) {
        UIWindowToast::Open(TextId::GuildStageTooLow);
        return;
    }
    RequestGuildRequest(mGuildData.id, [popup = Ref(this)](const auto& answer) {
        if (popup && answer.success) popup->Close();
    });
}

} // namespace game
