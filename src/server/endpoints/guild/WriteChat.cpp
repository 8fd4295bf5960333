/*
 * Adds a line to the guild chat, either a request for a heart or a message, and answers with the
 * whole chat as read afterwards. Membership is checked once in WriteChat; the two helpers rely on
 * that and don't check it again.
 */
#include "game/protocol/GuildBodies.h"
#include "game/tables/TextIds.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

ResponseError AskForHeart(Call& call, int64_t guildId) {
    Account& account = call.account;
    const int64_t since = call.now - account.heartRequestTime; // Below 0 after a clock that ran ahead.
    // With a cool time of 3600, a request 1000 seconds after the last is refused and one after
    // 3600 passes. A negative time passes too, or the player would be locked out until the clock
    // caught up.
    if (0 <= since && since < call.catalogue.contents.teamHeartCoolTime) return ResponseError::GUILD_HEART_TOO_SOON;
    account.heartRequestTime = call.now;
    call.store.WriteAccount(account);
    GuildChatData line = LineBy(call, account.userKey, GuildChatType::HEART);
    // The line holds the number of a text, not its words.
    line.msg = std::to_string(static_cast<int>(TextId::GuildHeartRequest));
    call.store.AddGuildLine(guildId, line);
    return ResponseError::NONE;
}

ResponseError Say(Call& call, int64_t guildId, std::string_view words) {
    const std::optional<std::string> clean = CleanGuildWords(words);
    // Empty words are refused here, though ChangeNotice lets an empty notice through if cleaning
    // does.
    if (!clean || clean->empty()) return ResponseError::GUILD_WORDS_UNFIT;
    GuildChatData line = LineBy(call, call.account.userKey, GuildChatType::MESSAGE);
    line.msg = *clean;
    call.store.AddGuildLine(guildId, line);
    return ResponseError::NONE;
}

Answer<RSGuildChatSendPacketBody> WriteChat(Call& call, const RQGuildChatSendPacketBody& request) {
    if (!JoinedGuild(call, request.id)) return ResponseError::GUILD_NOT_MEMBER;
    const bool isHeart = GuildChatType{request.type} == GuildChatType::HEART;
    const ResponseError refusal = isHeart ? AskForHeart(call, request.id) : Say(call, request.id, request.msg);
    if (refusal != ResponseError::NONE) return refusal;
    // Read after the line is added, so that the sender gets it back with the rest.
    GuildChat chat = ReadGuildChat(call, request.id);
    return RSGuildChatSendPacketBody{request.id, std::move(chat.messages), std::move(chat.hearts)};
}

const Endpoint kEndpoint(WriteChat, Access::Player);

} // namespace
} // namespace server
