/*
 * Collects a name, a badge and the entry rules for a new guild, checks them and sends them to the
 * server. The base form holds all choices but the name, which has its own field. Success only
 * plays a sound here; the popup closes when a guild refresh finds that the player has joined one.
 */
#include "game/social/guild/found/UIGuildCreatePopup.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/shop/PriceTag.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/found/UIGuildNameField.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kFoundedSound = 29050;

std::string ComplainAbout(const std::string& name, const GuildData& guild) {
    // An empty name is reported before a missing badge. With no name and badge 0 the toast is
    // about the name; with a name and badge 0 it is about the badge.
    const bool lacksBadge = !name.empty() && guild.badge == 0;
    return lacksBadge ? std::string(TextTables::GetText(TextId::GuildBadgeMissing)) : ComplainAboutGuildName(name);
}

} // namespace

DESCRIBE(UIGuildCreatePopup) {
    FIELD(mInputGuildName);
    FIELD(mPrice);
    OPERATION(OnButtonCreateGuild);
}

void UIGuildCreatePopup::OnCreated() {
    UIGuildForm::OnCreated();
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildCreatePopup::OnGuildChange>(*this);
}

void UIGuildCreatePopup::SetInfo(const IUIInfoData& data) {
    UIGuildForm::SetInfo(data);
    mInputGuildName->Clear();
    mPrice->Show(Settings().teamMakeCost);
    // Fill replaces all choices, so a badge or join type left from the last opening is dropped.
    // The language is read through Filled before that happens and so survives.
    Fill({.memo = std::string(TextTables::GetText(TextId::GuildFirstMotto)),
          .joinLv = GuildManager::GetGuildJoinMinLv(),
          .language = Filled().language});
}

void UIGuildCreatePopup::OnGuildChange() {
    if (!IsClose() && GuildManager::Instance()->IsGuildJoined()) Close();
}

void UIGuildCreatePopup::OnButtonCreateGuild() {
    const std::string name = mInputGuildName->Name();
    const GuildData guild = Filled();
    if (const std::string complaint = ComplainAbout(name, guild); !complaint.empty()) {
        UIWindowToast::Open(complaint);
        return;
    }
    // The price comes after the other checks, so a faulty form is complained about first.
    if (!mPrice->CanPay()) return;
    RequestGuildCreate({.name = name,
                        .joinType = guild.joinType,
                        .joinLv = guild.joinLv,
                        .badge = guild.badge,
                        .memo = guild.memo,
                        .language = guild.language},
                       [](const auto& answer) {
                           // Nothing of the popup is captured, so the sound doesn't depend on
                           // whether it is still open.
                           if (answer.success) SoundManager::PlaySound(kFoundedSound);
                       });
}

} // namespace game
