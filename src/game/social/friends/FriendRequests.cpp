/*
 * Sends the friend requests and carries their answers into the save and `FriendManager`. Most go
 * through `Ask`, which needs a session; `AskIf` adds a condition that is tested only when the
 * request's turn comes, and `ApplyFirst` wraps the callback so that the save has changed before
 * the caller hears of it. The silent fetch bypasses all three, and claiming a heart does its own
 * applying because it carries totals along. Request bodies hold player keys as decimal strings.
 */
#include "game/social/friends/FriendRequests.h"

#include "game/account/SendLoginScene.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/social/friends/FriendManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

/// Players tap quickly from friend to friend. A second request about the same one finds it done when its turn comes, so
/// none needs to be dropped.
constexpr RequestOptions kForOneOfMany{.repeats = RequestOptions::Repeats::Allow};

CachingManager& Save() {
    return *CachingManager::Instance();
}

FriendManager& Friends() {
    return *FriendManager::Instance();
}

/// `apply` changes the save as an answer with success says. It is written at once, so that what the player has seen and
/// done here is no news after a restart.
template <class Rs> Response<Rs> ApplyFirst(std::function<void(const Rs&)> apply, Response<Rs> callback) {
    // Both functions are moved into the returned one, since the answer comes after this call has
    // ended. A failed answer skips `apply` and goes straight to the callback.
    return [callback = std::move(callback), apply = std::move(apply)](const RSCallBackData<Rs>& answer) {
        if (answer.success) {
            // The body is read only after success has been checked, and the change is made inside
            // the update that takes the answer's `syncId`.
            Save().UpdateGameCache(answer.syncId, [&] { apply(*answer.body); });
            Save().WriteGameCaching(SyncId::Keep);
        }
        if (callback) callback(answer);
    };
}

/// Without a session the player is told so. If one comes soon, it is sent then: though it was `Dropped`, its callback
/// runs.
template <class Rs, class Rq>
Sent Ask(std::function<std::optional<Rq>()> makeBody, Response<Rs> callback, RequestOptions options = {}) {
    // The retry captures copies of everything, as the arguments are gone by the time a session
    // comes. It starts from the top, so the session is checked again.
    if (!CheckSession([=] { Ask<Rs, Rq>(makeBody, callback, options); })) return Sent::Dropped;
    return WebManager::Instance()->Request<Rq, Rs>(std::move(makeBody), std::move(callback), options);
}

template <class Rs, class Rq>
Sent Ask(const Rq& request, Response<Rs> callback, std::function<void(const Rs&)> apply = {}) {
    // Without an `apply`, as for a search, the callback is passed on unwrapped and the save isn't
    // touched.
    if (apply) callback = ApplyFirst(std::move(apply), std::move(callback));
    return Ask<Rs, Rq>([request] { return std::optional(request); }, std::move(callback));
}

/// Sends nothing if it is no longer wanted when its turn comes.
template <class Rs, class Rq>
Sent AskIf(std::function<bool()> isWanted, const Rq& request, Response<Rs> callback,
           std::function<void(const Rs&)> apply) {
    // The body is fixed now, but the condition is asked later. Of two quick taps on the same
    // friend, the first makes the condition false when it succeeds, and the second then yields no
    // body.
    const auto makeBody = [isWanted = std::move(isWanted), request] {
        return isWanted() ? std::optional(request) : std::nullopt;
    };
    return Ask<Rs, Rq>(makeBody, ApplyFirst(std::move(apply), std::move(callback)), kForOneOfMany);
}

} // namespace

Sent RequestFriendAll(Response<RSFriendAllPacketBody> callback) {
    const auto apply = [](const RSFriendAllPacketBody& body) {
        // Read before the new lists are stored, so that `FriendAllDataWrapping` gets the time of
        // the fetch before this one.
        const int64_t previousFetch = Save().GetUserFriendTime();
        FriendCache lists;
        lists.friends = body.friends;
        lists.requests = body.requests;
        lists.receives = body.receives;
        Save().SetFriendCache(std::move(lists), body.hsRefresh, body.hsCnt, body.snsFriendRwd);
        Friends().FriendAllDataWrapping(previousFetch);
    };
    return Ask<RSFriendAllPacketBody>(RQFriendAllPacketBody(), std::move(callback), apply);
}

Sent RequestFriendsInSilence(Response<RSFriendAllPacketBody> callback) {
    // Goes to `WebManager` directly: `Ask` would tell a player without a session about it, and no
    // `apply` is given, so the lists in the save stay as they are.
    return WebManager::Instance()->Request<RQFriendAllPacketBody, RSFriendAllPacketBody>(
        RQFriendAllPacketBody{}, std::move(callback), RequestOptions::Silent());
}

Sent RequestFriendRecommend(Response<RSFriendRecommendPacketBody> callback) {
    const auto apply = [](const RSFriendRecommendPacketBody& body) {
        // Stored before `RandomRecommends` runs, which is handed no list, so that the choice is
        // made with the new suggestions in place.
        Save().SetFriendRecommendCache(body.friends);
        Friends().RandomRecommends();
    };
    return Ask<RSFriendRecommendPacketBody>(RQFriendRecommendPacketBody(), std::move(callback), apply);
}

Sent RequestFriendFind(std::string_view nickName, Response<RSFriendFindPacketBody> callback) {
    return Ask<RSFriendFindPacketBody>(RQFriendFindPacketBody{std::string(nickName)}, std::move(callback));
}

Sent RequestFriendRequest(int64_t friendKey, int64_t facebookId, Response<RSFriendRequestPacketBody> callback) {
    const RQFriendRequestPacketBody request{std::to_string(friendKey), std::to_string(facebookId)};
    const auto isWanted = [friendKey, facebookId] {
        // The social id decides which mark counts. With the arguments 42 and 0 it is that of
        // player 42; with 0 and 7 it is that of the social network's friend 7.
        return facebookId > 0 ? !Friends().IsRequestedFacebookFriend(facebookId)
                              : !Friends().IsRequestedFriend(friendKey);
    };
    // The empty `apply` still has the answer's `syncId` taken over and the save written. Marking
    // the player as requested is left to the caller, as in `AskToBeFriends`.
    return AskIf<RSFriendRequestPacketBody>(isWanted, request, std::move(callback), [](const auto&) {});
}

Sent RequestFriendApprove(int64_t friendKey, bool isApprove, Response<RSBFriendApprovePacketBody> callback) {
    const RQBFriendApprovePacketBody request{std::to_string(friendKey), static_cast<int16_t>(isApprove)};
    const auto apply = [friendKey, isApprove](const auto&) {
        const std::vector<FriendData>& invites = FriendManager::ListInvite();
        const auto invite = std::ranges::find(invites, friendKey, &FriendData::friendKey);
        // The invitation is added as a friend before it is removed: `invite` points into the list
        // that the removal changes. Refusing skips the adding and only removes.
        if (isApprove && invite != invites.end()) Friends().SetAddFriend(*invite);
        Friends().SetRemoveInviteFriend(friendKey);
        // Comes last, once both lists have changed.
        Save().SetFriendCount();
    };
    return AskIf<RSBFriendApprovePacketBody>([friendKey] { return Friends().IsInvited(friendKey); }, request,
                                             std::move(callback), apply);
}

Sent RequestFriendDelete(const std::vector<int64_t>& deleteFriends, Response<RSBFriendDeletePacketBody> callback) {
    RQBFriendDeletePacketBody request;
    for (const int64_t key : deleteFriends) request.friends.push_back(std::to_string(key));
    // The keys are captured by value, because the caller's vector may be gone when the answer
    // comes.
    return Ask<RSBFriendDeletePacketBody>(request, std::move(callback), [deleteFriends](const auto&) {
        Friends().SetDeleteFriend(deleteFriends);
        Save().SetFriendCount();
    });
}

Sent RequestFriendHeartSend(int64_t friendKey, Response<RSBFriendHeartSendPacketBody> callback) {
    RQBFriendHeartSendPacketBody request;
    request.friendKey = std::to_string(friendKey);
    const auto isWanted = [friendKey] {
        // Key 0 stands for all friends and has a test of its own. For a single friend there must
        // be a send left today and none made to them yet.
        if (friendKey == 0) return Friends().IsCanSendAll();
        return FriendManager::GetEnoughSendHeartCount() && !Friends().IsSendedToFriend(friendKey);
    };
    return AskIf<RSBFriendHeartSendPacketBody>(isWanted, request, std::move(callback), [friendKey](const auto&) {
        // Counted once per answer, whether it went to one friend or to all: with key 0 and 20
        // friends the count rises by 1, not by 20.
        Save().AddHeartSendCount();
        if (friendKey == 0) Friends().SetSendedAllHeart();
        else Friends().SetHeartSend(friendKey);
    });
}

Sent RequestFriendHeartReceive(int64_t friendKey, Response<RSFriendHeartReceivePacketBody> callback) {
    // Shared, because the totals are filled in when the body is made and read again when the
    // answer comes, in two separate functions that may also be copied on the way.
    const auto carried = std::make_shared<CarriedTotals>();
    const auto makeBody = [friendKey, carried]() -> std::optional<RQFriendHeartReceivePacketBody> {
        // Tested when the request's turn comes, so claims tapped in quick succession stop as soon
        // as an earlier one has filled the hearts or taken this one.
        const bool hasRoom = Save().GetTotalHeartCount() < Settings().heartMax;
        if (!hasRoom || !Friends().IsCanClaimFromFriend(friendKey)) return std::nullopt;
        carried->heart = Save().GetCopyHeartData();
        // The request states the total after the claim, not the gain. With a limit of 100, 40 is
        // sent as 41, and 100 would stay 100.
        carried->heart->heart = std::min(carried->heart->heart + 1, Settings().heartMax);
        RQFriendHeartReceivePacketBody request;
        request.friendKey = std::to_string(friendKey);
        request.heart = carried->heart;
        return request;
    };
    const auto onAnswer = [friendKey, carried, callback = std::move(callback)](const auto& answer) {
        if (answer.success) {
            // Done here instead of in `ApplyFirst`, which has no way to pass the carried totals to
            // the update.
            const auto apply = [friendKey] {
                Save().AddItem(GoodsType::Heart, 1);
                Friends().SetClaimedHeart(friendKey);
            };
            Save().UpdateGameCache(answer.syncId, apply, *carried);
            // Raised after the update and before the callback, so that listeners find the new
            // heart and the claimed mark in place.
            UIEvent::Invoke<EventGoodsChange>();
            UIEvent::Invoke<EventFriendBadge>();
        }
        if (callback) callback(answer);
    };
    return Ask<RSFriendHeartReceivePacketBody, RQFriendHeartReceivePacketBody>(makeBody, onAnswer, kForOneOfMany);
}

Sent RequestFriendInfo(int64_t friendKey, Response<RSFriendInfo> callback) {
    return Ask<RSFriendInfo>(RQFriendInfo{std::to_string(friendKey)}, std::move(callback));
}

} // namespace game
