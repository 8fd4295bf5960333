// Without a session: getting it back, and when to stop playing without one.

#include "game/account/GameAccountManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

constexpr int kAttempts = 3;
/// Seconds from an accepted login to the first attempt, so that a connection that keeps breaking gets a rest.
constexpr double kRestAfterLogin = 3;
constexpr float kSecondsBetweenAttempts = 1;

bool EndsTheLogin(AuthErrorCode code) {
    using enum AuthErrorCode;
    return code == VERSION_WRONG || code == SYSTEM_MAINTENANCE;
}

} // namespace

bool GameAccountManager::RequestLoginSession() {
    if (!WebManager::IsConnectInternet()) return false;
    if (!WebManager::IsConnectServer()) {
        // The event of the new connection starts the retries.
        WebManager::Instance()->RequestConnect({});
        return false;
    }
    OnRetryAccountLogin();
    return IsLogging();
}

bool GameAccountManager::MustLogInAgain() const {
    return !mLoggedIn && !mRetryLoggingRoutine.IsRunning() && (!mIsLoginDue || WebManager::IsConnectServer());
}

bool GameAccountManager::IsSessionComing() const {
    // The retry goes on until the save is in step.
    const bool isMissing = mRetryLoggingRoutine.IsRunning() || (!IsLogging() && !MustLogInAgain());
    return isMissing && WebManager::Instance()->IsComingBack();
}

Routine GameAccountManager::WhileSessionComes() const {
    constexpr float kLongestWait = 4;
    WebManager::Instance()->ConnectToSocket();
    co_await Until([this, latest = Clock::Get().After(kLongestWait, Time::Real)] {
        return !IsSessionComing() || Clock::Get().Reached(latest);
    });
}

void GameAccountManager::OnClosedSocket() {
    mRetryLoggingRoutine.Stop();
    OnDisconnect();
}

void GameAccountManager::OnRetryAccountLogin() {
    if (WebManager::IsConnectServer() && (mLoggedIn || mIsLoginDue) && !mIsAtLoginWindow && !IsLogging() &&
        !mRetryLoggingRoutine.IsRunning())
        mRetryLoggingRoutine = StartRoutine(RetryAccountLogging());
}

Routine GameAccountManager::RetryAccountLogging() {
    const double rested = Clock::Get().Uptime() - mRetryLoginLastTime;
    co_await Seconds(static_cast<float>(std::max(kRestAfterLogin - rested, 0.0)), Time::Real);

    for (int attempt = 1; !IsLogging(); ++attempt) {
        // A logout or a closed socket stops this routine, so the answer may find nobody waiting.
        const auto outcome = std::make_shared<std::optional<AuthErrorCode>>();
        RequestAccountLogin([outcome](AuthErrorCode code) { *outcome = code; }, Retry::Yes);
        co_await Until([&outcome] { return outcome->has_value(); });

        if (**outcome == AuthErrorCode::SUCCESS) {
            mLoggedIn = true;
            Publish();
            co_return UIEvent::Invoke<EventLocalMode>();
        }
        if (EndsTheLogin(**outcome)) co_return OnLogout(SignOut::No);
        // A full network has no room a second later, and its players are many.
        if (attempt == kAttempts || **outcome == AuthErrorCode::NETWORK_FULL) co_return;
        co_await Seconds(kSecondsBetweenAttempts);
    }
}

void GameAccountManager::RequestOfflineOut(ResultCallback logoutCB) {
    const auto& configuration = GameTableManager::Instance()->ContentsConf();
    // A tool that starts in a stage has never been at the login window.
    const double offlineFor = mOfflineLoggedInTime == 0 ? 0 : Clock::Get().Uptime() - mOfflineLoggedInTime;
    if (IsLogging() || !CachingManager::Instance()->IsOfflineCaching() || !configuration ||
        offlineFor < configuration->returnLoginPage)
        return logoutCB(false);

    const std::string words =
        fmt::format("{}[{}]", TextTables::GetText(TextId::BackOnline), static_cast<int>(TextId::BackOnline));
    UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::EdgeAndButtonOne, words,
                                            [logoutCB](DialogButtonClickType) { logoutCB(true); });
}

} // namespace game
