#pragma once

#include "engine/render/Texture.h"
#include "game/frame/Singleton.h"
#include "game/protocol/PlayerRecords.h"

#include <unordered_map>
#include <unordered_set>

namespace game {

struct RSFriendAllPacketBody;

/// A friend in the social network, who may or may not play.
struct FacebookFriendData {
    int64_t userId = 0;
    std::string nickName;
    std::string url; ///< Of the picture.
    std::shared_ptr<Texture> texture;
};

/// The rules of friendship, and what is new in it. The lists themselves are the save's; the answers to the requests of
/// FriendRequests.h change them.
///
/// Friends are named by their keys: any answer may sort or shorten the lists.
class FriendManager : public Singleton<FriendManager> {
public:
    FriendManager();

    /// Forgets all but the save's lists.
    void Initialize();
    /// Whether the lists have come since the start, the last login or the last midnight.
    bool IsRecvFirstInfo() const { return mIsRecvFirstInfo; }

    // ---- The lists. What they answer is valid until the next change.
    static std::vector<FriendData>& ListFriend();
    static std::vector<FriendData>& ListInvite();
    const std::vector<FriendData>& ListRecommend() const { return mListRecommend; }
    const FriendData* GetFriendListItem(int64_t friendKey) const;
    bool IsMyFriend(int64_t friendKey) const { return GetFriendListItem(friendKey) != nullptr; }
    bool IsInvited(int64_t friendKey) const;
    bool IsRequestedFriend(int64_t friendKey) const { return mRequestedFriends.contains(friendKey); }

    // ---- Room. Friends of the game and of the social network have a limit each.
    int FriendCnt() const { return static_cast<int>(ListFriend().size()); }
    int FriendCntGame() const;
    int FriendCntSns() const;
    static int FriendCntMax();
    static int FriendCntMaxSns();
    bool IsAddableFriend() const { return FriendCntGame() < FriendCntMax(); }
    bool IsAddableSNSFriend() const { return FriendCntSns() < FriendCntMaxSns(); }

    // ---- Hearts: one for each friend on each of the player's days
    bool IsSendedToFriend(int64_t friendKey) const;
    bool IsCanClaimFromFriend(int64_t friendKey) const;
    bool IsCanSendAll() const;
    /// Whether the day has single hearts left. Sending to all is never too many.
    static bool GetEnoughSendHeartCount();
    /// The Unix time of the next local midnight.
    static int64_t GetHeartUpdateTime();
    void SetHeartSend(int64_t friendKey);
    void SetSendedAllHeart();
    void SetClaimedHeart(int64_t friendKey);

    // ---- Changes
    void SetAddFriend(const FriendData& added);
    void SetDeleteFriend(const std::vector<int64_t>& friendKeys);
    /// Raises `EventFriendBadge`.
    void SetRemoveInviteFriend(int64_t friendKey);
    void SetRequestedFriend(int64_t friendKey) { mRequestedFriends.insert(friendKey); }
    /// Also from the save's suggestions.
    void RemoveRecommend(int64_t friendKey);

    // ---- What is new since the player last looked
    bool IsNewFriend(int64_t friendKey) const { return mNewFriends.contains(friendKey); }
    bool IsNewHeartFriend(int64_t friendKey) const { return mNewHeartFriends.contains(friendKey); }
    bool IsNewInvite(int64_t friendKey) const { return mNewInvites.contains(friendKey); }
    bool IsExistNewFriend() const { return !mNewFriends.empty(); }
    bool IsExistNewInvite() const { return !mNewInvites.empty(); }
    /// For the lobby's badge.
    bool IsExistNew() const;
    void RemoveNewFriendAll();
    void RemoveNewInviteAll() { mNewInvites.clear(); }

    /// After each answer with the lists. `previousFetch` is the time of the answer before it; 0 for none.
    void FriendAllDataWrapping(int64_t previousFetch);
    /// Marks what has come since then, and leaves the lists as they are. Raises `EventFriendBadge`.
    void HearOfNews(const RSFriendAllPacketBody& lists);
    void SortFriends();
    /// Draws up to 20 of the save's suggestions.
    void RandomRecommends();

    // ---- The social network's friends, as last fetched
    /// Answers false if nobody is signed in there, or the network doesn't answer.
    void GetFacebookFriends(std::function<void(bool)> callBack);
    /// Those who are neither friends nor inviters yet.
    std::vector<FacebookFriendData> GetFacebookFriend() const;
    /// Null if that id is unknown.
    const FacebookFriendData* GetFacebookFriendUserData(int64_t userId) const;
    void SetFacebookFriendTexture(int64_t userId, std::shared_ptr<Texture> texture);
    bool IsMyFacebookFriend(int64_t userId) const;
    bool IsRequestedFacebookFriend(int64_t userId) const { return mRequestedFacebookFriends.contains(userId); }
    void SetRequestedFacebookFriend(int64_t userId) { mRequestedFacebookFriends.insert(userId); }

private:
    using Keys = std::unordered_set<int64_t>;

    void OnDayChange() { mIsRecvFirstInfo = false; }
    void MarkWhatIsNew(int64_t previousFetch);
    bool ReadFacebookFriends(std::string_view json);

    std::vector<FriendData> mListRecommend;
    std::vector<FacebookFriendData> mListFacebookFriend;
    Keys mRequestedFriends;
    Keys mRequestedFacebookFriends;
    Keys mNewFriends;
    Keys mNewHeartFriends;
    Keys mNewInvites;
    bool mIsRecvFirstInfo = false;

    // The lists that the next answer is compared with.
    std::unordered_map<int64_t, int64_t> mKnownHearts; ///< From each friend's key to their `received`.
    Keys mKnownInvites;
};

} // namespace game
