/*
 * Runs one HTTP request as a routine that leaves the game running meanwhile, and hands over the
 * response, failed or not.
 */
#include "game/net/SendWebRequestSync.h"

#include "engine/net/Network.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {

Routine SendWebRequestSync(HttpRequest request, std::function<void(const HttpResponse&)> callback) {
    if (request.timeout < 1) request.timeout = static_cast<float>(GameTableManager::Instance()->WebRequestTimeOut());
    const Deadline moment = UIIndicator::StartMoment();

    WebRequest running = Network::Get().Fetch(std::move(request));
    co_await Until([&running] { return running.IsDone(); });

    // Before the callback, so that this moment is over by the time it runs.
    UIIndicator::EndMoment(moment);
    callback(running.Response());
}

} // namespace game
