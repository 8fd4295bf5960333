/*
 * Links window classes with the rows that name their templates, in both directions.
 * `UIManager::Open` starts from a class and goes by its name to an id and on to the row, while
 * `UIManager::PreLoading` starts from a row and goes by its id to a class name and on to the
 * class. Both directions search the one constant table from the front, so nothing has to be set up
 * before the first call, and no state changes afterwards.
 */
#include "game/ui/windows/UIResource.h"

#include "game/tables/lookups/WindowTables.h"
#include "game/tables/rows/WindowRows.h"

#include <algorithm>

namespace game::UIResource {
namespace {

// A new window needs a line here and a row with the same id in the table that `WindowTables`
// reads. The names are plain text that the compiler doesn't compare with the classes, so they must
// match letter for letter, odd spellings such as `UIWindowDialogStageEventCacel` included. After
// renaming a class without its line, `GetPrefabData` finds nothing and `Open` reports that the
// window can't open. Gaps between ids are fine.
constexpr Entry kWindows[] = {
    // General. Below 30000 the templates are built in, and open before any package is there.
    {10000, "UIWindowFade"},
    {10001, "UIWindowDialogCommon"},
    {10002, "UIWindowToast"},
    {10004, "UIAccountRecoverPopup"},
    {10005, "UIWindowToastLogin"},
    {10006, "UINetworkErrorPopup"},
    {10007, "UIAccountLoadChoicePopup"},
    {10008, "UIAccountLoadLinkPopup"},
    {10009, "UIAccountLoadCheckPopup"},
    {10010, "UILogOutPopup"},
    {10011, "UICommonPopupTwoButton"},
    {10012, "UICommonPopup"},
    {10013, "UIAccountLoadSavePopup"},
    {10014, "UIAccountLoadRelinkPopup"},
    {10015, "UIAccountLoadChangePopup"},
    {10016, "UISaveChoicePopup"},

    // Splash, login and loading
    {20000, "UIWindowSplash"},
    {20001, "UIWindowLogin"},
    {20003, "UIWindowLoading"},
    {20004, "UIWindowDialogUpdate"},
    {20005, "UIWindowSceneLoading"},
    {20006, "UIWindowGameTesterLogin"},
    {20008, "UITermsOfServicePopup"},
    {20009, "UISignInStandIn"},

    // Lobby and town
    {30000, "UIOptionPopup"},
    {30001, "UIWindowTopWidget"},
    {30003, "UIWindowLobby"},
    {30006, "UIWindowMail"},
    {30007, "UIWindowQuest"},
    {30008, "UIWindowShop"},
    {30012, "UIWindowAttendance"},
    {30013, "UIWindowStageReady"},
    {30015, "UIWindowStageChallenge"},
    {30016, "UIWindowStoryLobby"},
    {30017, "UIChallengeRewardPopUp"},
    {30018, "UIWebviewWindow"},
    {30019, "UIWindowLackPiece"},
    {30020, "UIBoardWindow"},
    {30022, "UIShopBuyPopup"},
    {30024, "UIRewardTallPopUp"},
    {30025, "UIRewardSinglePopUp"},
    {30027, "UINicknamePopup"},
    {30031, "UIServiceCenterPopup"},
    {30032, "UIAssetInfoPopup"},
    {30033, "UIEventRunPopup"},
    {30034, "UIEventBoosterPopup"},
    {30035, "UIEventBombPopup"},
    {30036, "UIEventBingoPopup"},
    {30040, "UIWindowDialogStageEventCacel"},
    {30041, "UIWindowDialogAppraise"},
    {30042, "UIWindowDialogReview"},
    {30046, "UICouponPopup"},
    {30047, "UIStoreStandIn"},
    {30049, "UIWindowBattlePass"},
    {30050, "UITimeZonePopup"},
    {30051, "UIPackageItemExplainPopup"},
    {30055, "UIWindowLobbyUIOff"},
    {30056, "UIEventWakePopup"},
    {30057, "UIEventWakeRewardPopup"},
    {30058, "UIEventRewardPopup"},
    {30059, "UIEventRoulettePopup"},
    {30060, "UIEventRouletteTicketPopup"},
    {30061, "UIEventMarblePopup"},
    {30062, "UIEventMarbleDiceTicketPopup"},
    {30063, "UIEventFortunePopup"},
    {30064, "UIEventFortuneRewardPopup"},
    {30065, "UIEventCapsulePopup"},
    {30066, "UIEventCapsuleRewardPopup"},
    {30067, "UIEventFloristPopup"},
    {30068, "UIAdLoadingPopup"},
    {30069, "UIEventMagicpotPopup"},
    {30070, "UIEventMagicpotGachaWindow"},
    {30071, "UIEventTreasurePopup"},
    {30072, "UIEventWafflePopup"},
    {30073, "UIEventNightShiftPopup"},
    {30074, "UIWindowMenu"},
    {30075, "UIBoxRewardPopup"},
    {30076, "UITreasureRewardPopup"},
    {30077, "UIAccountConnectPopup"},
    {30079, "UIGetMedalExplainPopup"},
    {30080, "UIWindowShopBeginnerPackage"},
    {30200, "UIWindowStageReadyShop"},
    {30201, "UIWindowMyProfile"},
    {30202, "UIWindowMyProfileImage"},
    {30206, "UIWindowShopAdRemove"},
    {30207, "UIWindowBuild"},
    {30208, "UIWindowBuildButton"},
    {30209, "UIWindowBuildInfo"},
    {30212, "UIWindowBuildLockInfoPopup"},
    {30213, "UIWindowShopBuild"},
    {30214, "UIWindowBuildMove"},
    {30215, "UICommonGoodsPopup"},
    {30216, "UIWindowVerirodDebuff"},
    {30217, "UIWindowStarCollection"},
    {30218, "UIWindowVessels"},
    {30219, "UIRewardVessels"},
    {30220, "UIWindowHelp"},
    {30221, "UIGachaProbabilityPopup"},
    {30222, "UIVeriRodCostumePopup"},
    {30290, "UIAdStandIn"},

    // Friends and guilds
    {30300, "UIWindowFriend"},
    {30301, "UIUserInfoPopup"},
    {30310, "UIWindowGuild"},
    {30312, "UIGuildChatPopup"},
    {30313, "UIGuildCreatePopup"},
    {30314, "UIGuildInfoPopup"},
    {30315, "UIGuildInviteMailPopup"},
    {30316, "UIGuildInvitePopup"},
    {30317, "UIGuildManagementPopup"},
    {30318, "UIGuildNameChangePopup"},
    {30319, "UIGuildRaidRankingRewardInfoPopup"},
    {30320, "UIGuildRaidRecordPopup"},
    {30321, "UIGuildRaidRulePopup"},
    {30322, "UIGuildSettingPopup"},
    {30323, "UIWindowGuild_BadgeList"},

    // Stage
    {40001, "UISkillCastingWindow"},
    {40002, "UISkillDirectingWindow"},
    {40003, "UIStageInputLock"},
    {40004, "UIStagePausePopup"},
    {40005, "UIMissionAlarmPopup"},
    {40006, "UIRegenLevelPopup"},
    {40007, "UIStageAwardPopup"},
    {40008, "UIMissionContinuePopup"},
    {40009, "UIWindowStageScreen"},
    {40010, "UIWindowGameResultNormal"},
    {40011, "UIWindowStageText"},
    {40012, "UISkillTargetingWindow"},
    {40013, "UIStageEventBoosterPopup"},
    {40014, "UIStageSkillItemBoosterPopup"},
    {40015, "UITutorialList"},
    {40016, "UIMissionFailedPopup"},
    {40017, "UIWindowGameResult"},
    {40018, "UIWindowGameResultChallenge"},
    {40200, "UIWindowStageItemShop"},

    // Tutorials
    {50001, "TutorialStep1"},
    {50002, "TutorialStep2"},
    {50003, "TutorialStep3"},
    {50004, "NewFriend"},
    {50005, "FirstFriend"},
    {50050, "IngameTutorial1"},
    {50051, "IngameTutorial2"},
    {50052, "IngameTutorial3"},
    {50053, "IngameTutorial4"},
    {50054, "IngameTutorial5"},
    {50055, "IngameTutorial6"},
    {50100, "TutorialInGame"},
};
// The search looks for the first neighbours where the left id is greater than or equal to the
// right one, and reaching the end means that there are none. So 10002 followed by 10004 passes,
// while 10004 followed by 10004 or by 10002 stops the build. Ascending order also rules out equal
// ids further apart. Names are not checked: if a class stood on two lines, `GetPrefabData` would
// use the first, though `GetResourceType` would know both ids.
static_assert(std::ranges::adjacent_find(kWindows, std::greater_equal(), &Entry::id) == std::end(kWindows),
              "each window needs an id of its own, in ascending order");

} // namespace

// The span views the constant table itself, so it stays valid for the whole run and callers may
// keep it.
std::span<const Entry> Entries() {
    return kWindows;
}

// For `UIWindowShop` this finds the line with id 30008 and asks the tables for that row. The name
// is compared as a whole, without looking at base classes. A class without a line gives an empty
// row, which callers must test before use, as `Open` does.
RowRef<iUIPrefab> GetPrefabData(const TypeInfo& windowClass) {
    const Entry* entry = std::ranges::find(kWindows, windowClass.name, &Entry::className);
    return entry == std::end(kWindows) ? RowRef<iUIPrefab>() : WindowTables::GetPrefabData(entry->id);
}

// The way back: 30008 gives the name `UIWindowShop`, which `FindType` turns into the class. An id
// without a line, such as 10003, gives null before any class is looked up, and `PreLoading` then
// builds nothing.
const TypeInfo* GetResourceType(int id) {
    const Entry* entry = std::ranges::find(kWindows, id, &Entry::id);
    return entry == std::end(kWindows) ? nullptr : FindType(entry->className);
}

} // namespace game::UIResource
