/*
 * Fills a player's row in the rankings: rank, points and tap go to the base, name and avatar to
 * the player summary, and the country to a label of its own.
 */
#include "game/social/raid/UIScrollItemGuildRankIndividual.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/protocol/GuildBodies.h"
#include "game/save/CachingManager.h"
#include "game/social/UIPlayerSummary.h"

namespace game {

DESCRIBE(UIScrollItemGuildRankIndividual) {
    FIELD(mPlayer);
    FIELD(mRegionLabel);
}

void UIScrollItemGuildRankIndividual::SetInfo(const UserRankData& player, OnDetail onDetail) {
    // One's own row is found by comparing the name with the one in the save.
    const bool isMine = player.name == CachingManager::Instance()->GetUserName();
    SetRow(player.rank, player.point, isMine, std::move(onDetail));
    mPlayer->Show({.name = player.name, .avatar = player.avatar});
    mRegionLabel->SetText(player.country.empty() ? "-" : player.country);
}

} // namespace game
