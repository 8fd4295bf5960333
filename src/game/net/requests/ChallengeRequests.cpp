/*
 * Asks for the challenge's lobby and for the player's own rank, and puts a successful answer into
 * the save before the caller's callback runs, so that the callback can read it from there.
 */
#include "game/net/requests/ChallengeRequests.h"

#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"

namespace game {

Sent RequestChallengeLobby(Response<RSChallengeInfoBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSChallengeInfoBody>& answer) {
        // Success is set only for an answer whose body was read, so `body` may be dereferenced.
        if (answer.success) {
            CachingManager& save = *CachingManager::Instance();
            const RSChallengeInfoBody& info = *answer.body;
            save.UpdateGameCache(answer.syncId, [&] { save.SetChallengeInfo(info.season, info.rank, info.top100); });
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQChallengeInfoBody, RSChallengeInfoBody>(RQChallengeInfoBody(), onAnswer);
}

Sent RequestChallengeMyRank(Response<RSChallengeMyRankPacketBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSChallengeMyRankPacketBody>& answer) {
        // A failed answer leaves the ranks in the save as they were, and still reaches the
        // callback.
        if (answer.success) CachingManager::Instance()->SetChallengeMyRankInfo(answer.body->myRank);
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQChallengeMyRankPacketBody, RSChallengeMyRankPacketBody>(
        RQChallengeMyRankPacketBody(), onAnswer);
}

} // namespace game
