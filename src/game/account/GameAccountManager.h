#pragma once

#include "game/account/AccountPlatform.h"
#include "game/account/SaveSync.h"
#include "game/frame/MonoSingleton.h"

namespace game {

enum class SessionEnd;
struct RSLoginPacketBody;

/// Logs in and out, and restores the session by itself after a dropped connection. It alone writes `LoginState`.
/// Linking and switching accounts stand in link/AccountLink.h.
///
/// *Logged in* is a player whom the server has known since the login window. A *session* lasts as long as the
/// connection. `EventLocalMode` tells of each change.
class GameAccountManager : public MonoSingleton<GameAccountManager> {
    COMPONENT(GameAccountManager, Component);

public:
    /// Whether a social identity gives way to that of the device.
    enum class SignOut { No, Yes };
    /// A retry restores a session in the background, and shows no dialog.
    enum class Retry { No, Yes };
    using ResultCallback = std::function<void(bool)>;

    /// After the save has been read.
    void Initialize();

    static bool IsLogout();
    /// Whether a session is open.
    static bool IsLogging();
    /// Whether the connection isn't to blame for a missing session, as after a login on another device, or in a network
    /// that is full.
    bool MustLogInAgain() const;

    /// The login window's button. With `SUCCESS` the save has been brought in step with the server.
    void OnAccountLogin(AuthCallback callback);
    /// Opens a session with the current identity, unless there is one. The player is not yet logged in by that.
    void RequestAccountLogin(AuthCallback loginCB, Retry retry);
    /// Opens a session as somebody else. If both have played, the player chooses the game.
    void RequestAccountLoginAs(const AuthUserInfo& userAuth, AuthCallback loginCB);
    /// The same, and their save takes the place of this one in any case. Until that is here, the player stays who they
    /// are.
    void RequestAccountLoginWithLink(const AuthUserInfo& userAuth, AuthCallback loginCB);
    /// Also ends the retries. Whoever waits for the server hears that there is no answer.
    void OnLogout(SignOut signOut);
    /// The server has refused the save, since the player's game has gone on elsewhere too. Logs out, and tells the
    /// player when they are next in the lobby. The login window then lets them choose.
    void OnOtherGame();
    /// What the player hasn't heard yet of their game on another device. Answers whether there was anything to tell.
    bool TellOfOtherGame();
    /// In place of the window that asks.
    void ChooseSaveBy(SaveSync::ChooseSave choose) { mChooseSave = std::move(choose); }
    /// Answers whether a session is open now. If none is, it sets about getting one.
    bool RequestLoginSession();
    /// Whether a session is likely to be back in a moment, as after a sleep.
    bool IsSessionComing() const;
    /// Ends with that, and after some seconds in any case.
    Routine WhileSessionComes() const;
    /// Hears true, after a dialog, if the player has played so long without ever logging in that it is time to.
    void RequestOfflineOut(ResultCallback logoutCB);

    /// Whether the current identity is a social one.
    bool IsSignedInAuth() const { return mPlatform && mPlatform->IsAuthSupport(); }
    /// Whether the account of the last login has ever been linked to one.
    bool IsAccountConnected() const { return mConnectTime != 0; }
    const AuthUserInfo* CurrentAuthUser() const { return mPlatform ? mPlatform->CurrentAuthUser() : nullptr; }
    /// Null before `Initialize`.
    AccountPlatform* CurrentAuthPlatform() const { return mPlatform.get(); }
    /// The answer that opened the session; null without one.
    const RSLoginPacketBody* LoginResponseData() const { return mLoginResponse.get(); }
    /// `LoginState` has it too, and all our code reads it there.
    static int64_t GetUserKey();
    /// Empty without a session.
    std::string GetPID() const;

    // The player may go on at another device, so what they have done here leaves before the game stands still or ends.
    void OnApplicationPause() override { SendDeedsNow(); }
    void OnApplicationQuit() override { SendDeedsNow(); }

    /// The lobby has invited the player to link the account, so the login window points at that button.
    bool mIsEventAccountConnect = false;

private:
    void SendLogin(const AuthUserInfo& user, Retry retry, const SaveSync::ChooseSave& choose,
                   const AuthCallback& loginCB);
    /// The token that was kept has expired or is lost.
    void SignInAgain(const AuthUserInfo& user, const SaveSync::ChooseSave& choose, const AuthCallback& loginCB);
    void OnConnect(const RSLoginPacketBody& answer, int64_t syncId);
    /// And takes the identity with which the player has logged in.
    void SyncSave(const AuthUserInfo& sent, Retry retry, const SaveSync::ChooseSave& choose,
                  const AuthCallback& loginCB);
    void OnDisconnect();
    /// `tell` waits for the lobby, or for the start of the next stage.
    void LogOutAndTell(void (*tell)());
    Routine TellInLobby();
    void Publish() const;

    void SendDeedsNow();
    void OnClosedSocket();
    void OnSessionEnded(const SessionEnd& reason);
    void OnRetryAccountLogin();
    Routine RetryAccountLogging();

    std::unique_ptr<AccountPlatform> mPlatform;
    bool mLoggedIn = false;
    /// The player has asked to log in, and only the server was missing, or room for their network.
    bool mIsLoginDue = false;
    /// That login is under way, perhaps with a question to the player: none in the background may overtake it.
    bool mIsAtLoginWindow = false;
    void (*mUntold)() = nullptr; ///< Why the game has logged out, if the player hasn't heard it yet.
    SaveSync::ChooseSave mChooseSave;
    std::shared_ptr<const RSLoginPacketBody> mLoginResponse;
    /// The id of the save on the server, as the last accepted login told it; 0 after a logout.
    int64_t mLoginSyncId = 0;
    int64_t mConnectTime = 0;
    /// The clock's `Uptime` at the last tap on the login button.
    double mOfflineLoggedInTime = 0;
    /// The same at the last accepted login.
    double mRetryLoginLastTime = 0;
    RoutineHandle mRetryLoggingRoutine;
};

} // namespace game
