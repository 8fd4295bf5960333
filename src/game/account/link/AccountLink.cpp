#include "game/account/link/AccountLink.h"

#include "game/account/GameAccountManager.h"
#include "game/account/link/UIAccountComparePopup.h"
#include "game/account/link/UIAccountLoadLinkPopup.h"
#include "game/account/link/UIAccountLoadRelinkPopup.h"
#include "game/account/link/UIAccountLoadSavePopup.h"
#include "game/frame/LoginState.h"
#include "game/net/WebManager.h"
#include "game/net/requests/AccountRequests.h"
#include "game/ui/windows/UIIndicator.h"

namespace game::AccountLink {
namespace {

/// As `lv` in the answer to a link request. Any other is the stage of the account that holds the identity.
constexpr int16_t kNowLinked = -1;

/// What becomes of an identity, given what the server knows of it.
using Attempt = void (*)(const AuthUserInfo& attemptAuth, const AccountFindResData& holder, const AuthCallback&);

GameAccountManager& Account() {
    return *GameAccountManager::Instance();
}

bool IsHeld(const AccountFindResData& holder) {
    return holder.result != 0;
}

/// From here the flow waits for the player.
void HandOverTo(const UIAccountStepPopup* popup, const AuthCallback& callback) {
    UIIndicator::SetIndicator(false);
    if (!popup) callback(AuthErrorCode::REQUEST_FAILED);
}

void AttemptAccountChange(const AuthUserInfo& attemptAuth, const AccountFindResData& holder,
                          const AuthCallback& callback) {
    const bool isServiceInUse = attemptAuth.authType == Account().CurrentAuthUser()->authType;
    if (IsHeld(holder) && holder.userKey == LoginState::Current().userKey) callback(AuthErrorCode::CANCELED);
    else if (IsHeld(holder)) HandOverTo(UIAccountLoadChangePopup::Open(attemptAuth, holder, callback), callback);
    else if (isServiceInUse) callback(AuthErrorCode::NO_SUCH_GAME);
    else HandOverTo(UIAccountLoadRelinkPopup::Open(attemptAuth, callback), callback);
}

void AttemptAccountLink(const AuthUserInfo& attemptAuth, const AccountFindResData& holder,
                        const AuthCallback& callback) {
    if (!IsHeld(holder)) return RequestAccountLink(attemptAuth, callback);
    if (holder.userKey != LoginState::Current().userKey)
        return HandOverTo(UIAccountLoadChoicePopup::Open(attemptAuth, holder, callback), callback);

    // The player has linked it before, and signed out since.
    Account().CurrentAuthPlatform()->ChangeAuthProvider(attemptAuth);
    callback(AuthErrorCode::SUCCESS);
}

/// Goes on from the player's sign-in: asks the server who holds that identity.
SignInCallback FindHolderThen(Attempt attempt, const AuthCallback& callback) {
    return [=](const AuthUserInfo& user, AuthErrorCode code) {
        if (code != AuthErrorCode::SUCCESS) return callback(code);
        const auto find = [=](AuthErrorCode login) {
            if (login != AuthErrorCode::SUCCESS) return callback(login);
            const AccountFindReqData wanted{.loginType = static_cast<int16_t>(user.authType), .uid = user.userId};
            RequestAccountFind({wanted}, [=](const RSCallBackData<RSFindLoginPacketBody>& answer) {
                if (!answer.success || answer.body->accounts.empty()) callback(AuthErrorOf(answer.code));
                else attempt(user, answer.body->accounts.front(), callback);
            });
        };
        UIIndicator::SetIndicator(true);
        // The server tells only players, and the connection may have ended while the service was on the screen.
        Account().RequestAccountLogin(find, GameAccountManager::Retry::No);
    };
}

/// Without a session: the server takes no more new players from that network, but whoever has a game may load it.
SignInCallback LogInThen(const AuthCallback& callback) {
    return [callback](const AuthUserInfo& user, AuthErrorCode code) {
        if (code != AuthErrorCode::SUCCESS) return callback(code);
        UIIndicator::SetIndicator(true);
        Account().RequestAccountLoginAs(user, callback);
    };
}

} // namespace

void OnAccountSignInWithLink(AuthCallback callback) {
    const auto onSession = [callback](AuthErrorCode code) {
        if (code == AuthErrorCode::NETWORK_FULL)
            return HandOverTo(UIAccountLoadLinkPopup::Open(LogInThen(callback)), callback);
        if (code != AuthErrorCode::SUCCESS) return callback(code);
        if (Account().IsSignedInAuth())
            HandOverTo(UIAccountLoadSavePopup::Open(FindHolderThen(AttemptAccountChange, callback)), callback);
        else HandOverTo(UIAccountLoadLinkPopup::Open(FindHolderThen(AttemptAccountLink, callback)), callback);
    };
    UIIndicator::SetIndicator(true);
    Account().RequestAccountLogin(onSession, GameAccountManager::Retry::No);
}

void OnSignInAuth(LoginType loginType, SignInCallback callback) {
    const AccountPlatform* platform = Account().CurrentAuthPlatform();
    if (!platform || !platform->IsAuthSupportType(loginType)) callback({}, AuthErrorCode::FAILED_SIGNED);
    else if (!WebManager::IsConnectServer()) callback({}, AuthErrorCode::NETWORK_ERROR);
    else platform->RequestSignIn(loginType, std::move(callback));
}

void RequestAccountLink(const AuthUserInfo& linkUser, AuthCallback callback) {
    const Response<RSBAccountLinkPacketBody> onAnswer = [=](const RSCallBackData<RSBAccountLinkPacketBody>& answer) {
        if (!answer.success) return callback(AuthErrorCode::REQUEST_FAILED);
        if (answer.body->lv != kNowLinked) return callback(AuthErrorCode::ALREADY_LINKED);
        Account().CurrentAuthPlatform()->ChangeAuthProvider(linkUser);
        callback(AuthErrorCode::SUCCESS);
    };
    if (game::RequestAccountLink(linkUser, onAnswer) == Sent::Dropped) callback(AuthErrorCode::REQUEST_FAILED);
}

} // namespace game::AccountLink
