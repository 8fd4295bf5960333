// Each step shows its popup if that is due, and calls the next step once the popup has gone, or else at once.

#include "game/lobby/LobbyEntry.h"

#include "engine/motion/Timers.h"
#include "game/account/GameAccountManager.h"
#include "game/analytics/LogManager.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/frame/SystemManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/help/UIBoardWindow.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/net/requests/MailRequests.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/town/model/WorldManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

/// What must not happen at every entry. It lasts for one run of the game.
struct Greeted : Singleton<Greeted> {
    bool hasCheckedDisk = false;
    int boardDay = 0; ///< When the notice board had its turn, as a `DayExpire`.
    int64_t presentMailId = 0;
};

const AttendanceCache& Attendance() {
    return CachingManager::Instance()->GameCache().userCache.attend;
}

void LobbyGetPresentHeart() {
    LogManager::SendOnce("A598_UnlimitedHeartChk");
    CachingManager& save = *CachingManager::Instance();
    const RSLoginPacketBody* login = GameAccountManager::Instance()->LoginResponseData();
    if (!login || !login->mailData || login->mailData->id < 1) return;
    if (save.GetBestStageNormal() < Settings().presentStartLevel || save.IsUseHeartPeriod()) return;
    const Mail& present = *login->mailData;
    if (std::exchange(Greeted::Instance()->presentMailId, present.id) == present.id) return;

    save.AddMail(present);
    RequestMailOpen({present}, [](const RSCallBackData<RSMailOpenPacketBody>& answer) {
        const bool isInLobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Skip) != nullptr;
        if (answer.success && isInLobby) UIUtils::ShowRewards(answer.body->rewardItems);
    });
}

void LobbyShortageMemoryNoticePopup() {
    LogManager::SendOnce("A597_DiskChk");
    if (std::exchange(Greeted::Instance()->hasCheckedDisk, true)) return LobbyGetPresentHeart();
    const std::optional<int64_t> freeMegabytes = SystemManager::GetFreeSpace();
    if (!freeMegabytes || *freeMegabytes >= Settings().checkDisk) return LobbyGetPresentHeart();

    const auto goOn = [](DialogButtonClickType) { LobbyGetPresentHeart(); };
    if (!UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::StorageLow, goOn))
        LobbyGetPresentHeart();
}

void LobbyShowBeginnerPackagePopup() {
    if (!IsBeginnerPackageShowPopup()) return LobbyShortageMemoryNoticePopup();
    auto* basket = UIManager::Instance()->OpenModalWindow<UIWindowShopBeginnerPackage>();
    if (basket) basket->SetInActiveCallBack(LobbyShortageMemoryNoticePopup);
    else LobbyShortageMemoryNoticePopup();
}

void LobbyEnterCanShowBoardUI() {
    LogManager::SendOnce("A593_NoticeChk");
    const int today = TimeManager::Instance()->DayExpire();
    const bool isDue = GameAccountManager::IsLogging() && std::exchange(Greeted::Instance()->boardDay, today) != today;
    if (UIBoardWindow* board = isDue ? UIBoardWindow::Open() : nullptr)
        board->SetInActiveCallBack(LobbyShowBeginnerPackagePopup);
    else LobbyShowBeginnerPackagePopup();
}

void LobbyEnterCanShowAttendanceUI() {
    LogManager::SendOnce("A592_AttendanceChk");
    if (!CachingManager::Instance()->IsLoginRewardWaiting()) return LobbyShowBeginnerPackagePopup();
    auto* gifts = UIManager::Instance()->OpenModalWindow<UIWindowAttendance>();
    if (gifts) gifts->SetInActiveCallBack(LobbyEnterCanShowBoardUI);
    else LobbyEnterCanShowBoardUI();
}

/// The wait ends with the lobby window, so that no greeting follows the player into a stage.
void DelayLobbyEnterCanShowAttendanceUI() {
    constexpr float kSeconds = 0.2f;
    if (auto* lobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Skip))
        CallLater(*lobby, kSeconds, Time::Real, LobbyEnterCanShowAttendanceUI);
}

void LobbyEnterCanShowReturnGiftUI() {
    LogManager::SendOnce("A591_ReturnChk");
    const RewardItem gift{.itemId = Attendance().giftItem, .quantity = Attendance().giftCount};
    if (gift.itemId <= 0 || gift.quantity <= 0) return DelayLobbyEnterCanShowAttendanceUI();

    CachingManager::Instance()->GiftClear();
    MailBadge::Set(true);
    // The popup only announces the gift: the server has sent its goods as a mail.
    const UIRewardPopUpData record{.mRewards = {gift},
                                   .mCloseCallback = [] { UIEvent::Invoke<EventGoodsChange>(); },
                                   .mStringKey = static_cast<int>(TextId::WelcomeBack),
                                   .mMailbox = std::string(TextTables::GetText(TextId::FindInMailbox))};
    auto* popup = UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>(
        record, {.layer = SortingLayerType::Middle, .order = LayerInOrderType::Front});
    if (popup) popup->SetInActiveCallBack(LobbyEnterCanShowAttendanceUI);
    else DelayLobbyEnterCanShowAttendanceUI();
}

} // namespace

void LobbyEnterShowUI() {
    const Ailing ailing = WorldManager::Instance()->IsExistDebuffPim() ? Ailing::Yes : Ailing::No;
    TutorialManager::Instance()->RunLobbyTutorial(ailing, UIUtils::IsNoticeLobbyOpen() ? LobbyEnterCanShowReturnGiftUI
                                                                                       : nullptr);
}

} // namespace game
