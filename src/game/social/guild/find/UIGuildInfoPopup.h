#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class UIGuildSummary;
class UIListView;
enum class TextId;

/// Any guild, with its members. Who is in none can ask to join.
class UIGuildInfoPopup : public UIBasePopup {
    COMPONENT(UIGuildInfoPopup, UIBasePopup);

public:
    using Data = RSGuildGetInfoPacketBody;

    /// Opens it once the server has told about this guild.
    static void Ask(int64_t guildId);

    void SetInfo(const IUIInfoData& data) override;

private:
    std::optional<TextId> Obstacle() const;
    void OnClickConfirm();

    Link<UIGuildSummary> mGuild;
    Link<Label> mJoinTypeLabel;
    Link<Label> mJoinStageLabel;
    Link<UIListView> mMemberListView;
    Link<SceneObject> mButton;

    GuildData mGuildData;
    int64_t mJoinRequestId = 0; ///< The guild that was asked from this opening; one request is enough.
};

} // namespace game
