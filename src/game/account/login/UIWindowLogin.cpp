/*
 * Runs the login window: logging in, linking an account, and leaving for the patch scene. A login
 * ends in OnLoginEnded, which goes on to the game, offers to play offline or offers another try,
 * depending on the code and on whether a game is cached here. mLoginButtonLock keeps a login or a
 * link from starting while a login runs or the scene changes. Answers arrive through callbacks
 * that check whether the window still exists.
 */
#include "game/account/login/UIWindowLogin.h"

#include "engine/core/Describe.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Tweeners.h"
#include "game/account/GameAccountManager.h"
#include "game/account/link/AccountLink.h"
#include "game/account/login/AccountTerms.h"
#include "game/account/login/VersionText.h"
#include "game/analytics/LogManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UICommonPopupTwoButton.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr float kMeltSeconds = 0.45f; ///< Within the change of scene.

TextId ReasonOf(AuthErrorCode failure) {
    switch (failure) {
    case AuthErrorCode::ALREADY_LINKED: return TextId::AlreadyLinked;
    case AuthErrorCode::NETWORK_FULL: return TextId::NetworkIsFull;
    case AuthErrorCode::NO_SUCH_GAME: return TextId::NameHasNoGame;
    // The other codes share one general text; the number that ShowReason adds in brackets still
    // tells them apart.
    default: return TextId::LinkFailed;
    }
}

void ShowReason(AuthErrorCode failure) {
    UIWindowToast::Open(fmt::format("{} ({})", TextTables::GetText(ReasonOf(failure)), static_cast<int>(failure)));
}

} // namespace

DESCRIBE(UIWindowLogin) {
    FIELD(mControls);
    FIELD(mVersionLabel);
    FIELD(mAuthLinkButton);
    FIELD(mAuthUnlinkButton);
    FIELD(mAuthLinkIcon);
    FIELD(mAuthLinkName);
    FIELD(mAccountConnectObject);
    OPERATION(OnAccountLoginClick);
    OPERATION(OnAccountLinkClick);
}

void UIWindowLogin::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    mLoginButtonLock = false;
    // Takes no time, and undoes the fade to 0 with which OnChangeNextScene may have left the
    // controls.
    FadeControls(0, 1);
    SetText(mVersionLabel, LoginVersionText());
    UpdateAccountLinkButton();
    mAccountConnectObject->SetActive(GameAccountManager::Instance()->mIsEventAccountConnect);
    LogManager::SendOnce("A40_LoginView");
}

void UIWindowLogin::OnTopUI() {
    UIBaseWindow::OnTopUI();
    // May run each time the window comes to the top, because it does nothing once the terms are
    // accepted.
    AccountTerms::OnTermsOfService();
}

void UIWindowLogin::FadeControls(float seconds, float alpha) {
    BeginTweener<AlphaTweener>(mControls->Object(), seconds, alpha);
}

void UIWindowLogin::UpdateAccountLinkButton() {
    const GameAccountManager& account = *GameAccountManager::Instance();
    const bool isLinked = account.IsSignedInAuth();
    mAuthLinkButton->Object().SetActive(!isLinked);
    mAuthUnlinkButton->SetActive(isLinked);
    // CurrentAuthUser can be null without an identity, so it is dereferenced only past this point.
    if (!isLinked) return;
    const AuthUserInfo& user = *account.CurrentAuthUser();
    SetSprite(mAuthLinkIcon, AuthProvider::GetAuthPlatformIconName(user.authType));
    SetText(mAuthLinkName, user.userId);
}

void UIWindowLogin::OnAccountLoginClick() {
    if (mLoginButtonLock) return;
    LogManager::SendOnce("A41_LoginTab");
    mLoginButtonLock = true;
    UIIndicator::SetIndicator(true);
    GameAccountManager::Instance()->OnAccountLogin([self = Ref(this)](AuthErrorCode code) {
        // The indicator is switched off even if the window is gone, since it doesn't belong to the
        // window.
        UIIndicator::SetIndicator(false);
        if (self) self->OnLoginEnded(code);
    });
}

void UIWindowLogin::OnLoginEnded(AuthErrorCode code) {
    // Released before any of the returns below, so that the player can try again after each kind
    // of failure.
    mLoginButtonLock = false;
    // The server link has told the player about these two.
    if (code == AuthErrorCode::VERSION_WRONG || code == AuthErrorCode::SYSTEM_MAINTENANCE) return;
    // Of two games the player has chosen neither yet.
    if (code == AuthErrorCode::CACHE_DATA_WRONG) return;
    const bool isNetworkFull = code == AuthErrorCode::NETWORK_FULL;
    // A failed login is no obstacle when there is a valid cached game: the player goes on with it,
    // and a full network is merely mentioned in a toast. Without one, the player is asked first.
    if (GameAccountManager::IsLogging() || !CachingManager::Instance()->GameCache().Invalide()) {
        if (isNetworkFull) ShowReason(code);
        OnChangeNextScene();
    } else if (isNetworkFull) {
        // A toast would cover the buttons.
        OfferOfflinePlay(fmt::format("{}\n{}", TextTables::GetText(TextId::NetworkIsFull),
                                     TextTables::GetText(TextId::OfflineQuestion)));
    } else {
        // What is left is a failure with no game to go on with.
        OnConnectRetryClick();
    }
}

void UIWindowLogin::OnConnectRetryClick() {
    UICommonPopupTwoButton::Open(TextId::LoginFailedTitle, TextId::LoginFailed, TextId::LoginAgain, TextId::LoginLater,
                                 [self = Ref(this)](int answer) {
                                     if (!self) return;
                                     // Trying again takes the same path as the button, which works
                                     // because OnLoginEnded has released the lock. Any other
                                     // answer leads to the offline question, not straight into the
                                     // game.
                                     if (answer == UICommonPopupTwoButton::kYes) self->OnAccountLoginClick();
                                     else self->OfferOfflinePlay(TextId::OfflineQuestion);
                                 });
}

void UIWindowLogin::OfferOfflinePlay(const WindowText& description) {
    // Here the first button is the one that stays on the login window.
    UICommonPopupTwoButton::Open(TextId::OfflineTitle, description, TextId::Cancel, TextId::Ok,
                                 [self = Ref(this)](int answer) {
                                     // Ok is the second button here and so answers kNo. Testing
                                     // for kYes, as in OnConnectRetryClick, would start the game
                                     // on Cancel.
                                     if (self && answer == UICommonPopupTwoButton::kNo) self->OnChangeNextScene();
                                 });
}

void UIWindowLogin::OnChangeNextScene() {
    // A second login would log the player out again on the way.
    mLoginButtonLock = true;
    // The fade is started first and runs on while the scene is being changed.
    FadeControls(kMeltSeconds, 0);
    UIEvent::Invoke<EventLocalMode>();
    GameSceneManager::Instance()->ChangePatchScene();
}

void UIWindowLogin::OnAccountLinkClick() {
    if (mLoginButtonLock) return;
    LogManager::SendOnce("A42_LoginTabSNS");
    // The invitation from the lobby has done its work with this click. Clearing the flag as well
    // as hiding the object keeps it from coming back when SetInfo runs again.
    GameAccountManager::Instance()->mIsEventAccountConnect = false;
    mAccountConnectObject->SetActive(false);
    AccountLink::OnAccountSignInWithLink([self = Ref(this)](AuthErrorCode code) {
        // Switched off for every result and before OnLinkEnded, so that a toast isn't shown under
        // a busy indicator.
        UIIndicator::SetIndicator(false);
        if (self) self->OnLinkEnded(code);
    });
}

void UIWindowLogin::OnLinkEnded(AuthErrorCode code) {
    // Done for every code, before the returns, so that the buttons show the identity as it now is
    // and not as the code suggests.
    UpdateAccountLinkButton();
    // Neither needs a message: a success shows in the button, and a cancellation was the player's
    // own doing.
    if (code == AuthErrorCode::SUCCESS || code == AuthErrorCode::CANCELED) return;
    // The session was the first to find two games, and the player has closed that question.
    if (code == AuthErrorCode::CACHE_DATA_WRONG) return;
    ShowReason(code);
}

} // namespace game
