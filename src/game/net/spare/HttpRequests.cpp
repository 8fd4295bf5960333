/*
 * Posts requests to the server over HTTP, one at a time. `Join` queues an entry, `Update` moves
 * the front one into `mInProcess` and starts `Send`, which waits for the response and gives it to
 * the entry's own `RequestQueue`, or fails its callers. While `mInProcess` is set nothing else
 * starts; `Send` clears it before any callback runs.
 */
#include "game/net/spare/HttpRequests.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "game/net/SendWebRequestSync.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {
namespace {

/// Over these the server may take longer.
constexpr std::array<std::string_view, 2> kSlowApis{"api/stage/freecontinue", "api/adgold/done"};

float GetTimeOut(std::string_view api) {
    const GameTableManager& tables = *GameTableManager::Instance();
    const bool isSlow = std::ranges::find(kSlowApis, api) != kSlowApis.end();
    return static_cast<float>(isSlow ? tables.ReWebRequestTimeOut() : tables.WebRequestTimeOut());
}

} // namespace

DESCRIBE(HttpRequests) {}

Sent HttpRequests::Join(Entries::const_iterator place, WebRequestEvent request) {
    Entry entry{request.url, request.answerName};
    // The URL and the answer's name are read above, before the request is moved away. A refused
    // request doesn't enter the queue.
    const Sent sent = entry.request.Add(std::move(request));
    if (sent == Sent::Yes) mWebReqQueue.insert(place, std::move(entry));
    return sent;
}

bool HttpRequests::IsReqQueueHave(std::string_view api) const {
    return std::ranges::find(mWebReqQueue, api, &Entry::api) != mWebReqQueue.end();
}

void HttpRequests::Update() {
    if (mInProcess || mWebReqQueue.empty()) return;
    mInProcess = std::move(mWebReqQueue.front());
    mWebReqQueue.pop_front();
    mWebRequestRoutine = StartRoutine(Send());
}

Routine HttpRequests::Send() {
    const bool wantsPopup = mInProcess->request.WantsNetworkPopup();
    // Stands as the result when there is no event or no connection, so an unsent request fails
    // like one that got no answer.
    HttpResponse response{.error = HttpError::Network};
    if (std::optional<SocketIOEvent> event = mInProcess->request.Next(); event && WebManager::IsConnectInternet()) {
        HttpRequest post{.url =
                             fmt::format("{}/v1/{}?cversion={}", mHostURL, mInProcess->api, Device::Get().AppVersion()),
                         .method = HttpMethod::Post,
                         .body = std::move(event->data),
                         .timeout = GetTimeOut(mInProcess->api)};
        co_await SendWebRequestSync(std::move(post), [&response](const HttpResponse& answer) { response = answer; });
    }

    // The callers may well ask for more, or end it all.
    Entry done = *std::exchange(mInProcess, std::nullopt);
    if (done.request.IsEmpty()) co_return; // There was nothing to send.
    if (response.IsError() && wantsPopup) UINetworkErrorPopup::OpenModal();
    // A response that arrives but that the entry can't take fails the callers too, without the
    // popup.
    if (response.IsError() || !done.request.Answer({std::string(done.answerName), response.body}))
        done.request.FailAll();
}

void HttpRequests::Terminate() {
    // The queue is emptied before any callback runs, so requests added from one land in the new
    // queue and aren't failed by this loop.
    Entries ended = std::exchange(mWebReqQueue, {});
    if (mInProcess) {
        mWebRequestRoutine.Stop();
        // The running entry goes to the front, so callers fail in the order in which they would
        // have been served.
        ended.push_front(*std::exchange(mInProcess, std::nullopt));
    }
    for (Entry& entry : ended) entry.request.FailAll();
}

void HttpRequests::OpenResendPopup(DialogButtonOptionType option, DialogCallback callback) {
    const bool wasLocked = UIUtils::GetClickLock();
    UIUtils::SetClickLock(false);
    UIIndicator::SetIndicator(false);
    const auto onClick = [wasLocked, callback = std::move(callback)](DialogButtonClickType click) {
        // The lock is put back first, so `callback` can still change it.
        UIUtils::SetClickLock(wasLocked);
        if (callback) callback(click);
    };
    UIWindowDialogCommon::SystemMessageOpen(option, TextId::ConnectionLost, onClick);
}

} // namespace game
