#include "game/net/SendWebRequestSync.h"

#include "engine/net/Network.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {
namespace {

/// The indicator stops by itself so many seconds after the request should have ended.
constexpr float kIndicatorSlack = 0.5f;

} // namespace

Routine SendWebRequestSync(HttpRequest request, std::function<void(const HttpResponse&)> callback) {
    if (request.timeout < 1) request.timeout = static_cast<float>(GameTableManager::Instance()->WebRequestTimeOut());
    UIIndicator::Instance()->StartIndicator(false, request.timeout + kIndicatorSlack, TextId::PleaseWait);

    WebRequest running = Network::Get().Fetch(std::move(request));
    co_await Until([&running] { return running.IsDone(); });

    UIIndicator::Instance()->StopIndicator();
    callback(running.Response());
}

} // namespace game
