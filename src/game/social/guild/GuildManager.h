#pragma once

#include "game/frame/Singleton.h"
#include "game/protocol/RaidBodies.h"
#include "game/tables/RowRef.h"

namespace game {

struct RaidBossTable;

/// What the server has told about the player's guild, other guilds, and the raids. Requests write into it
/// (GuildRequests.h, RaidRequests.h), windows draw from it. It asks the server for nothing by itself.
class GuildManager : public Singleton<GuildManager> {
public:
    GuildManager();

    /// The clock of guilds and raids: the server's, but 0 while the player is logged out.
    static int64_t SessionTime();
    /// The player's user key, also while the connection is broken.
    static int64_t MyKey();

    // ---- The player's guild, or the one that they have applied to
    /// 0 without one.
    int64_t MyGuildID() const { return mMyGuildData.id; }
    const GuildData& GetMyGuildData() const { return mMyGuildData; }
    void SetMyGuildData(GuildData guild, GuildJoinState state);
    /// There is none any more, nor its members, chat and bosses.
    void ClearMyGuildData();
    /// Whether the player has come far enough for guilds.
    static bool IsGuildContentOpen();
    /// No guild can ask for less of newcomers.
    static int GetGuildJoinMinLv();
    bool IsGuildJoined() const { return MyGuildID() > 0 && mGuildJoinState == GuildJoinState::JOINED; }
    bool IsJoinWait() const { return MyGuildID() > 0 && mGuildJoinState == GuildJoinState::JOINWAIT; }
    bool IsMyGuild(int64_t guildId) const { return IsGuildJoined() && guildId == MyGuildID(); }
    bool IsMyGuildLeader() const;
    bool IsMyGuildLeader(int64_t userKey) const { return userKey != 0 && userKey == mMyGuildData.leader; }

    // ---- Its members and applicants, those with most points first
    void SetMyGuildMemberDatas(std::vector<GuildMemberData> members);
    /// Does nothing for one who is listed already.
    void AddMyGuildMemberData(GuildMemberData member);
    void RemoveMyGuildMemberData(int64_t userKey);
    void ChangeMyGuildMemberState(int64_t userKey, GuildJoinState state);
    /// Null for a stranger.
    const GuildMemberData* GetMyGuildMemberData(int64_t userKey) const;
    std::vector<GuildMemberData> GetMyGuildMemberDatas() const { return MembersIn(GuildJoinState::JOINED); }
    std::vector<GuildMemberData> GetMyGuildJoinWaitMemberDatas() const { return MembersIn(GuildJoinState::JOINWAIT); }
    /// Whether the player has applicants to decide about.
    bool IsExistMyGuildJoinWaitMember() const;
    /// Ticks are for handing the guild over and for expelling.
    void SetMyGuildMemberMarking(int64_t userKey, bool isMark);
    void ClearMyGuildMarkingMember();
    std::vector<int64_t> GetMyGuildMarkingMember() const;

    // ---- Guilds to join
    void SetRecommendGuildDatas(std::vector<GuildData> guilds);
    void RemoveRecommendGuildData(int64_t guildId);
    /// Draws those that are shown, at most 20. The smallest come first.
    void ShuffleRecommendGuildData();
    const std::vector<GuildData>& GetRecommendGuildDatas() const { return mRecommendGuildDatas; }

    // ---- The chat, its oldest line first
    /// Does nothing if both lists are absent.
    void SetGuildChatData(std::optional<std::vector<GuildChatData>> messages,
                          std::optional<std::vector<GuildChatData>> hearts);
    /// For a line that no answer has brought yet.
    void AddGuildChatData(GuildChatData line);
    /// A new line by the player.
    static GuildChatData CreateGuildChatData(GuildChatType type, std::string msg, std::string sendName);
    /// Somebody has helped with the heart that this member asked for at this time.
    void ChangeGuildChatHeartHelp(int64_t userKey, int64_t time);
    const std::vector<GuildChatData>& GetGuildChatDatas() const { return mGuildChatDatas; }
    /// Whether a line has come since the player last looked.
    bool IsNewGuildChat() const;
    /// The player is looking at the chat.
    void SaveLastChatTime();
    static bool IsTranslateChat();
    static void SetTranslateChat(bool isTranslate);
    /// Until then the player can't ask for another heart. The chat tells it, also after a restart.
    int64_t HeartHelpCoolTime() const { return mHeartHelpCoolTime; }

    // ---- The raid, whose bosses are sorted by `expire`, the latest first
    void SetRaidInfo(int bossId, int64_t end, std::vector<RaidBossData> bosses);
    /// None between seasons.
    RowRef<RaidBossTable> GetRaidSeasonBossData() const;
    int64_t GetRaidSeasonRemainSeconds() const;
    /// Null without any.
    const RaidBossData* GetCurrentRaidData() const { return mRaidBossList.empty() ? nullptr : &mRaidBossList.front(); }
    const std::vector<RaidBossData>& GetRaidList() const { return mRaidBossList; }
    const RaidBossData* GetRaidData(int64_t bossKey) const;
    void SetRewardedRaidBoss(int64_t bossKey);
    static bool HasRewardToClaim(const RaidBossData& boss);
    /// The fight isn't over, neither by hits nor by the clock.
    static bool CanBeFought(const RaidBossData& boss);
    /// Whether there is a boss to fight.
    bool IsExistRaidBoss() const;
    bool IsExistGuildRaidReward() const;

    // ---- The raid's rankings, best first
    void SetRaidRankList(const RSRaidRankListPacketBody& answer);
    /// None for a player without a guild.
    const std::optional<GuildRankData>& GetMyGuildRankData() const { return mMyGuildRankData; }
    const UserRankData& GetMyUserRankData() const { return mMyRankData; }
    const std::vector<GuildRankData>& GetGuildRankDatas() const { return mGuildRankList; }
    const std::vector<UserRankData>& GetIdividualRankDatas() const { return mUserRankList; }

private:
    void Forget();
    std::vector<GuildMemberData> MembersIn(GuildJoinState state) const;

    GuildData mMyGuildData;
    GuildJoinState mGuildJoinState = GuildJoinState::NONE;
    std::vector<GuildMemberData> mMyGuildMemberDatas;
    std::vector<GuildData> mRecommendGuildDatasAll;
    std::vector<GuildData> mRecommendGuildDatas;

    std::vector<GuildChatData> mGuildChatDatas;
    int64_t mHeartHelpCoolTime = 0;

    int mSeasonBossId = 0;
    int64_t mRaidSeasonEnd = 0;
    std::vector<RaidBossData> mRaidBossList;

    std::vector<GuildRankData> mGuildRankList;
    std::vector<UserRankData> mUserRankList;
    std::optional<GuildRankData> mMyGuildRankData;
    UserRankData mMyRankData;
};

} // namespace game
