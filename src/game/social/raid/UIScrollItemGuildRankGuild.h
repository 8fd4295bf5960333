/*
 * Declares the ranking row for a guild, which adds a guild summary to the shared row.
 */
#pragma once

#include "game/social/raid/UIScrollItemGuildRankBase.h"

namespace game {

class UIGuildSummary;
struct GuildRankData;

class UIScrollItemGuildRankGuild : public UIScrollItemGuildRankBase {
    COMPONENT(UIScrollItemGuildRankGuild, UIScrollItemGuildRankBase);

public:
    // Public way to the protected `SetRow`.
    void SetInfo(const GuildRankData& guild, OnDetail onDetail);

private:
    Link<UIGuildSummary> mGuild;
};

} // namespace game
