#pragma once

// Who may do what in a guild.

#include "server/Call.h"

namespace game {
enum class TextId;
}

namespace server {

inline constexpr int kLongestGuildName = 15;
inline constexpr int kLongestGuildLine = 50;

/// As anyone may see a guild: only its members read its notice.
std::optional<GuildData> SeenGuild(Call& call, int64_t guildId);
/// The guild that the caller is a member of.
std::optional<GuildData> OwnGuild(Call& call);
/// The guild with this id, if the caller is a member.
std::optional<GuildData> JoinedGuild(Call& call, int64_t guildId);
/// The guild with this id, if the caller leads it.
std::optional<GuildData> LedGuild(Call& call, int64_t guildId);

/// Whether the caller has come as far as a guild asks of newcomers.
bool HasStageFor(Call& call, int joinLv);
bool HasRoom(const Call& call, const GuildData& guild);
/// Who leads it is followed by its oldest member. A guild that nobody is left in is gone.
void LeaveGuild(Store& store, int64_t userKey);

/// Whether the tables have them. The badge 0 is none.
bool HasBadgeAndLanguage(const Catalogue& catalogue, int badge, int language);
/// `NONE`, or why no guild of `guildId` can have this name.
ResponseError CheckGuildName(Call& call, std::string_view name, int64_t guildId);
/// A motto, a notice or a line of the chat, without marks that only steer the words around it. Empty if it is too long.
std::optional<std::string> CleanGuildWords(std::string_view words);
/// A price of the configuration, as what the game adds to the purse.
struct GuildPrice {
    int64_t gold = 0;
    int64_t diamond = 0;
};
GuildPrice PriceOf(const std::vector<int>& itemAndAmount);

struct GuildChat {
    std::vector<GuildChatData> messages;
    std::vector<GuildChatData> hearts;
};
GuildChat ReadGuildChat(Call& call, int64_t guildId);
/// A new line in the chat, still without words.
GuildChatData LineBy(Call& call, int64_t userKey, GuildChatType type);
/// Has the chat say something about a player, whose name fills the text's {0}.
void NoteInGuildChat(Call& call, int64_t guildId, int64_t userKey, TextId words);
/// By a member to another one, who gets it by mail. False if nobody waits for it.
bool GiveGuildHeart(Call& call, int64_t guildId, int64_t giver, int64_t asker, int64_t time);

/// A mail without goods of its own.
Mail GuildMail(const Call& call, MailType type, int title);

} // namespace server
