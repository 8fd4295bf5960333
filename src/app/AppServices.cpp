/*
 * Carries out what windows ask for through the `UIServices` interface by passing each request to a
 * manager or window. The one request with a course of its own is a tap that needs a server
 * session. `WaitsForSession` decides at once whether the tap has to wait, and if so starts
 * `TapWithSession`, which shows the indicator, waits, and then either runs the tap or reports the
 * failure.
 */
#include "app/AppServices.h"

#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/ads/AdManager.h"
#include "game/help/UIWebviewWindow.h"
#include "game/lobby/Shortcuts.h"
#include "game/lobby/TopBar.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/video/MoviePlayerManager.h"

namespace app {

using namespace game;

void AppServices::ShowNetworkError() {
    if (GameAccountManager::Instance()->MustLogInAgain()) UIUtils::IsLoginSceenMove();
    else UINetworkErrorPopup::OpenModal(TextId::NoConnectionTitle, TextId::NeedsConnection, TextId::Ok);
}

// False means that `tap` was not taken and won't run from here, so the caller goes on by itself.
// True means that the routine owns it now, and runs it later or, if no session comes, not at all.
bool AppServices::WaitsForSession(std::function<void()> tap) {
    GameAccountManager& account = *GameAccountManager::Instance();
    // The last try may have met a full network.
    if (WebManager::IsConnectServer()) account.RequestLoginSession();
    // Asked after the request above, since that may be what sets a session on its way.
    if (!account.IsSessionComing()) return false;
    GameSceneManager::Instance()->StartRoutine(TapWithSession(std::move(tap)));
    return true;
}

// Takes `tap` by value: the routine outlives the call that started it, and a reference would
// dangle after the first wait.
Routine AppServices::TapWithSession(std::function<void()> tap) {
    UIIndicator::SetIndicator(true);
    const GameAccountManager& account = *GameAccountManager::Instance();
    co_await account.WhileSessionComes();
    // The save follows the login, and may take as long.
    if (GameAccountManager::IsLogging()) co_await account.WhileSessionComes();
    UIIndicator::SetIndicator(false);
    // A wait ends with failure as well as with success, so the state is asked anew. The indicator
    // is off by now, and neither the tap nor an error dialog has to share the screen with it.
    if (GameAccountManager::IsLogging() && !account.IsSessionComing()) co_return tap();
    // Whoever was logged out meanwhile has been told why.
    const bool isTold = UIManager::Instance()->FindUIWindow<UIWindowDialogCommon>(Inactive::Skip) != nullptr;
    if (!isTold) ShowNetworkError();
}

void AppServices::ShowTopBar(std::span<const int> widgets, bool isLobby) {
    UIUtils::CreateTopWidgetUI(widgets, isLobby);
}

void AppServices::OpenShortcut(Shortcuts target) {
    UIUtils::ShortcutsUI(target);
}

bool AppServices::IsVideoPlaying() const {
    return MoviePlayerManager::IsInstance() && MoviePlayerManager::Instance()->IsShown();
}

void AppServices::StopVideo() {
    MoviePlayerManager::Instance()->OnClickStopMovie();
}

bool AppServices::IsRewardedAdPlaying() const {
    return AdManager::IsInstance() && AdManager::Instance()->IsPlayingRewardedAd();
}

void AppServices::HideBanner() {
    if (AdManager::IsInstance()) AdManager::Instance()->HideBanner();
}

void AppServices::OpenWebPage(std::string_view link) {
    UIWebviewWindow::OpenWebView(link);
}

} // namespace app
