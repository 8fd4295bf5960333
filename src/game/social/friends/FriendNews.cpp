/*
 * Polls the server for friend news and hands a successful answer to `FriendManager`. The time of
 * the last look lives in a singleton, so the two minutes between looks hold across calls.
 */
#include "game/social/friends/FriendNews.h"

#include "game/frame/LoginState.h"
#include "game/frame/Singleton.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/social/LastLook.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"

namespace game {
namespace {

constexpr int64_t kSecondsBetweenLooks = 120;

struct FriendLooks : Singleton<FriendLooks> {
    LastLook last;
};

} // namespace

void LookForFriendNews() {
    LastLook& last = FriendLooks::Instance()->last;
    const bool isOnline = LoginState::Current().hasSession && WebManager::IsConnectServer();
    const bool isOpen = CachingManager::Instance()->GetBestClearStageNormal() >= Settings().friendStart;
    if (!isOnline || !isOpen || last.IsWithin(kSecondsBetweenLooks)) return;
    const Sent sent = RequestFriendsInSilence([](const RSCallBackData<RSFriendAllPacketBody>& answer) {
        if (answer.success) FriendManager::Instance()->HearOfNews(*answer.body);
    });
    // Counted from the sending, not from the answer: a look that fails also waits out the
    // interval, while one that wasn't sent may be tried again at once.
    if (sent == Sent::Yes) last.Remember();
}

} // namespace game
