/*
 * Sends the player's guild requests and applies successful answers to the `GuildManager`
 * singleton, from which windows draw. An action usually passes its request, the caller's callback
 * and an `apply` function to a helper; `apply` writes the new state, and most then raise an event
 * so that windows redraw. Three paths carry most of the state: `SetMyGuild` takes in a loaded
 * guild, `ChangeMyGuild` edits the present one, and `LoseMyGuild` ends membership or application
 * alike. Prices also go through `Pay` into the save, which the server leaves to the game.
 */
#include "game/social/guild/GuildRequests.h"

#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/social/guild/AskAboutGuild.h"
#include "game/social/guild/GuildManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/QuestRows.h"

namespace game {
namespace {

GuildManager& Guilds() {
    return *GuildManager::Instance();
}

CachingManager& Save() {
    return *CachingManager::Instance();
}

void Refresh() {
    UIEvent::Invoke<EventGuildRefresh>();
}

/// The server names the price as a negative number, and leaves the save to the game.
void Pay(int64_t gold, int64_t diamond, LogSubType why) {
    // Both currencies take the same path, and an amount of 0 leaves neither an item change nor a
    // log entry. A price of 300 diamonds comes as gold 0 and diamond -300: gold is skipped, and
    // -300 is added to the diamonds and logged.
    for (const auto& [goods, amount] : {std::pair(GoodsType::Gold, gold), std::pair(GoodsType::Diamond, diamond)}) {
        if (amount == 0) continue;
        Save().AddItem(goods, amount);
        Save().AddCommonItemLogCache(why, static_cast<int>(goods), amount);
    }
    // One write covers both currencies, and it comes before the event.
    Save().WriteDirtyCaching();
    UIEvent::Invoke<EventGoodsChange>();
}

// The getter gives a const reference, so the change is made on a copy and the whole guild is set
// again. The state is always set to JOINED, so this is only for players who are members already;
// for an applicant it would turn waiting into membership.
void ChangeMyGuild(const std::function<void(GuildData&)>& change) {
    GuildData guild = Guilds().GetMyGuildData();
    change(guild);
    Guilds().SetMyGuildData(std::move(guild), GuildJoinState::JOINED);
}

/// Whatever the answer, the leader chooses anew.
template <class Rs> Response<Rs> ClearTicksFirst(Response<Rs> callback) {
    // Wraps the caller's callback so that the ticks are gone before it runs, and a window that
    // redraws there finds none. An empty callback is allowed; the ticks are cleared all the same.
    return [callback = std::move(callback)](const RSCallBackData<Rs>& answer) {
        Guilds().ClearMyGuildMarkingMember();
        if (callback) callback(answer);
    };
}

/// However it has come about, there are others to choose from.
void LoseMyGuild() {
    // Must be read before the clearing, after which the id is 0. `RequestMyGuild` also ends here
    // for a player who had no guild before; they get only the refresh, and no suggestions are
    // asked for.
    const bool hadOne = Guilds().MyGuildID() != 0;
    Guilds().ClearMyGuildData();
    Refresh();
    if (!hadOne) return;
    // The suggestions come later than the first refresh, so they need a second one. If the request
    // fails, nothing is drawn anew.
    RequestGuildRecommend([](const auto& answer) {
        if (!answer.success) return;
        Guilds().ShuffleRecommendGuildData();
        Refresh();
    });
}

// Takes over a loaded guild with its members, and finds the player's own state in that list rather
// than in the guild.
void SetMyGuild(const RSGuildGetInfoPacketBody& answer) {
    // Must be read before `SetMyGuildData` overwrites the state, or the step from waiting to
    // joined couldn't be noticed below.
    const bool waited = Guilds().IsJoinWait();
    // The members go in first because the next line looks the player up among them.
    Guilds().SetMyGuildMemberDatas(answer.members);
    const GuildMemberData* me = Guilds().GetMyGuildMemberData(LoginState::Current().userKey);
    // An answer without a guild, or a member list without the player, both count as having no
    // guild. `LoseMyGuild` then also clears the members stored just above.
    if (!answer.departmentData || !me) return LoseMyGuild();
    const GuildJoinState state{me->state};
    Guilds().SetMyGuildData(*answer.departmentData, state);
    // Counts only the step from JOINWAIT to JOINED, so loading the same guild again doesn't
    // advance the quest. It covers applicants approved later and those let in at once, since
    // `RequestGuildRequest` sets JOINWAIT before it asks.
    if (waited && state == GuildJoinState::JOINED) QuestManager::Instance()->UpdateQuest(QuestSubType::JoinDepratment);
    Refresh();
}

} // namespace

// Shows the reason, and for refusals which mean that the known guild is out of date, loads it
// again. The handler in `RequestMyGuild` doesn't call this function, so a repeated GUILD_NOT_FOUND
// ends there in `LoseMyGuild` instead of going round in circles.
void ShowGuildRefusal(ResponseError code) {
    UIUtils::ShowFailure(code);
    // The player has been expelled, the guild or an applicant is gone, or somebody else leads it now.
    if (code == ResponseError::GUILD_NOT_FOUND || code == ResponseError::GUILD_NOT_MEMBER ||
        code == ResponseError::GUILD_NOT_LEADER || code == ResponseError::GUILD_ALREADY_JOINED ||
        code == ResponseError::GUILD_TOO_LATE)
        RequestMyGuild({});
}

Sent RequestMyGuild(std::function<void()> callback) {
    using Rs = RSGuildGetInfoPacketBody;
    // Here GUILD_NOT_FOUND is news rather than a mere failure: the player has no guild any more.
    // Other failures leave the known guild as it was. The callback runs in every case and isn't
    // told which, so callers must read the outcome from `GuildManager`.
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<Rs>& answer) {
        if (answer.success) SetMyGuild(*answer.body);
        else if (answer.code == ResponseError::GUILD_NOT_FOUND) LoseMyGuild();
        if (callback) callback();
    };
    return WebManager::Instance()->Request<RQGuildGetInfoPacketBody, Rs>(RQGuildGetInfoPacketBody(), onAnswer);
}

Sent RequestGuildGetInfo(int64_t id, Response<RSGuildGetInfoPacketBody> callback) {
    // A guild that has gone since the suggestions came is taken off the list, and the windows
    // redrawn, before the callback hears of it.
    const auto dropIfGone = [id, callback = std::move(callback)](const auto& answer) {
        if (answer.code == ResponseError::GUILD_NOT_FOUND) {
            Guilds().RemoveRecommendGuildData(id);
            Refresh();
        }
        if (callback) callback(answer);
    };
    return AskAboutGuild<RSGuildGetInfoPacketBody>(RQGuildGetInfoPacketBody{id}, dropIfGone);
}

Sent RequestGuildRecommend(Response<RSGuildRecommendPacketBody> callback) {
    // This stores the suggestions but doesn't draw the ones to show. `LoseMyGuild` calls
    // `ShuffleRecommendGuildData` for that after the answer, and the guild window does so when it
    // is set up.
    return AskAboutGuild<RSGuildRecommendPacketBody>(
        RQGuildRecommendPacketBody(), std::move(callback),
        [](const auto& body) { Guilds().SetRecommendGuildDatas(body.departmentData); });
}

Sent RequestGuildFind(std::string_view name, Response<RSGuildFindPacketBody> callback) {
    return AskAboutGuild<RSGuildFindPacketBody>(RQGuildFindPacketBody{std::string(name)}, std::move(callback));
}

Sent RequestGuildCreate(RQGuildCreatePacketBody request, Response<RSGuildCreatePacketBody> callback) {
    // Only the id and the price are taken from the answer. The rest of the new guild is put
    // together from the request and the save, so windows can show it without asking again.
    const auto apply = [request](const RSGuildCreatePacketBody& body) {
        Pay(body.gold, body.diamond, LogSubType::GUILD_CREATE);
        const int64_t userKey = LoginState::Current().userKey;
        // Removes what an application or an earlier guild has left, so that the founder is alone
        // in the member list, in line with the count of 1.
        Guilds().ClearMyGuildData();
        Guilds().SetMyGuildData({.id = body.departmentId,
                                 .name = request.name,
                                 .memberCnt = 1,
                                 .badge = request.badge,
                                 .leader = userKey,
                                 .leaderName = Save().GetUserName(),
                                 .memo = request.memo,
                                 .joinLv = request.joinLv,
                                 .joinType = request.joinType,
                                 .language = request.language},
                                GuildJoinState::JOINED);
        Guilds().AddMyGuildMemberData({.userKey = userKey,
                                       .name = Save().GetUserName(),
                                       .charId = static_cast<int16_t>(Save().GetStandByAvatar()),
                                       .departmentId = body.departmentId,
                                       .finalStage = static_cast<int16_t>(Save().GetBestClearStageNormal()),
                                       .time = GuildManager::SessionTime(),
                                       .state = static_cast<int16_t>(GuildJoinState::JOINED)});
        Refresh();
        // Has to be reported here: the state is set straight to JOINED, so `SetMyGuild` never sees
        // this player waiting.
        QuestManager::Instance()->UpdateQuest(QuestSubType::JoinDepratment);
    };
    return DecideAboutGuild<RSGuildCreatePacketBody>(request, std::move(callback), apply);
}

Sent RequestGuildRequest(int64_t id, Response<RSGuildRequestPacketBody> callback) {
    const RQGuildRequestPacketBody request{id, static_cast<int16_t>(Save().GetBestClearStageNormal())};
    return DecideAboutGuild<RSGuildRequestPacketBody>(request, std::move(callback), [id](const auto&) {
        Guilds().RemoveRecommendGuildData(id);
        // Its answer shows whether the player must wait, or has been let in at once.
        Guilds().SetMyGuildData({.id = id}, GuildJoinState::JOINWAIT);
        // Until this answer comes, only the id is known and the player counts as an applicant.
        // That state must be set before asking, because `SetMyGuild` reads it to tell whether the
        // player has just joined.
        RequestMyGuild({});
    });
}

Sent RequestGuildCancel(int64_t id, Response<RSGuildCancelPacketBody> callback) {
    // An application is held like a guild, under its id, so taking it back ends in `LoseMyGuild`
    // just as leaving and disbanding do, and brings new suggestions.
    return DecideAboutGuild<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{id}, std::move(callback),
                                                     [](const auto&) { LoseMyGuild(); });
}

Sent RequestGuildWithdraw(Response<RSGuildWithdrawPacketBody> callback) {
    return DecideAboutGuild<RSGuildWithdrawPacketBody>(RQGuildWithdrawPacketBody(), std::move(callback),
                                                       [](const auto&) { LoseMyGuild(); });
}

Sent RequestGuildJoinChange(RQGuildJoinChangePacketBody request, Response<RSGuildJoinChangePacketBody> callback) {
    // Overwrites whatever id the caller has put in, so the request is always about the player's
    // present guild.
    request.id = Guilds().MyGuildID();
    const auto apply = [request](const auto&) {
        // Name and notice aren't touched, as they have requests of their own.
        ChangeMyGuild([&](GuildData& guild) {
            guild.joinType = request.joinType;
            guild.joinLv = request.joinLv;
            guild.memo = request.memo;
            guild.badge = request.badge;
            guild.language = request.language;
        });
        Refresh();
    };
    return DecideAboutGuild<RSGuildJoinChangePacketBody>(request, std::move(callback), apply);
}

Sent RequestGuildNameChange(std::string_view name, Response<RSGuildNameChangePacketBody> callback) {
    const RQGuildNameChangePacketBody request{Guilds().MyGuildID(), std::string(name)};
    const auto apply = [request](const RSGuildNameChangePacketBody& body) {
        // The price is paid only on success, and with the amounts from the answer, not with a
        // price known to the game.
        Pay(body.gold, body.diamond, LogSubType::GUILD_NAME_CHARGE);
        ChangeMyGuild([&](GuildData& guild) { guild.name = request.name; });
        Refresh();
    };
    return DecideAboutGuild<RSGuildNameChangePacketBody>(request, std::move(callback), apply);
}

Sent RequestGuildNoticeChange(std::string_view notice, Response<RSGuildNoticeChangePacketBody> callback) {
    const RQGuildNoticeChangePacketBody request{Guilds().MyGuildID(), std::string(notice)};
    // Takes the notice from the answer, not from the request, so the game keeps the text that the
    // server sends back.
    const auto apply = [](const RSGuildNoticeChangePacketBody& body) {
        ChangeMyGuild([&](GuildData& guild) { guild.notice = body.notice; });
    };
    return DecideAboutGuild<RSGuildNoticeChangePacketBody>(request, std::move(callback), apply);
}

Sent RequestGuildApprove(int64_t userKey, Response<RSGuildApprovePacketBody> callback) {
    const RQGuildApprovePacketBody request{Guilds().MyGuildID(), userKey};
    return DecideAboutGuild<RSGuildApprovePacketBody>(request, std::move(callback), [userKey](const auto&) {
        // The applicant is in the member list already, and the new state moves them from the
        // waiting to the joined ones. The count is kept apart from the list and must be raised as
        // well: 12 members become 13.
        Guilds().ChangeMyGuildMemberState(userKey, GuildJoinState::JOINED);
        ChangeMyGuild([](GuildData& guild) { guild.memberCnt++; });
        Refresh();
    });
}

Sent RequestGuildRefuse(int64_t userKey, Response<RSGuildRefusePacketBody> callback) {
    const RQGuildRefusePacketBody request{Guilds().MyGuildID(), userKey};
    return DecideAboutGuild<RSGuildRefusePacketBody>(request, std::move(callback), [userKey](const auto&) {
        // An applicant was never part of `memberCnt`, which grows only on approval, so the count
        // stays as it is and refreshing the badges is enough.
        Guilds().RemoveMyGuildMemberData(userKey);
        UIEvent::Invoke<EventGuildBadgeRefresh>();
    });
}

Sent RequestGuildFired(std::vector<int64_t> userKeys, Response<RSGuildFiredPacketBody> callback) {
    // Copies the keys before they are moved into the request below; the other way round this list
    // would be empty.
    const auto apply = [userKeys](const auto&) {
        for (const int64_t userKey : userKeys) Guilds().RemoveMyGuildMemberData(userKey);
        // Takes off one for each key, whether or not it was found in the list: 20 members and 3
        // keys give 17. So the keys must be different from each other and belong to joined
        // members, not applicants.
        ChangeMyGuild([&](GuildData& guild) { guild.memberCnt -= static_cast<int16_t>(userKeys.size()); });
        Refresh();
    };
    return DecideAboutGuild<RSGuildFiredPacketBody>(RQGuildFiredPacketBody{Guilds().MyGuildID(), std::move(userKeys)},
                                                    ClearTicksFirst(std::move(callback)), apply);
}

Sent RequestGuildDelegation(int64_t userKey, Response<RSGuildDelegationPacketBody> callback) {
    const auto apply = [userKey](const auto&) {
        // The pointer leads into the manager's own list, and is read before `ChangeMyGuild` writes
        // anything back. For a key that isn't in the list, the leader stays unchanged and only the
        // refresh follows.
        if (const GuildMemberData* leader = Guilds().GetMyGuildMemberData(userKey)) {
            ChangeMyGuild([&](GuildData& guild) {
                guild.leader = leader->userKey;
                guild.leaderName = leader->name;
            });
        }
        Refresh();
    };
    return DecideAboutGuild<RSGuildDelegationPacketBody>(RQGuildDelegationPacketBody{userKey},
                                                         ClearTicksFirst(std::move(callback)), apply);
}

Sent RequestGuildDefuse(Response<RSGuildDefusePacketBody> callback) {
    return DecideAboutGuild<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{Guilds().MyGuildID()}, std::move(callback),
                                                     [](const auto&) { LoseMyGuild(); });
}

Sent RequestGuildInvite(int64_t userKey, Response<RSGuildInvitePacketBody> callback) {
    // Nothing known to the game changes with an invitation, so there is no `apply`.
    return DecideAboutGuild<RSGuildInvitePacketBody>(RQGuildInvitePacketBody{Guilds().MyGuildID(), userKey},
                                                     std::move(callback));
}

Sent RequestGuildInviteInfo(int64_t mailId, Response<RSGuildInviteInfoPacketBody> callback) {
    const auto removeMail = [mailId, callback = std::move(callback)](const auto& answer) {
        // A refusal uses up the invitation just as success does. With NO_ANSWER the mail stays, so
        // the player can try again. It is removed before the callback, which can therefore draw
        // the mails without it.
        if (answer.code != ResponseError::NO_ANSWER) Save().RemoveMail(mailId);
        if (callback) callback(answer);
    };
    return DecideAboutGuild<RSGuildInviteInfoPacketBody>(RQGuildInviteInfoPacketBody{mailId}, removeMail);
}

Sent RequestGuildChatAll(Response<RSGuildChatAllPacketBody> callback, RequestOptions options) {
    return AskAboutGuild<RSGuildChatAllPacketBody>(
        RQGuildChatAllPacketBody{Guilds().MyGuildID()}, std::move(callback),
        [](const RSGuildChatAllPacketBody& body) { Guilds().SetGuildChatData(body.msg, body.heartMsg); }, options);
}

Sent RequestGuildChatSend(std::string_view msg, GuildChatType type, Response<RSGuildChatSendPacketBody> callback) {
    const RQGuildChatSendPacketBody request{Guilds().MyGuildID(), std::string(msg), static_cast<int16_t>(type)};
    // The new line isn't added by hand: the chat is replaced from the answer, the same way as in
    // `RequestGuildChatAll`.
    return AskAboutGuild<RSGuildChatSendPacketBody>(
        request, std::move(callback),
        [](const RSGuildChatSendPacketBody& body) { Guilds().SetGuildChatData(body.msg, body.heartMsg); });
}

Sent RequestGuildHeartHelp(int64_t userKey, int64_t time, Response<RSGuildHeartHelpPacketBody> callback) {
    const RQGuildHeartHelpPacketBody request{Guilds().MyGuildID(), userKey, time};
    // Member and time together name one plea for a heart, so the same pair goes to the server and
    // finds the chat line to change.
    return DecideAboutGuild<RSGuildHeartHelpPacketBody>(
        request, std::move(callback), [=](const auto&) { Guilds().ChangeGuildChatHeartHelp(userKey, time); });
}

} // namespace game
