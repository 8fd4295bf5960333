#include "game/social/friends/FriendNews.h"

#include "engine/core/Clock.h"
#include "game/frame/LoginState.h"
#include "game/frame/Singleton.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"

namespace game {
namespace {

constexpr float kSecondsBetweenLooks = 120;

struct LastLook : Singleton<LastLook> {
    std::optional<Deadline> next;
};

} // namespace

void LookForFriendNews() {
    std::optional<Deadline>& next = LastLook::Instance()->next;
    const bool isOnline = LoginState::Current().hasSession && WebManager::IsConnectServer();
    const bool isOpen = CachingManager::Instance()->GetBestClearStageNormal() >= Settings().friendStart;
    if (!isOnline || !isOpen || (next && !Clock::Get().Reached(*next))) return;
    const Sent sent = RequestFriendsInSilence([](const RSCallBackData<RSFriendAllPacketBody>& answer) {
        if (answer.success) FriendManager::Instance()->HearOfNews(*answer.body);
    });
    if (sent == Sent::Yes) next = Clock::Get().After(kSecondsBetweenLooks, Time::Real);
}

} // namespace game
