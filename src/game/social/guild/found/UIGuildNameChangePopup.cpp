/*
 * Asks for a new guild name, checks it and the price, and sends the request. The popup closes on a
 * successful answer, or on a guild refresh after which the player is no longer leader.
 */
#include "game/social/guild/found/UIGuildNameChangePopup.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/shop/PriceTag.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/found/UIGuildNameField.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIGuildNameChangePopup) {
    FIELD(mInputGuildName);
    FIELD(mPrice);
    OPERATION(OnButtonChangeName);
}

void UIGuildNameChangePopup::OnCreated() {
    UIBasePopup::OnCreated();
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildNameChangePopup::OnGuildChange>(*this);
}

void UIGuildNameChangePopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mInputGuildName->Clear();
    mPrice->Show(Settings().teamNameChangeCost);
}

void UIGuildNameChangePopup::OnGuildChange() {
    // The event can also arrive while the popup is closed, hence the first test.
    if (!IsClose() && !GuildManager::Instance()->IsMyGuildLeader()) Close();
}

void UIGuildNameChangePopup::OnButtonChangeName() {
    const std::string name = mInputGuildName->Name();
    // The name is judged before the price, so a player with a bad name hears about that first.
    if (const std::string complaint = ComplainAboutGuildName(name); !complaint.empty()) {
        UIWindowToast::Open(complaint);
        return;
    }
    if (!mPrice->CanPay()) return;
    RequestGuildNameChange(name, [popup = Ref(this)](const auto& answer) {
        // After a failure the popup stays open with the typed name, ready for another try.
        if (popup && answer.success) popup->Close();
    });
}

} // namespace game
