/*
 * Applies the rules of friendship to the lists in the save: limits, daily hearts, requests and
 * suggestions, and the marks for what is new. A full answer from the server goes through
 * `FriendAllDataWrapping`, which rebuilds the request sets, marks news, sorts, and draws
 * suggestions. `HearOfNews` adds marks without touching the lists. The marks are sets of friend
 * keys, so they survive sorting, and `SortFriends` reads them to put new friends first.
 */
#include "game/social/friends/FriendManager.h"

#include "game/account/GameAccountManager.h"
#include "game/frame/Collections.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/FriendBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"

namespace game {
namespace {

constexpr size_t kMostRecommends = 20;

// Works on const and mutable lists alike. The pointer leads into the list, so use it before
// anything sorts, adds or erases; null means an unknown key.
template <class List> auto* Find(List& list, int64_t friendKey) {
    const auto found = std::ranges::find(list, friendKey, &FriendData::friendKey);
    return found == list.end() ? nullptr : &*found;
}

} // namespace

FriendManager::FriendManager() {
    // A new day only lowers `mIsRecvFirstInfo`, so that the next answer is compared by time again.
    // Logging out forgets everything outside the save.
    UIEvent::AddEvent<EventFriendHeartsRenewed, &FriendManager::OnDayChange>(*this);
    UIEvent::AddEvent<EventLoggedOut, &FriendManager::Initialize>(*this);
}

void FriendManager::Initialize() {
    mListRecommend.clear();
    mListFacebookFriend.clear();
    for (Keys* keys : {&mRequestedFriends, &mRequestedFacebookFriends, &mNewFriends, &mNewHeartFriends, &mNewInvites,
                       &mKnownInvites})
        keys->clear();
    mKnownHearts.clear();
    mIsRecvFirstInfo = false;
}

std::vector<FriendData>& FriendManager::ListFriend() {
    return CachingManager::Instance()->GameCache().friendCache.friends;
}

std::vector<FriendData>& FriendManager::ListInvite() {
    return CachingManager::Instance()->GameCache().friendCache.receives;
}

const FriendData* FriendManager::GetFriendListItem(int64_t friendKey) const {
    return Find(ListFriend(), friendKey);
}

bool FriendManager::IsInvited(int64_t friendKey) const {
    return Find(ListInvite(), friendKey) != nullptr;
}

int FriendManager::FriendCntGame() const {
    // A `facebook` of 0 means a friend made in the game; those with an id above 0 count in
    // `FriendCntSns`.
    return static_cast<int>(std::ranges::count(ListFriend(), 0, &FriendData::facebook));
}

int FriendManager::FriendCntSns() const {
    return static_cast<int>(
        std::ranges::count_if(ListFriend(), [](int64_t id) { return id > 0; }, &FriendData::facebook));
}

int FriendManager::FriendCntMax() {
    // A setting of 0 or less counts as not given, and 10 is used.
    return Settings().friendMax > 0 ? Settings().friendMax : 10;
}

int FriendManager::FriendCntMaxSns() {
    return Settings().friendMaxSns > 0 ? Settings().friendMaxSns : 5;
}

bool FriendManager::IsSendedToFriend(int64_t friendKey) const {
    const FriendData* found = GetFriendListItem(friendKey);
    return found && IsDoneForToday(found->sent);
}

bool FriendManager::IsCanClaimFromFriend(int64_t friendKey) const {
    const FriendData* found = GetFriendListItem(friendKey);
    // `received` is the time of the friend's heart. A heart from today can be claimed, and
    // claiming sets the time to 0.
    return found && IsDoneForToday(found->received);
}

bool FriendManager::IsCanSendAll() const {
    // False for an empty list, since `all_of` holds when there is nobody to check.
    return !std::ranges::all_of(ListFriend(), IsDoneForToday, &FriendData::sent);
}

bool FriendManager::GetEnoughSendHeartCount() {
    return CachingManager::Instance()->GetHeartSendCount() < Settings().friendSendMax;
}

int64_t FriendManager::GetHeartUpdateTime() {
    const TimeManager& clock = *TimeManager::Instance();
    return clock.GetNextDayTimeUnixTimestamp(clock.GetLocalTime());
}

void FriendManager::SetHeartSend(int64_t friendKey) {
    // The pointer is used up before the sort, which may move another friend into its place.
    if (FriendData* found = Find(ListFriend(), friendKey)) found->sent = TimeManager::Now();
    SortFriends();
}

void FriendManager::SetSendedAllHeart() {
    // All are stamped before the single sort, so the order among equals is kept.
    for (FriendData& each : ListFriend()) each.sent = TimeManager::Now();
    SortFriends();
}

void FriendManager::SetClaimedHeart(int64_t friendKey) {
    // Clearing the time prevents a second claim. The list isn't sorted here, so the friend keeps
    // their place for now.
    if (FriendData* found = Find(ListFriend(), friendKey)) found->received = 0;
    mNewHeartFriends.erase(friendKey);
}

void FriendManager::SetAddFriend(const FriendData& added) {
    // A key already in the list is not added twice. The new friend stands last until the next
    // sort.
    if (!IsMyFriend(added.friendKey)) ListFriend().push_back(added);
}

void FriendManager::SetDeleteFriend(const std::vector<int64_t>& friendKeys) {
    std::erase_if(ListFriend(),
                  [&](const FriendData& each) { return std::ranges::count(friendKeys, each.friendKey) > 0; });
}

void FriendManager::SetRemoveInviteFriend(int64_t friendKey) {
    std::erase_if(ListInvite(), [friendKey](const FriendData& each) { return each.friendKey == friendKey; });
    // The mark goes with the invitation, and before the event, so that listeners find both gone.
    mNewInvites.erase(friendKey);
    UIEvent::Invoke<EventFriendBadge>();
}

void FriendManager::RemoveRecommend(int64_t friendKey) {
    const auto isThatOne = [friendKey](const FriendData& each) { return each.friendKey == friendKey; };
    std::erase_if(mListRecommend, isThatOne);
    // Left in the save, the suggestion could be drawn again by `RandomRecommends`.
    std::erase_if(CachingManager::Instance()->GameCache().friendRecommendCache.recommends, isThatOne);
}

bool FriendManager::IsExistNew() const {
    return GameAccountManager::IsLogging() &&
           (!mNewFriends.empty() || !mNewHeartFriends.empty() || !mNewInvites.empty());
}

void FriendManager::RemoveNewFriendAll() {
    mNewFriends.clear();
    mNewHeartFriends.clear();
    // Being new is the first sort key, so the order changes once the marks are cleared.
    SortFriends();
}

// The steps depend on each other. The request sets come first because the suggestions are filtered
// by them, the invitations are cut before news is marked so that none beyond the limit gets a
// mark, and sorting needs the finished marks.
void FriendManager::FriendAllDataWrapping(int64_t previousFetch) {
    mRequestedFriends.clear();
    mRequestedFacebookFriends.clear();
    for (const FriendData& each : CachingManager::Instance()->GameCache().friendCache.requests) {
        mRequestedFriends.insert(each.friendKey);
        if (each.facebook > 0) mRequestedFacebookFriends.insert(each.facebook);
    }

    // The newest come first; the others move up as those are answered.
    const auto mostInvites = static_cast<size_t>(std::max(Settings().friendInviteReceiveMax, 0));
    // With a limit of 30, the last 5 of 35 invitations are dropped. A negative limit counts as 0
    // and empties the list.
    if (ListInvite().size() > mostInvites) ListInvite().resize(mostInvites);

    MarkWhatIsNew(previousFetch);
    // Must follow `MarkWhatIsNew`, which reads the flag to tell a first answer from a later one.
    mIsRecvFirstInfo = true;
    SortFriends();
    RandomRecommends();
    UIEvent::Invoke<EventFriendBadge>();
}

void FriendManager::HearOfNews(const RSFriendAllPacketBody& lists) {
    // This time isn't moved on here, so hearing the same news twice just inserts the same keys
    // again.
    const int64_t previousFetch = CachingManager::Instance()->GetUserFriendTime();
    for (const FriendData& each : lists.friends) {
        // Whom the player has accepted since then is in the save's list.
        if (each.time > previousFetch && !IsMyFriend(each.friendKey)) mNewFriends.insert(each.friendKey);
        if (each.received > previousFetch && IsDoneForToday(each.received)) mNewHeartFriends.insert(each.friendKey);
    }
    for (const FriendData& each : lists.receives) {
        if (each.time > previousFetch) mNewInvites.insert(each.friendKey);
    }
    UIEvent::Invoke<EventFriendBadge>();
}

/// The first answer is compared with the time of the last one before it, each later one with the lists as they were.
void FriendManager::MarkWhatIsNew(int64_t previousFetch) {
    // Taking the old lists out leaves the members empty, so they are refilled with this answer's
    // friends and invitations alone.
    const auto known = std::exchange(mKnownHearts, {});
    const Keys knownInvites = std::exchange(mKnownInvites, {});
    for (const FriendData& each : ListFriend()) {
        mKnownHearts[each.friendKey] = each.received;
        const auto before = known.find(each.friendKey);
        // On a first answer with a previous fetch at 1000, a friend from 1200 is new and one from
        // 900 is not. Later, a friend is new if their key was missing from the last answer.
        const bool isNew = mIsRecvFirstInfo ? before == known.end() : each.time > previousFetch;
        const int64_t knownHeart = before == known.end() ? 0 : before->second;
        // If the known heart is from 500, another 500 marks nothing, while 800 does if that is
        // today. This keeps a heart already seen from being marked at every answer. The first
        // comparison has no check for today, but the clean-up below drops such marks.
        const bool hasNewHeart = mIsRecvFirstInfo ? each.received != knownHeart && IsDoneForToday(each.received)
                                                  : each.received > previousFetch;
        if (isNew) mNewFriends.insert(each.friendKey);
        if (hasNewHeart) mNewHeartFriends.insert(each.friendKey);
    }
    for (const FriendData& each : ListInvite()) {
        mKnownInvites.insert(each.friendKey);
        const bool isNew = mIsRecvFirstInfo ? !knownInvites.contains(each.friendKey) : each.time > previousFetch;
        if (isNew) mNewInvites.insert(each.friendKey);
    }
    // Marks pile up over several answers and from `HearOfNews`, so those whose friend, heart or
    // invitation no longer exists are removed.
    std::erase_if(mNewFriends, [this](int64_t key) { return !IsMyFriend(key); });
    std::erase_if(mNewHeartFriends, [this](int64_t key) { return !IsCanClaimFromFriend(key); });
    std::erase_if(mNewInvites, [this](int64_t key) { return !IsInvited(key); });
}

void FriendManager::SortFriends() {
    // New ones first, then those with a heart to take, then those who still get one today.
    std::ranges::stable_sort(ListFriend(), {}, [this](const FriendData& each) {
        // False sorts before true, hence the negations. A new friend without a heart gives (false,
        // true, false) and precedes an old one with a heart, (true, false, false). Equal friends
        // keep their order.
        return std::tuple(!IsNewFriend(each.friendKey), !IsDoneForToday(each.received), IsDoneForToday(each.sent));
    });
}

void FriendManager::RandomRecommends() {
    // Draws from a copy, so the save keeps all its suggestions for the next draw.
    mListRecommend = CachingManager::Instance()->GameCache().friendRecommendCache.recommends;
    std::erase_if(mListRecommend, [this](const FriendData& each) {
        // Filtered before the cut, so that friends and people already asked take up none of the 20
        // places.
        return IsRequestedFriend(each.friendKey) || IsMyFriend(each.friendKey);
    });
    // Shuffled before the cut: of 50 suggestions any 20 may remain, not just the first 20.
    ShuffleRandom(mListRecommend);
    if (mListRecommend.size() > kMostRecommends) mListRecommend.resize(kMostRecommends);
}

} // namespace game
