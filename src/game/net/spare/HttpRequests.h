#pragma once

#include "game/frame/MonoSingleton.h"
#include "game/net/RequestQueue.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

/// The other way to the server: by HTTP, one request after the other, for a game whose socket is barred. Nothing uses
/// it, and our own server doesn't answer it.
class HttpRequests : public MonoSingleton<HttpRequests> {
    COMPONENT(HttpRequests, Component);

public:
    /// "host" or "host:port", as the server information names it.
    void SetHost(std::string host) { mHostURL = std::move(host); }

    Sent Add(WebRequestEvent request) { return Join(mWebReqQueue.end(), std::move(request)); }
    Sent WebRequestQueFirstInsert(WebRequestEvent request) { return Join(mWebReqQueue.begin(), std::move(request)); }

    /// Each takes an endpoint's `kApi`.
    bool IsReqInProcess(std::string_view api) const { return mInProcess && mInProcess->api == api; }
    bool IsReqQueueHave(std::string_view api) const;
    bool IsReqProcessAndQueueHave(std::string_view api) const { return IsReqInProcess(api) || IsReqQueueHave(api); }

    /// Every caller gets `NO_ANSWER`.
    void Terminate();
    /// Asks whether to send once more what hasn't reached the server. A locked screen takes taps until then.
    void OpenResendPopup(DialogButtonOptionType option, DialogCallback callback);

    void Update() override;

private:
    /// A queue of one, which fills the envelope and reads the answer.
    struct Entry {
        std::string_view api;
        std::string_view answerName;
        RequestQueue request;
    };
    using Entries = std::deque<Entry>;

    Sent Join(Entries::const_iterator place, WebRequestEvent request);
    Routine Send();

    std::string mHostURL;
    Entries mWebReqQueue;
    std::optional<Entry> mInProcess;
    RoutineHandle mWebRequestRoutine;
};

} // namespace game
