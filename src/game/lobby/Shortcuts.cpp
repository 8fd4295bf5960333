/*
 * Opens the screen that a shortcut stands for. The overload for text parses the name and hands the
 * result to the one for the enum, whose switch picks an opener, and a target without a case is
 * tried as a timed event. Several openers test the progress gate themselves and answer with a
 * toast while it is shut.
 */
#include "game/lobby/Shortcuts.h"

#include "game/account/SendLoginScene.h"
#include "game/events/EventKinds.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/events/battlepass/UIWindowBattlePass.h"
#include "game/events/quests/UIWindowQuest.h"
#include "game/frame/EnumUtil.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/shop/CreateShopUI.h"
#include "game/social/friends/UIWindowFriend.h"
#include "game/social/mail/UIWindowMail.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ShopRows.h"
#include "game/town/windows/UIWindowVessels.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game::UIUtils {
namespace {

void OpenQuests() {
    if (IsNoticeLobbyOpen()) UIManager::Instance()->OpenModalWindow<UIWindowQuest>();
    else UIWindowToast::Open(TextId::NotOpenYet);
}

void CreateAttendanceUI() {
    if (IsNoticeLobbyOpen()) UIManager::Instance()->OpenModalWindow<UIWindowAttendance>();
    else UIWindowToast::Open(TextId::NotOpenYet);
}

void OpenBattlePass() {
    // The window opens only once the season is known. Otherwise CheckSession is given this same
    // function as its callback.
    const bool isMonthKnown = CachingManager::Instance()->PlayPassSeasonRefrsh();
    if (isMonthKnown) UIManager::Instance()->OpenModalWindow<UIWindowBattlePass>();
    else CheckSession(OpenBattlePass);
}

void CreateVesselsUI() {
    if (!IsNoticeLobbyOpen()) return ShowActiveExplain();
    UIManager::Instance()->OpenModalWindow<UIWindowVessels>();
}

/// The timed event of that name, if there is one.
void CreateEventUI(Shortcuts name) {
    // The two enums are joined by their members' names, so an event and its shortcut must be spelt
    // alike. An unknown event ends before the gate is tested, and so without a toast.
    const auto event = ToEnum<LimitedEvent>(EnumName(name));
    if (!FindEventKind(event)) return;
    if (!IsNoticeLobbyOpen()) return ShowActiveExplain();
    OpenEventPopup(event);
}

void OpenNextStage() {
    // The lobby may be inactive behind another window, so those are searched as well.
    if (auto* lobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Include)) lobby->OnBestStage();
}

} // namespace

void ShortcutsUI(Shortcuts target) {
    using enum Shortcuts;
    switch (target) {
    case SHOP_CHAR: return CreateShopUI(ShopTabTalbeType::Characters);
    case SHOP_GOLD: return CreateShopUI(ShopTabTalbeType::Gold);
    case SHOP_DIA: return CreateShopUI(ShopTabTalbeType::Diamond);
    case SHOP_PACKAGE: return CreateShopUI(ShopTabTalbeType::Package);
    case SHOP_HEART: return CreateShopUI(ShopTabTalbeType::Heart);
    case SHOP_COSTUME: return CreateShopUI(ShopTabTalbeType::Costume);
    case GACHA: return CreateLobbyShopUI(ShopTabTalbeType::Costume);
    case FRIEND: return CreateFriendUI();
    case MAIL: return OpenMailbox();
    case BATTLEPASS: return OpenBattlePass();
    case DAILYQUEST:
    case QUEST: return OpenQuests();
    case ATTENDANCE: return CreateAttendanceUI();
    case VESSELS: return CreateVesselsUI();
    case STAGE: return OpenNextStage();
    default: return CreateEventUI(target);
    }
}

void ShortcutsUI(std::string_view name) {
    if (const auto target = EnumUtil::TryParse<Shortcuts>(name, LetterCase::Exact)) ShortcutsUI(*target);
}

void ShowActiveExplain() {
    // The stage after the one in the settings is named: a setting of 9 converts index 10.
    const int stageNumber = CachingManager::ConvertStageNum(Settings().noticeLobbyOpen + 1);
    UIWindowToast::Open(FilledText(TextId::OpensAfterStage, stageNumber));
}

} // namespace game::UIUtils
