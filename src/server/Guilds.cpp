/*
 * Answers who belongs to a guild and what they may do there, checks the words that players write,
 * and builds the lines and mails that a guild brings about. The questions of membership build on
 * each other: `LedGuild` asks `JoinedGuild`, which asks `OwnGuild`, so a caller who fails one gets
 * an empty answer from those after it. The store keeps the guilds, places and chats, and what is
 * read from it here is a copy that must be written back to count.
 */
#include "server/Guilds.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/save/SaveRecords.h"
#include "game/tables/TextIds.h"
#include "server/Names.h"

namespace server {
namespace {

/// A letter may have many accents, so letters alone don't limit a text.
constexpr size_t kMostBytesOfLetter = 32;

/// They would turn the words around them, also those of others.
bool IsDirectionMark(char32_t codePoint) {
    return codePoint == 0x61c || codePoint == 0x200e || codePoint == 0x200f ||
           (codePoint >= 0x202a && codePoint <= 0x202e) || (codePoint >= 0x2066 && codePoint <= 0x2069);
}

// A name of 15 letters may have 480 bytes, a line of 50 letters 1600. The bytes are looked at
// first, so a huge text is turned down before its letters are counted.
bool IsTooLong(std::string_view words, size_t mostLetters) {
    return words.size() > mostLetters * kMostBytesOfLetter || CountLetters(words) > mostLetters;
}

} // namespace

std::optional<GuildData> SeenGuild(Call& call, int64_t guildId) {
    std::optional<GuildData> guild = call.store.ReadGuild(guildId);
    if (!guild) return std::nullopt;
    // Changes only the copy that is answered; the stored notice stays.
    if (!JoinedGuild(call, guildId)) guild->notice.clear();
    // The points are those of the season that `now` falls in, in place of what the guild's record
    // says.
    guild->point = call.store.RaidPointsOf(ChallengeSeasonAt(call.now), RaidSide::Guild, guildId);
    return guild;
}

std::optional<GuildData> OwnGuild(Call& call) {
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(call.account.userKey);
    // A place can also belong to somebody who is no member, and then it doesn't count.
    return place && place->isMember ? call.store.ReadGuild(place->guildId) : std::nullopt;
}

std::optional<GuildData> JoinedGuild(Call& call, int64_t guildId) {
    std::optional<GuildData> guild = OwnGuild(call);
    return guild && guild->id == guildId ? guild : std::nullopt;
}

std::optional<GuildData> LedGuild(Call& call, int64_t guildId) {
    std::optional<GuildData> guild = JoinedGuild(call, guildId);
    return guild && guild->leader == call.account.userKey ? guild : std::nullopt;
}

// Compares stage numbers, not stages: `numberOf` turns the last stage and `teamStart` into
// numbers, while `joinLv` is one already. A player whose last stage has the number 20 is at 21 and
// may join where 21 is asked. A lower `joinLv` doesn't help before `teamStart`, and a player
// without a card counts from stage 0.
bool HasStageFor(Call& call, int joinLv) {
    const auto numberOf = [](int stage) {
        StageCache stages;
        stages.final = static_cast<int16_t>(std::max(stage, 0));
        return stages.Lv();
    };
    const std::optional<PlayerCard> card = call.store.ReadCard(call.account.userKey);
    const int next = numberOf(card ? card->lastStage : 0) + 1;
    return next >= std::max(joinLv, numberOf(call.catalogue.contents.teamStart));
}

bool HasRoom(const Call& call, const GuildData& guild) {
    return guild.memberCnt < call.catalogue.contents.teamMemberLimit;
}

void LeaveGuild(Store& store, int64_t userKey) {
    const std::optional<GuildPlace> place = store.GuildPlaceOf(userKey);
    if (!place) return;
    // Goes before the guild is read, so that who leaves is no longer among its members and can't
    // be chosen as the next leader below.
    store.RemoveGuildPlace(*place);
    std::optional<GuildData> guild = store.ReadGuild(place->guildId);
    if (!guild || guild->leader != userKey) return;

    // The removal has to come first, as `front` needs at least one place.
    if (guild->memberCnt == 0) return store.RemoveGuild(guild->id);
    guild->leader = store.GuildPlacesIn(guild->id).front().userKey;
    store.WriteGuild(*guild);
}

// A badge is looked up by its index, but a language is a position in the table: with five
// languages, 0 to 4 will do.
bool HasBadgeAndLanguage(const Catalogue& catalogue, int badge, int language) {
    return (badge == 0 || FindRow(catalogue.guildBadges, badge)) && language >= 0 &&
           language < std::ssize(catalogue.guildLanguages);
}

ResponseError CheckGuildName(Call& call, std::string_view name, int64_t guildId) {
    const auto isFit = [](char32_t codePoint) { return codePoint == ' ' || IsSeenInNames(codePoint); };
    if (name.empty() || Trim(name) != name || IsTooLong(name, kLongestGuildName) ||
        !std::ranges::all_of(ToCodePoints(name), isFit) || HoldsForbiddenWord(call.catalogue, name))
        return ResponseError::GUILD_WORDS_UNFIT;
    // A name that no guild has falls back to `guildId` and so passes, as does the guild's own
    // present name.
    return call.store.FindGuild(name).value_or(guildId) == guildId ? ResponseError::NONE
                                                                   : ResponseError::GUILD_NAME_TAKEN;
}

std::optional<std::string> CleanGuildWords(std::string_view words) {
    // Measured before the cleaning, so marks that are dropped below count as well. A text of
    // nothing but such marks gives an empty string, not an empty answer.
    if (IsTooLong(words, kLongestGuildLine)) return std::nullopt;
    std::string clean;
    for (const char32_t codePoint : ToCodePoints(words)) {
        // Line breaks are asked for first. As control characters they would otherwise vanish and
        // join the words on both sides.
        if (IsLineBreak(codePoint)) clean += ' ';
        else if (!IsControl(codePoint) && !IsDirectionMark(codePoint)) AppendCodePoint(clean, codePoint);
    }
    return std::string(Trim(clean));
}

// The amount turns negative because it is added to the purse: 500 of `Gold` gives -500 for `gold`
// and 0 for `diamond`. A list that isn't a pair, or names other goods, gives 0 for both.
GuildPrice PriceOf(const std::vector<int>& itemAndAmount) {
    if (itemAndAmount.size() != 2) return {};
    const GoodsType goods{itemAndAmount[0]};
    return {.gold = goods == GoodsType::Gold ? -itemAndAmount[1] : 0,
            .diamond = goods == GoodsType::Diamond ? -itemAndAmount[1] : 0};
}

GuildChat ReadGuildChat(Call& call, int64_t guildId) {
    GuildChat chat;
    for (GuildChatData& line : call.store.GuildLines(guildId)) {
        // Requests for hearts and the thanks for them go to one list, the rest to the other; both
        // keep the store's order.
        const GuildChatType type{line.type};
        const bool isHeart = type == GuildChatType::HEART || type == GuildChatType::HEARTHELP;
        (isHeart ? chat.hearts : chat.messages).push_back(std::move(line));
    }
    return chat;
}

GuildChatData LineBy(Call& call, int64_t userKey, GuildChatType type) {
    // A player without a card still gets a line, with the name and avatar of an empty card.
    const PlayerCard card = call.store.ReadCard(userKey).value_or(PlayerCard());
    return {
        .userKey = userKey, .name = card.name, .type = static_cast<int>(type), .time = call.now, .avatar = card.avatar};
}

void NoteInGuildChat(Call& call, int64_t guildId, int64_t userKey, TextId words) {
    GuildChatData line = LineBy(call, userKey, GuildChatType::SYSTEM);
    // The line carries the number of the text in digits, not its words.
    line.msg = std::to_string(static_cast<int>(words));
    call.store.AddGuildLine(guildId, line);
}

bool GiveGuildHeart(Call& call, int64_t guildId, int64_t giver, int64_t asker, int64_t time) {
    if (giver == asker) return false;
    // This decides whether a heart is given. Without an answer from the store, neither the line
    // nor the mail is made.
    const std::optional<GuildChatData> request = call.store.AnswerHeartRequest(guildId, asker, time);
    if (!request) return false;

    GuildChatData line = LineBy(call, giver, GuildChatType::HEARTHELP);
    line.msg = std::to_string(static_cast<int>(TextId::GuildHeartHelp));
    // The line itself bears the giver's name, so the asker's goes here.
    line.sendName = request->name;
    call.store.AddGuildLine(guildId, line);
    Mail mail = GuildMail(call, MailType::SYSTEM_MAIL, call.catalogue.settings.guildHeartTitle);
    mail.itemId = static_cast<int>(GoodsType::Heart);
    mail.quantity = 1;
    mail.sender = giver;
    call.store.AddMail(asker, mail);
    return true;
}

// Item, quantity and sender keep their defaults until the caller sets them, as `GiveGuildHeart`
// does.
Mail GuildMail(const Call& call, MailType type, int title) {
    return {.type = static_cast<int16_t>(type),
            .title = title,
            .arrived = call.now,
            .expire = call.now + call.catalogue.settings.mailDays * kDaySeconds};
}

} // namespace server
