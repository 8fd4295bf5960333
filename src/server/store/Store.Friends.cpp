/*
 * Stores players' cards, friendships with their hearts, and invitations. A friendship is two rows,
 * one for each side, so sending a heart changes the sender's row and the receiver's. The
 * receiver's newest heart is in friends and the one before it in earlierHearts. Taking a heart
 * only marks it: ReturnTakenHearts removes the marks, while ForgetTakenHearts makes the taking
 * final. Removed friendships leave their last sending times in formerFriends, where AddFriend
 * finds them.
 */
#include "server/store/Store.h"
#include "engine/core/Describe.h"
#include "engine/core/MessagePack.h"

namespace server {
namespace {

// Reads by position, so both queries for friends must list their columns in the order of the
// struct's fields. Without a row in earlierHearts the last column is NULL, which SQLite gives as 0
// when read as an integer.
Friendship FriendshipIn(const Database::Row& row) {
    return {row.Number(0), row.Number(1), row.Number(2), row.Number(3), row.Number(4), row.Number(5)};
}

// The queries use SELECT *, so this follows the order of the table's columns, which is also that
// of the values in AddInvitation.
Invitation InvitationIn(const Database::Row& row) {
    return {row.Number(0), row.Number(1), row.Number(2), row.Number(3), row.Number(4) != 0};
}

} // namespace

DESCRIBE(PlayerCard) {
    FIELD(userKey);
    FIELD(name);
    FIELD(avatar);
    FIELD(lastStage);
    FIELD(lastSeen);
    FIELD(country);
    FIELD(gold);
    FIELD(diamonds);
}

// The time of the last visit is stored beside the record as well, so that LatestCards can sort
// without decoding every card.
void Store::WriteCard(const PlayerCard& card) {
    mDatabase.Run("REPLACE INTO cards VALUES (?, ?, ?)", {card.userKey, card.lastSeen, Blob{ToMessagePack(card)}});
}

std::optional<PlayerCard> Store::ReadCard(int64_t userKey) {
    const std::optional<std::string> record = mDatabase.Bytes("SELECT record FROM cards WHERE userKey = ?", {userKey});
    if (!record) return std::nullopt;
    Result<PlayerCard> card = FromMessagePack<PlayerCard>(*record);
    return card ? std::optional(std::move(*card)) : std::nullopt;
}

std::vector<PlayerCard> Store::LatestCards(int count) {
    std::vector<PlayerCard> cards;
    mDatabase.Run("SELECT record FROM cards ORDER BY lastSeen DESC LIMIT ?", {int64_t{count}},
                  [&](const Database::Row& row) {
                      // Unreadable cards are left out after LIMIT has counted them, so the list
                      // can be shorter than `count`.
                      if (Result<PlayerCard> card = FromMessagePack<PlayerCard>(row.Bytes(0)))
                          cards.push_back(std::move(*card));
                  });
    return cards;
}

void Store::RemoveFromPlayers(int64_t userKey) {
    // The friends' rows about this player are found through the player's own rows, so they must go
    // before those. In the other order the subquery would be empty and the player would stay in
    // the friends' lists. The same holds for formerFriends below.
    mDatabase.Run("DELETE FROM friends WHERE userKey IN (SELECT friendKey FROM friends WHERE userKey = ?1) "
                  "AND friendKey = ?1",
                  {userKey});
    mDatabase.Run("DELETE FROM friends WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM formerFriends WHERE userKey IN (SELECT friendKey FROM formerFriends WHERE userKey = ?1) "
                  "AND friendKey = ?1",
                  {userKey});
    mDatabase.Run("DELETE FROM formerFriends WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM invitations WHERE fromKey = ?1 OR toKey = ?1", {userKey});
    mDatabase.Run("DELETE FROM guildLines WHERE userKey = ?", {userKey});
    mDatabase.Run("DELETE FROM cards WHERE userKey = ?", {userKey});
}

// A heart that was taken reads as 0, though its time is still stored until ForgetTakenHearts.
// Friends of the same second are ordered by key, which keeps the list stable.
std::vector<Friendship> Store::FriendsOf(int64_t userKey) {
    std::vector<Friendship> friends;
    mDatabase.Run("SELECT friendKey, since, sent, IIF(friends.isTaken, 0, friends.received), facebook, "
                  "IIF(earlierHearts.isTaken, 0, earlierHearts.received) "
                  "FROM friends LEFT JOIN earlierHearts USING (userKey, friendKey) WHERE userKey = ? "
                  "ORDER BY since, friendKey",
                  {userKey}, [&](const Database::Row& row) { friends.push_back(FriendshipIn(row)); });
    return friends;
}

std::optional<Friendship> Store::FriendOf(int64_t userKey, int64_t friendKey) {
    std::optional<Friendship> found;
    mDatabase.Run("SELECT friendKey, since, sent, IIF(friends.isTaken, 0, friends.received), facebook, "
                  "IIF(earlierHearts.isTaken, 0, earlierHearts.received) "
                  "FROM friends LEFT JOIN earlierHearts USING (userKey, friendKey) WHERE userKey = ? AND friendKey = ?",
                  {userKey, friendKey}, [&](const Database::Row& row) { found = FriendshipIn(row); });
    return found;
}

// The sending time is the later of the given one and that in formerFriends. If a heart was sent at
// 5000 and the friend is removed and added again with 0, `sent` is 5000 again, so parting doesn't
// clear the time of the last heart. A friendship that exists already is left as it is, and
// `earlier` isn't stored from here.
void Store::AddFriend(int64_t userKey, const Friendship& friendship) {
    mDatabase.Run(
        "INSERT OR IGNORE INTO friends VALUES (?1, ?2, ?3, "
        "MAX(?4, IFNULL((SELECT sent FROM formerFriends WHERE userKey = ?1 AND friendKey = ?2), 0)), ?5, FALSE, ?6)",
        {userKey, friendship.friendKey, friendship.since, friendship.sent, friendship.received, friendship.facebook});
}

void Store::RemoveFriend(int64_t userKey, int64_t friendKey) {
    // Both sides' sending times must be copied before the delete below removes the rows that hold
    // them.
    mDatabase.Run("INSERT OR REPLACE INTO formerFriends SELECT userKey, friendKey, sent FROM friends "
                  "WHERE (userKey = ?1 AND friendKey = ?2) OR (userKey = ?2 AND friendKey = ?1)",
                  {userKey, friendKey});
    mDatabase.Run("DELETE FROM friends WHERE (userKey = ?1 AND friendKey = ?2) OR (userKey = ?2 AND friendKey = ?1)",
                  {userKey, friendKey});
}

void Store::SendHeart(int64_t from, int64_t to, int64_t now) {
    mDatabase.Run("UPDATE friends SET sent = ? WHERE userKey = ? AND friendKey = ?", {now, from, to});
    // The receiver's present heart moves to earlierHearts before the update below overwrites it.
    // It takes its mark along, so that ReturnTakenHearts can still give it back. With hearts at
    // 100, 200 and 300, friends holds 300, earlierHearts holds 200, and 100 is gone. A 0 isn't a
    // heart and isn't moved.
    mDatabase.Run("REPLACE INTO earlierHearts SELECT userKey, friendKey, received, isTaken FROM friends "
                  "WHERE userKey = ? AND friendKey = ? AND received != 0",
                  {to, from});
    mDatabase.Run("UPDATE friends SET received = ?, isTaken = FALSE WHERE userKey = ? AND friendKey = ?",
                  {now, to, from});
}

void Store::MoveSentHearts(int64_t from, int64_t seconds) {
    // 0 means never and must not turn into a time.
    mDatabase.Run("UPDATE friends SET sent = sent + ? WHERE userKey = ? AND sent != 0", {seconds, from});
}

// The time of arrival tells which of the two hearts is meant. If a newer one has come since the
// player saw the list, it doesn't match and stays untaken.
void Store::TakeHeart(int64_t userKey, int64_t friendKey, int64_t received) {
    mDatabase.Run("UPDATE friends SET isTaken = TRUE WHERE userKey = ? AND friendKey = ? AND received = ?",
                  {userKey, friendKey, received});
    mDatabase.Run("UPDATE earlierHearts SET isTaken = TRUE WHERE userKey = ? AND friendKey = ? AND received = ?",
                  {userKey, friendKey, received});
}

// Works only on marks that ForgetTakenHearts hasn't cleared yet.
void Store::ReturnTakenHearts(int64_t userKey) {
    mDatabase.Run("UPDATE friends SET isTaken = FALSE WHERE userKey = ? AND isTaken", {userKey});
    mDatabase.Run("UPDATE earlierHearts SET isTaken = FALSE WHERE userKey = ? AND isTaken", {userKey});
}

// The row in friends is the friendship itself, so only its heart is emptied. A row in
// earlierHearts holds nothing but a heart and can go.
void Store::ForgetTakenHearts(int64_t userKey) {
    mDatabase.Run("UPDATE friends SET received = 0, isTaken = FALSE WHERE userKey = ? AND isTaken", {userKey});
    mDatabase.Run("DELETE FROM earlierHearts WHERE userKey = ? AND isTaken", {userKey});
}

void Store::AddInvitation(const Invitation& invitation) {
    mDatabase.Run("REPLACE INTO invitations VALUES (?, ?, ?, ?, ?)",
                  {invitation.from, invitation.to, invitation.time, invitation.expire, int64_t{invitation.isSocial}});
}

// An invitation ends in the very second of `expire`: with 1000 it is found at 999, but no longer
// at 1000. The lists below count alike.
std::optional<Invitation> Store::FindInvitation(int64_t from, int64_t to, int64_t now) {
    std::optional<Invitation> found;
    mDatabase.Run("SELECT * FROM invitations WHERE fromKey = ? AND toKey = ? AND expire > ?", {from, to, now},
                  [&](const Database::Row& row) { found = InvitationIn(row); });
    return found;
}

std::vector<Invitation> Store::InvitationsFrom(int64_t userKey, int64_t now, int count) {
    std::vector<Invitation> invitations;
    // Those that expire soonest come first, so the limit cuts off the ones that last longest.
    mDatabase.Run("SELECT * FROM invitations WHERE fromKey = ? AND expire > ? ORDER BY expire, toKey LIMIT ?",
                  {userKey, now, int64_t{count}},
                  [&](const Database::Row& row) { invitations.push_back(InvitationIn(row)); });
    return invitations;
}

std::vector<Invitation> Store::InvitationsTo(int64_t userKey, int64_t now, int count) {
    std::vector<Invitation> invitations;
    // Here the order is the reverse of InvitationsFrom: the limit keeps those that last longest.
    mDatabase.Run("SELECT * FROM invitations WHERE toKey = ? AND expire > ? ORDER BY expire DESC, fromKey LIMIT ?",
                  {userKey, now, int64_t{count}},
                  [&](const Database::Row& row) { invitations.push_back(InvitationIn(row)); });
    return invitations;
}

void Store::RemoveInvitation(int64_t from, int64_t to) {
    mDatabase.Run("DELETE FROM invitations WHERE fromKey = ? AND toKey = ?", {from, to});
}

} // namespace server
