#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Random.h"
#include "game/frame/MonoSingleton.h"
#include "game/net/RequestQueue.h"
#include "game/net/SocketIOComponent.h"

namespace game {

/// `Request` lasts from the first try until the server's greeting.
NAMED_ENUM(SocketIOState, Close = 0, Request = 2, Connected = 3);

/// The link to the game server: it finds the host, keeps one connection, and sends requests one after the other.
/// Endpoints are free functions on top of `Request`: docs/add-a-request.md. Its events are in ConnectionEvents.h.
class WebManager : public MonoSingleton<WebManager> {
    COMPONENT(WebManager, Component);

public:
    using ResultCallback = std::function<void(bool)>;
    using ServerInfoCallback = std::function<void(ResponseError)>;
    /// Whether a host that is known already will do.
    enum class Caching { No, Yes };

    /// Seconds that a caller waits for a connection.
    static constexpr float kConnectTimeOut = 4;

    /// Begins to connect, and tries again until there is a server.
    void Initialize();

    // ---- Requests (WebManager.Requests.cpp)
    /// Queues the request, and connects if need be. Its envelope is filled when its turn comes, which is after the
    /// callback of the one before has run.
    template <PacketBody Rq, PacketBody Rs> Sent Request(Rq body, Response<Rs> callback, RequestOptions options = {}) {
        return Request<Rq, Rs>([body = std::move(body)] { return std::optional(body); }, std::move(callback), options);
    }
    /// For a body that tells of the save: it too is made only when its turn comes. Without one nothing is sent, and
    /// the outcome `IsSkipped`.
    template <PacketBody Rq, PacketBody Rs>
    Sent Request(std::function<std::optional<Rq>()> makeBody, Response<Rs> callback, RequestOptions options = {}) {
        return mRequests.Add(MakeWebRequestEvent<Rq, Rs>(std::move(makeBody), std::move(callback), options));
    }
    /// For a logout. All who wait get `NO_ANSWER`; if a request is on its way, the socket is closed too.
    void CancelRequests();
    bool HasRequests() const { return !mRequests.IsEmpty(); }
    /// Each tick does so; for a moment after which none may come.
    void SendNextRequest();

    // ---- The connection (WebManager.cpp)
    /// Whether the device has a network at all.
    static bool IsConnectInternet();
    static bool IsConnectServer();
    SocketIOState CurrentSocketState() const { return mState; }
    bool IsConnected() const { return mState == SocketIOState::Connected; }
    bool IsClosedSocket() const { return mState == SocketIOState::Close; }
    /// Whether one is likely to be back in a moment: the first try since the last one ended hasn't failed.
    bool IsComingBack() const { return IsConnectInternet() && (!IsClosedSocket() || mTries < 2); }
    /// The server's name for the present connection.
    std::string GetSocketConnectURL() const;

    /// Begins to connect if the socket is closed. `callback` runs in every case, without waiting for the server.
    void ConnectToSocket(Callback callback = {});
    /// Tells whether there is a connection, after waiting at most `timeOut` seconds for one.
    void RequestConnect(ResultCallback callback, float timeOut = kConnectTimeOut);
    void RequestWaitForConnect(float waitTime, ResultCallback callback = {}, float timeOut = kConnectTimeOut);
    /// A new connection follows after a second, or later if none has lasted for some time.
    void CloseToSocket();
    /// Only if that is the present connection.
    bool CloseToSocketID(std::string_view socketId);

    // ---- What the server tells by HTTP (WebManager.ServerInfo.cpp)
    /// Answers `NONE`, `DONT_CONNECT`, `VERSION_WRONG` or `ALREADY_REQUEST_HOST_INFO`. It shows its own dialogs for
    /// maintenance and for a version that isn't served.
    void RequestServerInfo(ServerInfoCallback callback, Caching caching);
    /// The same from any address, even while another is being fetched.
    void RequestServerInfoURL(std::string address, ServerInfoCallback callback, float timeOut);
    bool IsValidDomain() const { return !mHostURL.empty(); }
    /// Sets the `TimeManager`'s server time, unless that is known.
    void RequestServerTime(ResultCallback callback);

    void Update() override;
    void OnApplicationResume() override;

private:
    void CloseAfterSleep();
    void TryToConnect();
    void PlanNextTry(int tries);
    void OpenSocket();
    Routine WaitForConnect(ResultCallback callback, float timeOut);
    void OnEvent(const SocketIOEvent& event);
    void OnConnect(std::string_view data);
    void OnKick(std::string_view data);

    void OnAnswer(const SocketIOEvent& event);
    void ConnectForRequests();

    void OnServerInfo(std::string_view bytes, const ServerInfoCallback& callback);
    Routine FetchServerTime(ResultCallback callback);
    Routine RenewServerTime();

    SocketIOComponent mSocket;
    SocketIOState mState = SocketIOState::Close;
    std::optional<Deadline> mGreetingDeadline;
    std::optional<Deadline> mReconnectDeadline;
    int mTries = 0;    ///< Since a connection has last held.
    Deadline mLasting; ///< From then on the present one has.
    Random mWaits{Chance::Get().Seed()};
    double mLastTick = Clock::Get().Uptime();
    bool mHasSlept = false;  ///< Since the present connection began.
    std::string mHostURL;    ///< "host" or "host:port", as the server information names it.
    std::string mGameServer; ///< "host:port", once a greeting has named it. It holds for the rest of the run.
    std::string mWebSocketID;
    bool mIsRequestHostInfo = false;
    RoutineHandle mTimeRenewal;

    RequestQueue mRequests;
    bool mIsConnectingForRequests = false;
};

} // namespace game
