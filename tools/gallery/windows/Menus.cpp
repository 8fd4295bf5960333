/*
 * Opens the menu and what is reached from it: profile, options, time zone, board and help. The
 * menu depends on the cleared stage in the save, and the board on the banners there, so these are
 * written before opening. Options and help work the other way round: the window opens first and is
 * then brought to the right page, by clicking its buttons or changing its tab.
 */
#include "engine/ui/Button.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/help/UIBoardWindow.h"
#include "game/help/UIServiceCenterPopup.h"
#include "game/help/UIWebviewWindow.h"
#include "game/help/UIWindowHelp.h"
#include "game/lobby/UIWindowMenu.h"
#include "game/lobby/options/UIAssetInfoPopup.h"
#include "game/lobby/options/UIOptionPopup.h"
#include "game/lobby/options/UITimeZonePopup.h"
#include "game/lobby/profile/UINicknamePopup.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/lobby/profile/UIWindowMyProfileImage.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace gallery {
namespace {

using namespace game;
using HelpTab = UIWindowHelp::HelpTab;

// The table uses stage 10003 for a new player and 10020 for one to whom all is open.
void OpenMenuAfter(int clearedStage) {
    CachingManager::Instance()->SetFinalStage(clearedStage);
    Open<UIWindowMenu>();
}

void OpenOptions(std::initializer_list<std::string_view> buttons) {
    const SceneObject& options = Open<UIOptionPopup>()->Object();
    // The clicks happen in the given order, and each name is looked up only when its turn comes.
    // So "language" may be a button that appears through the click on "settings". Each name must
    // belong to an object with a Button somewhere below the popup.
    for (const std::string_view name : buttons) options.FindChild(name, Depth::Descendants)->Get<Button>().Click();
}

void OpenTimeZone() {
    CachingManager::Instance()->StartTime();
    Open<UITimeZonePopup>();
}

/// No server is there, so the banners stay without their pictures.
void OpenBoard() {
    const int64_t now = TimeManager::DeviceTime();
    // The old banners are replaced, so they don't add up. Times are in seconds: one banner ends in
    // about three and a half days, the other in about 104.
    CachingManager::Instance()->GameCache().eventCache.bannerDatas = {{.end = now + 300'000}, {.end = now + 9'000'000}};
    UIBoardWindow::Open();
}

void OpenHelp(HelpTab tab) {
    // Open takes no tab here, so the page is changed on the window it returns.
    Open<UIWindowHelp>()->TabChange(tab);
}

// clang-format off
const WindowSamples kSamples("Menus", {
    {"UIWindowMenu", "a new player", BackKey::Closes, [] { OpenMenuAfter(10003); }},
    {"UIWindowMenu", "all is open", BackKey::Closes, [] { OpenMenuAfter(10020); }},
    {"UIWindowMyProfile", "", BackKey::Closes, [] { Open<UIWindowMyProfile>(); }},
    {"UIWindowMyProfileImage", "", BackKey::Closes, [] { Open<UIWindowMyProfileImage>(); }},
    {"UINicknamePopup", "", BackKey::Closes, [] { Open<UINicknamePopup>(); }},
    {"UIOptionPopup", "settings", BackKey::Closes, [] { OpenOptions({"settings"}); }},
    {"UIOptionPopup", "languages", BackKey::Stays, [] { OpenOptions({"settings", "language"}); }},
    {"UIOptionPopup", "support", BackKey::Closes, [] { OpenOptions({"support"}); }},
    {"UITimeZonePopup", "", BackKey::Closes, OpenTimeZone},
    {"UIAssetInfoPopup", "", BackKey::Closes, [] { Open<UIAssetInfoPopup>()->SetAssetInfo(1335, 1300); }},
    {"UIServiceCenterPopup", "", BackKey::Closes, [] { Open<UIServiceCenterPopup>(); }},
    {"UIBoardWindow", "", BackKey::Closes, OpenBoard},
    {"UIWebviewWindow", "the page doesn't come", BackKey::Closes, [] { Open<UIWebviewWindow>({"http://127.0.0.1:1/"}); }},
    {"UIWindowHelp", "residents", BackKey::Closes, [] { OpenHelp(HelpTab::VERIROD); }},
    {"UIWindowHelp", "stars", BackKey::Closes, [] { OpenHelp(HelpTab::STAR); }},
    {"UIWindowHelp", "gold", BackKey::Closes, [] { OpenHelp(HelpTab::GOLD); }},
    {"UIWindowHelp", "homes and food", BackKey::Closes, [] { OpenHelp(HelpTab::HOUSE_FOOD); }},
    {"UIWindowHelp", "ailments", BackKey::Closes, [] { OpenHelp(HelpTab::DEBUFF); }},
});
// clang-format on

} // namespace
} // namespace gallery
