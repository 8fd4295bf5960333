#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class UIGuildSummary;

struct UIGuildInviteMailPopupData {
    GuildData guild;
    std::string senderName;
};

/// A friend's invitation to their guild, as the mail brings it.
class UIGuildInviteMailPopup : public UIBasePopup {
    COMPONENT(UIGuildInviteMailPopup, UIBasePopup);

public:
    using Data = UIGuildInviteMailPopupData;

    void SetInfo(const IUIInfoData& data) override;

private:
    void OnButtonRequest();

    Link<UIGuildSummary> mGuild;
    Link<Label> mInviteMessage;
    GuildData mGuildData;
};

} // namespace game
