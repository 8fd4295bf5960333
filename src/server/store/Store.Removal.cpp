#include "server/store/Store.h"
#include "engine/core/MessagePack.h"
#include "game/protocol/PlayerLine.h"

namespace server {

void Store::RemoveAccount(const Account& account) {
    const int64_t userKey = account.userKey;
    mDatabase.Run("DELETE FROM saves WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM names WHERE userKey = ?", {userKey});
    // The device of a friend who has loaded this game must not lead to it again, nor this player's to a friend's.
    mDatabase.Run("DELETE FROM visits WHERE userKey = ?1 OR device IN "
                  "(SELECT uid FROM identities WHERE userKey = ?1 AND type = ?2)",
                  {userKey, kDevice});
    mDatabase.Run("DELETE FROM identities WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM mails WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM productions WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM reports WHERE userKey = ?", {userKey});
    // A device's logs name its player, and may have come after another one had logged in there, or nobody.
    mDatabase.Run("DELETE FROM reports WHERE kind = ? AND INSTR(record, ?)",
                  {static_cast<int64_t>(ReportKind::Logs), Blob{std::to_string(userKey)}});
    mDatabase.Run("DELETE FROM reports WHERE kind = ? AND userKey <= 0 AND INSTR(record, ?)",
                  {static_cast<int64_t>(ReportKind::Inquiry), Blob{PlayerLine(userKey)}});
    ForgetHelped(account);
    ForgetLeader(account);
    ForgetSender(userKey);
    ForgetBuyer(userKey);
    // Without its hits a boss would bring the others their points once more.
    mDatabase.Run("INSERT INTO raidHits SELECT bossKey, ?, damage FROM raidHits WHERE userKey = ? "
                  "ON CONFLICT DO UPDATE SET damage = damage + excluded.damage",
                  {kNobody, userKey});
    mDatabase.Run("DELETE FROM raidHits WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM accounts WHERE userKey = ?", {userKey});
}

/// Who has given the player a heart says so in the chat, with the name that the player had then.
void Store::ForgetHelped(const Account& account) {
    std::set<std::string> names{account.name};
    std::vector<std::pair<int64_t, std::string>> helped;
    mDatabase.Run("SELECT id, record FROM guildLines", {}, [&](const Database::Row& row) {
        const Result<GuildChatData> line = FromMessagePack<GuildChatData>(row.Bytes(1));
        if (line && line->userKey == account.userKey) names.insert(line->name);
        if (line && !line->sendName.empty()) helped.emplace_back(row.Number(0), line->sendName);
    });
    for (const auto& [id, name] : helped) {
        if (names.contains(name)) mDatabase.Run("DELETE FROM guildLines WHERE id = ?", {id});
    }
}

/// Former servers kept the leader's name with a guild, also when it was led by another.
void Store::ForgetLeader(const Account& account) {
    std::vector<int64_t> guilds;
    mDatabase.Run("SELECT id FROM guilds WHERE INSTR(record, ?)", {Blob{account.name}},
                  [&](const Database::Row& row) { guilds.push_back(row.Number(0)); });
    for (const int64_t id : guilds) {
        if (const std::optional<GuildData> guild = ReadGuild(id)) WriteGuild(*guild);
    }
}

/// What the player has sent to others is theirs.
void Store::ForgetSender(int64_t userKey) {
    constexpr std::string_view kSender = "sender";
    const std::string byThePlayer = ToMessagePack(Mail{.sender = userKey});
    const std::string byNobody = ToMessagePack(Mail{.sender = kNobody});
    struct Sent {
        int64_t receiver;
        int64_t id;
        std::string record;
    };
    std::vector<Sent> allSent;
    mDatabase.Run("SELECT userKey, id, record FROM mails", {}, [&](const Database::Row& row) {
        const std::string_view record = row.Bytes(2);
        const std::string_view sender = FindPackedMember(record, kSender);
        if (sender.empty() || sender != FindPackedMember(byThePlayer, kSender)) return;
        std::string changed(record);
        changed.replace(static_cast<size_t>(sender.data() - record.data()), sender.size(),
                        FindPackedMember(byNobody, kSender));
        allSent.push_back({row.Number(0), row.Number(1), std::move(changed)});
    });
    for (const Sent& sent : allSent)
        mDatabase.Run("UPDATE mails SET record = ? WHERE userKey = ? AND id = ?",
                      {Blob{sent.record}, sent.receiver, sent.id});
}

Result<> Store::Rebuild() {
    return mDatabase.Rebuild();
}

} // namespace server
