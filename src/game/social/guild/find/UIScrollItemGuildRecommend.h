#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

class UIGuildSummary;
struct GuildData;

/// A guild that the player can look at, or the one that they wait for and can turn away from.
class UIScrollItemGuildRecommend : public Component {
    COMPONENT(UIScrollItemGuildRecommend, Component);

public:
    void SetInfo(const GuildData& guild);

private:
    void OnButtonRequest();
    void OnButtonCancel();

    Link<UIGuildSummary> mGuild;
    Link<SceneObject> mJoinButton;
    Link<SceneObject> mJoinWait; ///< All that only the guild has that the player has applied to.

    int64_t mGuildId = 0;
};

} // namespace game
