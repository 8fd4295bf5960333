/*
 * Suggests guilds that still have room for members.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// The game shows 20 of them.
constexpr int kOfEachKind = 25;

Answer<RSGuildRecommendPacketBody> SuggestGuilds(Call& call, const RQGuildRecommendPacketBody&) {
    RSGuildRecommendPacketBody answer;
    for (const int64_t id : call.store.GuildsWithRoom(call.catalogue.contents.teamMemberLimit, kOfEachKind)) {
        // A guild that SeenGuild doesn't return is left out, so the list may be shorter than the
        // ids found.
        if (std::optional<GuildData> guild = SeenGuild(call, id)) answer.departmentData.push_back(std::move(*guild));
    }
    return answer;
}

const Endpoint kEndpoint(SuggestGuilds, Access::Player);

} // namespace
} // namespace server
