/*
 * Runs the login from the player's identity to a save that agrees with the server's. A login asks
 * for the server info, sends the identity, stores the answer as the session and then syncs the
 * save; success is reported after that last step. `mLoginResponse` is the live session, while
 * `mLoggedIn` outlasts a broken connection and lets the retries restore it. `OnDisconnect` drops
 * just the session, `OnLogout` both. `Publish` must follow a change to either, because the static
 * getters read the copy in `LoginState`.
 */
#include "game/account/GameAccountManager.h"

#include "engine/core/Describe.h"
#include "game/account/SaveSync.h"
#include "game/account/SendLoginScene.h"
#include "game/account/login/UISaveChoicePopup.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/net/ConnectionEvents.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WebManager.h"
#include "game/net/requests/AccountRequests.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIFade.h"

namespace game {
namespace {

AuthErrorCode OfServerInfo(ResponseError code) {
    switch (code) {
    case ResponseError::SYSTEM_MAINTENANCE: return AuthErrorCode::SYSTEM_MAINTENANCE;
    case ResponseError::VERSION_WRONG: return AuthErrorCode::VERSION_WRONG;
    default: return AuthErrorCode::NETWORK_ERROR;
    }
}

// After one of these a login stays due, so a new connection can start the retries even though the
// player has not been logged in yet. Others, such as `CANCELED`, end that.
bool MaySucceedLater(AuthErrorCode code) {
    using enum AuthErrorCode;
    return code == NETWORK_ERROR || code == REQUEST_FAILED || code == NETWORK_FULL;
}

} // namespace

DESCRIBE(GameAccountManager) {}

void GameAccountManager::Initialize() {
    // A second call would replace the platform and add the event handlers again.
    if (mPlatform) return;
    mPlatform = std::make_unique<AndroidAccountPlatform>();
    mPlatform->Initialize();
    mChooseSave = UISaveChoicePopup::Ask;
    UIEvent::AddEvent<ConnectSocketEvent, &GameAccountManager::OnRetryAccountLogin>(*this);
    UIEvent::AddEvent<CloseSocketEvent, &GameAccountManager::OnClosedSocket>(*this);
    UIEvent::AddEvent<EventSessionEnded, &GameAccountManager::OnSessionEnded>(*this);
}

bool GameAccountManager::IsLogout() {
    return !LoginState::Current().loggedIn;
}

bool GameAccountManager::IsLogging() {
    return LoginState::Current().hasSession;
}

int64_t GameAccountManager::GetUserKey() {
    return LoginState::Current().userKey;
}

std::string GameAccountManager::GetPID() const {
    return mLoginResponse ? mLoginResponse->pid : "";
}

void GameAccountManager::Publish() const {
    LoginState::Set({.loggedIn = mLoggedIn,
                     .hasSession = mLoginResponse != nullptr,
                     .userKey = mLoginResponse ? mLoginResponse->userKey : 0,
                     .sessionId = mLoginResponse ? mLoginResponse->sessionId : ""});
}

void GameAccountManager::OnAccountLogin(AuthCallback callback) {
    mOfflineLoggedInTime = Clock::Get().Uptime();
    if (!mPlatform) return callback(AuthErrorCode::NOT_SIGNED);
    // This comes before the two flags are set, because `OnLogout` clears both.
    if (mLoggedIn) OnLogout(SignOut::No);
    mIsLoginDue = true;
    mIsAtLoginWindow = true;

    const auto onEnded = [this, callback](AuthErrorCode code) {
        if (!MaySucceedLater(code)) mIsLoginDue = false;
        mIsAtLoginWindow = false;
        if (code != AuthErrorCode::SUCCESS) return callback(code);
        // `OnLogout` sets this id to 0, so a login that succeeds after a logout is reported as
        // failed and does not log the player in.
        if (mLoginSyncId == 0) return callback(AuthErrorCode::REQUEST_FAILED);
        mUntold = nullptr;
        // If the connection broke during the first upload, the next one restores the session.
        mLoggedIn = true;
        Publish();
        callback(code);
    };
    RequestAccountLogin(onEnded, Retry::No);
}

// A session that already exists counts as success and sends no second login. A retry passes on no
// chooser, as it runs without the login window.
void GameAccountManager::RequestAccountLogin(AuthCallback loginCB, Retry retry) {
    const auto onServerInfo = [this, loginCB, retry](ResponseError code) {
        if (code != ResponseError::NONE) loginCB(OfServerInfo(code));
        else if (!CurrentAuthUser()) loginCB(AuthErrorCode::FAILED_SIGNED);
        else if (mLoginResponse) loginCB(AuthErrorCode::SUCCESS);
        else SendLogin(*CurrentAuthUser(), retry, retry == Retry::Yes ? nullptr : mChooseSave, loginCB);
    };
    WebManager::Instance()->RequestServerInfo(onServerInfo, WebManager::Caching::Yes);
}

void GameAccountManager::RequestAccountLoginAs(const AuthUserInfo& userAuth, AuthCallback loginCB) {
    SendLogin(userAuth, Retry::No, mChooseSave, loginCB);
}

void GameAccountManager::RequestAccountLoginWithLink(const AuthUserInfo& userAuth, AuthCallback loginCB) {
    // The player has picked this account for its game.
    const SaveSync::ChooseSave takeServers = [](const auto&, const auto& onChosen) {
        onChosen(SaveSync::Keep::Servers);
    };
    // The result of the upload is ignored; what counts is whether unsent deeds remain. They stop
    // the switch for an identity that is signed in, but not for one that isn't.
    const auto onUploaded = [=, this](bool, ResponseError) {
        // Who is linked expects to find this game again as they leave it.
        if (IsSignedInAuth() && CachingManager::Instance()->HasUnsentDeeds()) loginCB(AuthErrorCode::REQUEST_FAILED);
        else SendLogin(userAuth, Retry::No, takeServers, loginCB);
    };
    SaveSync::RequestUploadChangedCache(onUploaded);
}

void GameAccountManager::SendLogin(const AuthUserInfo& user, Retry retry, const SaveSync::ChooseSave& choose,
                                   const AuthCallback& loginCB) {
    const auto onAnswer = [=, this](const RSCallBackData<RSLoginPacketBody>& answer) {
        if (!answer.success) {
            OnDisconnect();
            const AuthErrorCode code = AuthErrorOf(answer.code);
            // No answer and a full network leave the login due. Other refusals clear it, and then
            // retries start only for a player who was logged in before.
            if (answer.code != ResponseError::NO_ANSWER && code != AuthErrorCode::NETWORK_FULL) mIsLoginDue = false;
            // The refused token must still be the current one. For any other, a new sign-in would
            // not renew what was sent.
            const bool isTokenStale = answer.code == ResponseError::NOT_VERIFIED_ACCOUNT && IsSignedInAuth() &&
                                      user.accessToken == CurrentAuthUser()->accessToken;
            if (isTokenStale && retry == Retry::No) return SignInAgain(user, choose, loginCB);
            return loginCB(code);
        }
        // `SyncSave` reads the response and the sync id that `OnConnect` stores, so this order
        // matters.
        OnConnect(*answer.body, answer.syncId);
        SyncSave(user, retry, choose, loginCB);
    };
    AuthUserInfo proven = user;
    proven.uPin = user.accessToken;
    RequestLogin(proven, std::nullopt, retry == Retry::Yes ? Relogin::Yes : Relogin::No, onAnswer);
}

void GameAccountManager::SignInAgain(const AuthUserInfo& user, const SaveSync::ChooseSave& choose,
                                     const AuthCallback& loginCB) {
    mPlatform->RequestSignIn(user.authType, [=, this](const AuthUserInfo& fresh, AuthErrorCode code) {
        // Somebody else's account is picked by linking.
        const bool isRenewed = fresh.IsEqualUser(user.userId) && fresh.accessToken != user.accessToken;
        if (code != AuthErrorCode::SUCCESS || !isRenewed) return loginCB(AuthErrorCode::FAILED_SIGNED);
        // The new token becomes the current one before it is sent, since `SendLogin` compares a
        // refused token with the current one.
        mPlatform->ChangeAuthProvider(fresh);
        SendLogin(fresh, Retry::No, choose, loginCB);
    });
}

void GameAccountManager::OnConnect(const RSLoginPacketBody& answer, int64_t syncId) {
    mLoginResponse = std::make_shared<RSLoginPacketBody>(answer);
    mLoginSyncId = syncId;
    mConnectTime = answer.linked;
    // Retries measure their rest from here: with a rest of 3 seconds, a connection that breaks
    // after 1 second is retried 2 seconds later.
    mRetryLoginLastTime = Clock::Get().Uptime();
    Publish();
    TimeManager::Instance()->SetRealServerTime(answer.time);
}

void GameAccountManager::SyncSave(const AuthUserInfo& sent, Retry retry, const SaveSync::ChooseSave& choose,
                                  const AuthCallback& loginCB) {
    // A logout or a broken connection may reset the member while the save is syncing. This copy
    // keeps the answer alive for the callback.
    const auto login = mLoginResponse;
    // The answer names who is logged in. The next login needs the token again, so that stays.
    AuthUserInfo user{.authType = static_cast<LoginType>(login->loginType), .userId = login->uid};
    // If the server names another user than the one sent, the token stays empty, as it belongs to
    // the identity that was sent.
    if (user.authType == sent.authType && user.userId == sent.userId) user.accessToken = sent.accessToken;

    const auto onSynced = [this, login, user, retry, loginCB](bool success, ResponseError code) {
        if (success) {
            // Any sooner, a broken connection would leave one player's game under another's name.
            mPlatform->ChangeAuthProvider(user);
            CachingManager::Instance()->SetUserCaching(*login);
            loginCB(AuthErrorCode::SUCCESS);
        } else if (IsAnsyncCacheError(code)) {
            // A retry has no login window to show the error, so the player is told by a popup.
            // Otherwise the caller gets the code and deals with it.
            if (retry == Retry::Yes) OnOtherGame();
            else OnLogout(SignOut::No);
            loginCB(AuthErrorCode::CACHE_DATA_WRONG);
        } else {
            // The order matters: a new attempt starts only without a session and away from the
            // login window. `OnDisconnect` ends the first, and the callback of `OnAccountLogin`
            // clears the flag of the second.
            OnDisconnect();
            loginCB(AuthErrorCode::REQUEST_FAILED);
            RequestLoginSession();
        }
    };
    SaveSync::RequestSyncCaching(*login, mLoginSyncId, choose, onSynced);
}

void GameAccountManager::OnDisconnect() {
    // The exchange makes repeated calls harmless: the event is sent once for each lost session.
    if (!std::exchange(mLoginResponse, nullptr)) return;
    Publish();
    UIEvent::Invoke<EventLocalMode>();
}

void GameAccountManager::OnLogout(SignOut signOut) {
    mRetryLoggingRoutine.Stop();
    mIsLoginDue = mIsAtLoginWindow = false;
    const bool wasLoggedIn = std::exchange(mLoggedIn, false);
    mLoginResponse = nullptr;
    mLoginSyncId = 0;
    Publish();
    WebManager::Instance()->CancelRequests();
    // A login that was given up before it finished has changed nothing for listeners, and its
    // identity stays signed in.
    if (!wasLoggedIn) return;

    if (signOut == SignOut::Yes && IsSignedInAuth()) mPlatform->RequestSignOut();
    UIEvent::Invoke<EventLocalMode>();
}

void GameAccountManager::OnOtherGame() {
    LogOutAndTell(ShowPlayedElsewherePopup);
}

void GameAccountManager::LogOutAndTell(void (*tell)()) {
    OnLogout(SignOut::No);
    mUntold = tell;
    StartRoutine(TellInLobby());
}

/// The dialog would go along with who is on the way into a stage.
Routine GameAccountManager::TellInLobby() {
    const GameSceneManager& scenes = *GameSceneManager::Instance();
    co_await While([&scenes] { return scenes.IsChangingScene() || UIFade::FeadIsPlaying(); });
    // In another scene the message stays in `mUntold` until `TellOfOtherGame` is called there or
    // later.
    if (scenes.GetCurSceneType() == GameSceneType::LobbyScene) TellOfOtherGame();
}

bool GameAccountManager::TellOfOtherGame() {
    // Taking the pointer out first means that each message is shown once, whoever asks for it.
    void (*const tell)() = std::exchange(mUntold, nullptr);
    if (tell) tell();
    return tell != nullptr;
}

void GameAccountManager::SendDeedsNow() {
    SaveSync::RequestUploadDeeds();
    // No further tick may come, so the disk must be done with what the request builds on.
    WebManager::Instance()->SendNextRequest();
    CachingManager::Instance()->WaitForWrites();
    WebManager::Instance()->SendNextRequest();
}

void GameAccountManager::OnSessionEnded(const SessionEnd& reason) {
    // Being kicked keeps the identity for the next login, while a refusal also signs it out, which
    // leads back to the device's.
    switch (reason) {
    case SessionEnd::Kicked: return LogOutAndTell(ShowSessionExpiredPopup);
    case SessionEnd::Refused: return OnLogout(SignOut::Yes);
    case SessionEnd::BackToLogin: return SendLoginScene();
    }
}

} // namespace game
