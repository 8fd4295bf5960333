#include "game/net/WebManager.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "game/frame/GameConfiguration.h"
#include "game/net/ConnectionEvents.h"
#include "game/net/ErrorPopups.h"
#include "game/protocol/Packets.h"
#include "game/scenes/GameSceneManager.h"

namespace game {
namespace {

// In real time, since the popups that stop the game need the server too.
constexpr float kReconnectSeconds = 1;
constexpr float kLongestReconnectSeconds = 20;
/// For the server's greeting, which may have to wait behind downloads on a slow line.
constexpr float kGreetingSeconds = 10;
/// A connection that has held for so long doesn't fail by itself.
constexpr float kLastingSeconds = 10;
/// After so long without a word the server drops a player.
constexpr double kSilentSeconds = 120;

bool IsDue(const std::optional<Deadline>& deadline) {
    return deadline && Clock::Get().Reached(*deadline);
}

} // namespace

DESCRIBE(WebManager) {}

void WebManager::Initialize() {
    TryToConnect();
}

/// Without a server nothing comes of it, so the next try is planned first. One without a network troubles no server,
/// and doesn't count.
void WebManager::TryToConnect() {
    const bool hasNetwork = IsConnectInternet();
    if (hasNetwork) ++mTries;
    PlanNextTry(hasNetwork ? mTries : 0);
    ConnectToSocket();
}

/// After a second, and after ever more when `tries` have failed. Thousands who have lost the same server don't all come
/// back to it at once.
void WebManager::PlanNextTry(int tries) {
    const float longest =
        std::clamp(std::exp2f(static_cast<float>(tries - 1)), kReconnectSeconds, kLongestReconnectSeconds);
    const float seconds = mWaits.Range(std::max(longest / 2, kReconnectSeconds), longest);
    mReconnectDeadline = Clock::Get().After(seconds, Time::Real);
}

void WebManager::Update() {
    while (const std::optional<SocketIOEvent> event = mSocket.NextEvent()) OnEvent(*event);

    if (!mSocket.IsActive()) CloseToSocket();
    CloseAfterSleep();
    if (IsDue(mGreetingDeadline) || mRequests.IsOverdue()) {
        LogWarning("The server has not answered in time.");
        CloseToSocket();
    }
    if (IsDue(mReconnectDeadline)) TryToConnect();
    SendNextRequest();
}

/// The bundled server sleeps along with us, and notices nothing. But only a login tells what has come since, and that
/// the player was away. The answers that are due are taken first, and a tap may follow soon.
void WebManager::CloseAfterSleep() {
    const double now = Clock::Get().Uptime();
    if (now - std::exchange(mLastTick, now) > kSilentSeconds) mHasSlept = true;
    if (!mHasSlept || !IsConnected() || HasRequests()) return;
    CloseToSocket();
    ConnectToSocket();
}

void WebManager::OnApplicationResume() {
    mTries = 0;
    if (IsClosedSocket()) PlanNextTry(mTries);
    mTimeRenewal.Stop();
    mTimeRenewal = StartRoutine(RenewServerTime());
}

bool WebManager::IsConnectInternet() {
    return Network::Get().IsReachable(GameConfiguration::Current().GetServerInfoURL());
}

bool WebManager::IsConnectServer() {
    return IsInstance() && Instance()->IsConnected() && IsConnectInternet();
}

std::string WebManager::GetSocketConnectURL() const {
    const Address address = Address::Of(mGameServer.empty() ? mHostURL : mGameServer);
    // A proxy that speaks https before the server speaks wss too.
    const bool isSecure = Address::Of(GameConfiguration::Current().GetServerInfoURL()).scheme == "https";
    const std::string_view usualPort = isSecure ? "443" : "80";
    return fmt::format("{}://{}:{}{}", isSecure ? "wss" : "ws", address.host,
                       address.port.empty() ? usualPort : address.port, kSocketPath);
}

void WebManager::ConnectToSocket(Callback callback) {
    if (!IsClosedSocket() || !IsConnectInternet()) {
        if (callback) callback();
        return;
    }
    const auto onServerInfo = [this, callback = std::move(callback)](ResponseError code) {
        if (code == ResponseError::NONE && IsClosedSocket()) OpenSocket();
        if (callback) callback();
    };
    RequestServerInfo(onServerInfo, Caching::Yes);
}

void WebManager::OpenSocket() {
    mState = SocketIOState::Request;
    mReconnectDeadline.reset();
    mGreetingDeadline = Clock::Get().After(kGreetingSeconds, Time::Real);
    mSocket.Connect(GetSocketConnectURL());
}

void WebManager::RequestConnect(ResultCallback callback, float timeOut) {
    ConnectToSocket([this, callback = std::move(callback), timeOut] {
        if (callback) StartRoutine(WaitForConnect(callback, timeOut));
    });
}

Routine WebManager::WaitForConnect(ResultCallback callback, float timeOut) {
    const Deadline deadline = Clock::Get().After(timeOut, Time::Real);
    while (mState == SocketIOState::Request && !Clock::Get().Reached(deadline)) co_await NextFrame();
    callback(IsConnected());
}

void WebManager::RequestWaitForConnect(float waitTime, ResultCallback callback, float timeOut) {
    if (!GameSceneManager::IsPlaying()) return;
    RealTimeDelayAction(waitTime,
                        [this, callback = std::move(callback), timeOut] { RequestConnect(callback, timeOut); });
}

void WebManager::CloseToSocket() {
    if (IsClosedSocket()) return;
    const bool wasConnected = IsConnected();
    mSocket.Close();
    mState = SocketIOState::Close;
    mGreetingDeadline.reset();
    if (!GameSceneManager::IsPlaying()) return;

    if (wasConnected && Clock::Get().Reached(mLasting)) mTries = 0;
    PlanNextTry(mTries);
    UIEvent::Invoke<CloseSocketEvent>();
    // Requests that wait for a connection that never came about are failed by `ConnectForRequests`, with its popup.
    if (wasConnected) mRequests.FailAll();
}

bool WebManager::CloseToSocketID(std::string_view socketId) {
    if (!IsConnected() || socketId.empty() || socketId != mWebSocketID) return false;
    CloseToSocket();
    return true;
}

void WebManager::OnEvent(const SocketIOEvent& event) {
    if (event.name == GetPacketName<RSConnected>()) OnConnect(event.data);
    else if (event.name == GetPacketName<RSKickPacket>()) OnKick(event.data);
    else if (mRequests.IsAnswer(event.name)) OnAnswer(event);
    else LogWarning(">>> event:{} not in handler.", event.name);
}

void WebManager::OnConnect(std::string_view data) {
    if (IsConnected()) return;
    const Result<RSConnected> greeting = FromMessagePack<RSConnected>(data);
    if (!greeting) return LogWarning("The server's greeting of {} bytes is bad: {}", data.size(), greeting.Reason());

    if (!greeting->svrip.empty()) mGameServer = fmt::format("{}:{}", greeting->svrip, greeting->realport);
    mWebSocketID = greeting->socketid;
    mState = SocketIOState::Connected;
    mHasSlept = false;
    mGreetingDeadline.reset();
    mLasting = Clock::Get().After(kLastingSeconds, Time::Real);
    UIEvent::Invoke<ConnectSocketEvent>();
}

void WebManager::OnKick(std::string_view data) {
    const Result<RSPacket> kick = UnpackAnswer(data);
    if (!kick) return LogWarning("The server's kick of {} bytes is bad: {}", data.size(), kick.Reason());
    ShowErrorPopup(static_cast<ResponseError>(kick->code));
    if (kick->body.empty()) return;

    UIEvent::Invoke<EventSessionEnded>(SessionEnd::Kicked);
    // The server takes a login on the older of a device's connections for one that was held back on its way.
    CloseToSocket();
}

} // namespace game
