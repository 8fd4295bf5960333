/*
 * Shows the menu's entries and sends their taps on to a window, a shortcut, a web page or the
 * lobby. SetInfo and two events bring the badges up to date from the save. HasNews asks the same
 * conditions without needing an open menu, so that others can show a badge for it. The board and
 * the profile check the progress gate here first and answer with a toast before it.
 */
#include "game/lobby/UIWindowMenu.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/help/UIBoardWindow.h"
#include "game/help/UIWebviewWindow.h"
#include "game/lobby/Shortcuts.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/options/UIOptionPopup.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/widgets/UICustomToggleObject.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// If the player is not yet behind the progress gate, a toast says so.
bool CheckInitialTutorialComplete() {
    if (UIUtils::IsNoticeLobbyOpen()) return true;
    UIWindowToast::Open(TextId::NotOpenYet);
    return false;
}

} // namespace

DESCRIBE(UIWindowMenu) {
    FIELD(mAttendButton);
    FIELD(mProfileButton);
    FIELD(mProfileImage);
    FIELD(mLevelToggleObj);
    OPERATION(OnAttendanceClick);
    OPERATION(OnSettingClick);
    OPERATION(OnClickBoard);
    OPERATION(OnClickFaceBook);
    OPERATION(OnClickMyProfile);
    OPERATION(OnClickReplayStage);
}

bool UIWindowMenu::HasNews() {
    const CachingManager& save = *CachingManager::Instance();
    // These are the two conditions of UpdateBadges, joined. A change to one place belongs in the
    // other too, or the button that opens the menu and the entries inside it disagree.
    return UIUtils::IsNoticeLobbyOpen() && (save.IsLoginRewardWaiting() || save.IsNickNameChangeFree());
}

void UIWindowMenu::OnCreated() {
    UIBasePopup::OnCreated();
    UIEvent::AddEvent<EventAttendBadge, &Self::UpdateBadges>(*this);
    UIEvent::AddEvent<EventConnectedPlatform, &Self::UpdateBadges>(*this);
}

void UIWindowMenu::SetInfo(const IUIInfoData& data) {
    UpdateBadges();
    UpdateProfileImage();
    mLevelToggleObj->SetToggleActive(UIUtils::IsNoticeLobbyOpen());
    UIBasePopup::SetInfo(data);
}

void UIWindowMenu::UpdateProfileImage() {
    UIWindowMyProfile::ShowChosenAvatar(*mProfileImage);
}

void UIWindowMenu::UpdateBadges() {
    const CachingManager& save = *CachingManager::Instance();
    const bool isOpen = UIUtils::IsNoticeLobbyOpen();
    // Before the gate isOpen is false, so even a waiting gift raises no badge.
    mAttendButton->SetAlarm(isOpen && save.IsLoginRewardWaiting());
    mProfileButton->SetAlarm(isOpen && save.IsNickNameChangeFree());
}

void UIWindowMenu::OnAttendanceClick() {
    UIUtils::ShortcutsUI(Shortcuts::ATTENDANCE);
}

void UIWindowMenu::OnSettingClick() {
    UIManager::Instance()->OpenModalWindow<UIOptionPopup>();
}

void UIWindowMenu::OnClickBoard() {
    if (!CheckInitialTutorialComplete()) return;
    // Past the gate there are three outcomes: offline opens the network error, a board that
    // doesn't open gives a toast, and otherwise the board shows.
    if (!WebManager::IsConnectInternet()) UINetworkErrorPopup::OpenModal();
    else if (!UIBoardWindow::Open()) UIWindowToast::Open(TextId::NoNotices);
}

void UIWindowMenu::OnClickFaceBook() {
    UIWebviewWindow::OpenWebView(Settings().noticeLink);
}

void UIWindowMenu::OnClickMyProfile() {
    if (CheckInitialTutorialComplete()) UIManager::Instance()->OpenModalWindow<UIWindowMyProfile>();
}

void UIWindowMenu::OnClickReplayStage() {
    // The lobby does the work, so the tap is handed to it. If no active lobby is found, nothing
    // happens.
    if (auto* lobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Skip))
        lobby->OnStarCollectionClick();
}

} // namespace game
