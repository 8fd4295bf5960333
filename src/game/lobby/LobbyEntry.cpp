#include "game/lobby/LobbyEntry.h"

#include "engine/device/Input.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/analytics/LogManager.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/frame/SystemManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/help/UIBoardWindow.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/net/requests/MailRequests.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/social/mail/NewMails.h"
#include "game/town/model/WorldManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

/// What must not happen at every entry. It lasts for one run of the game.
struct Greeted : Singleton<Greeted> {
    bool hasCheckedDisk = false;
    bool hasGiftToday = false; ///< In this round. The notice board comes only after the daily gift.
    int boardDay = 0;          ///< When the notice board had its turn, as a `DayExpire`.
    int64_t presentMailId = 0;
};

// Each greeting opens its window if that is due, and answers it; otherwise null.

UIBaseWindow* LobbyEnterCanShowReturnGiftUI() {
    LogManager::SendOnce("A591_ReturnChk");
    const AttendanceCache& attendance = CachingManager::Instance()->GameCache().userCache.attend;
    const RewardItem gift{.itemId = attendance.giftItem, .quantity = attendance.giftCount};
    if (gift.itemId <= 0 || gift.quantity <= 0) return nullptr;

    CachingManager::Instance()->GiftClear();
    MailBadge::Set(true);
    // The popup only announces the gift: the server has sent its goods as a mail.
    const UIRewardPopUpData record{.mRewards = {gift},
                                   .mCloseCallback = [] { UIEvent::Invoke<EventGoodsChange>(); },
                                   .mStringKey = static_cast<int>(TextId::WelcomeBack),
                                   .mMailbox = std::string(TextTables::GetText(TextId::FindInMailbox))};
    return UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>(
        record, {.layer = SortingLayerType::Middle, .order = LayerInOrderType::Front});
}

UIBaseWindow* LobbyEnterCanShowAttendanceUI() {
    LogManager::SendOnce("A592_AttendanceChk");
    const bool isDue = CachingManager::Instance()->IsLoginRewardWaiting();
    Greeted::Instance()->hasGiftToday = isDue;
    auto* calendar = isDue ? UIManager::Instance()->OpenModalWindow<UIWindowAttendance>() : nullptr;
    if (!calendar) return nullptr;
    calendar->CloseAfterGift();
    // Opening it has taken the gift, and nobody may be there to tap, after which it would be sent.
    SaveSync::RequestUploadDeeds();
    return calendar;
}

UIBaseWindow* LobbyEnterCanShowBoardUI() {
    if (!Greeted::Instance()->hasGiftToday) return nullptr;
    LogManager::SendOnce("A593_NoticeChk");
    const int today = TimeManager::Instance()->DayExpire();
    const bool isDue = GameAccountManager::IsLogging() && std::exchange(Greeted::Instance()->boardDay, today) != today;
    return isDue ? UIBoardWindow::Open() : nullptr;
}

UIBaseWindow* LobbyShowBeginnerPackagePopup() {
    if (!IsBeginnerPackageShowPopup()) return nullptr;
    return UIManager::Instance()->OpenModalWindow<UIWindowShopBeginnerPackage>();
}

UIBaseWindow* LobbyShortageMemoryNoticePopup() {
    LogManager::SendOnce("A597_DiskChk");
    if (std::exchange(Greeted::Instance()->hasCheckedDisk, true)) return nullptr;
    const std::optional<int64_t> freeMegabytes = SystemManager::GetFreeSpace();
    const bool isDue = freeMegabytes && *freeMegabytes < Settings().checkDisk;
    return isDue ? UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::StorageLow) : nullptr;
}

/// Its window waits for the server, so no other can follow it.
UIBaseWindow* LobbyGetPresentHeart() {
    LogManager::SendOnce("A598_UnlimitedHeartChk");
    CachingManager& save = *CachingManager::Instance();
    const RSLoginPacketBody* login = GameAccountManager::Instance()->LoginResponseData();
    if (!login || !login->mailData || login->mailData->id < 1) return nullptr;
    if (save.GetBestStageNormal() < Settings().presentStartLevel || save.IsUseHeartPeriod()) return nullptr;
    const Mail& present = *login->mailData;
    if (std::exchange(Greeted::Instance()->presentMailId, present.id) == present.id) return nullptr;

    save.AddMail(present);
    RequestMailOpen({present}, [](const RSCallBackData<RSMailOpenPacketBody>& answer) {
        const bool isInLobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Skip) != nullptr;
        if (answer.success && isInLobby) UIUtils::ShowRewards(answer.body->rewardItems);
    });
    return nullptr;
}

/// After the present, which would count as news.
UIBaseWindow* LobbyLookForNewMails() {
    LookForNewMails();
    return nullptr;
}

/// After the return gift, in this order.
constexpr UIBaseWindow* (*kGreetings[])() = {
    LobbyEnterCanShowAttendanceUI,  LobbyEnterCanShowBoardUI, LobbyShowBeginnerPackagePopup,
    LobbyShortageMemoryNoticePopup, LobbyGetPresentHeart,     LobbyLookForNewMails,
};

/// Goes on whenever the window of a greeting has gone.
void GreetFrom(size_t place) {
    for (; place < std::size(kGreetings); ++place) {
        if (UIBaseWindow* shown = kGreetings[place]())
            return shown->SetInActiveCallBack([next = place + 1] { GreetFrom(next); });
    }
}

/// Nothing opens over another window, or under a finger.
bool IsLookingAtLobby() {
    const UIManager& windows = *UIManager::Instance();
    return Input::Get().Touches().empty() && dynamic_cast<UIWindowLobby*>(windows.GetTopUI()) &&
           !windows.FindUIWindow<UINetworkErrorPopup>(Inactive::Skip);
}

/// Those who were away for long are welcomed at once, all others after a look at the lobby. Whoever has opened a window
/// meanwhile, say that of the next stage, is greeted after it.
Routine GreetOnce() {
    if (UIBaseWindow* welcome = LobbyEnterCanShowReturnGiftUI()) {
        welcome->SetInActiveCallBack([] { GreetFrom(0); });
        co_return;
    }
    constexpr float kLookSeconds = 0.2f;
    co_await Seconds(kLookSeconds, Time::Real);
    co_await Until(IsLookingAtLobby);
    GreetFrom(0);
}

/// After a sleep the login comes first. It may bring a gift, or the news that the player has gone on at another device,
/// whose game then takes the place of this one: nothing may be won here before that. Whoever is on their way out isn't
/// called back.
Routine NextDay() {
    constexpr float kLongestLogin = 10;
    co_await Until(
        [today = TimeManager::Instance()->DayExpire()] { return TimeManager::Instance()->DayExpire() != today; });
    co_await Until([latest = Clock::Get().After(kLongestLogin, Time::Real)]() mutable {
        const bool isInStep = GameAccountManager::IsLogging() && !WebManager::Instance()->HasRequests();
        if (isInStep) latest = Clock::Get().After(kLongestLogin, Time::Real);
        return (isInStep || Clock::Get().Reached(latest)) && IsLookingAtLobby() && !UIFade::FeadIsPlaying();
    });
}

/// Whoever stays in the lobby is greeted again on each new day.
Routine GreetEachDay() {
    for (;;) {
        co_await GreetOnce();
        co_await NextDay();
        CachingManager::Instance()->ChallengeInfoExpireRefrsh(); // The week may have ended, too.
    }
}

/// The greetings end with the lobby window, so that none follows the player into a stage.
void Greet() {
    if (auto* lobby = UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Skip))
        lobby->StartRoutine(GreetEachDay());
}

} // namespace

void LobbyEnterShowUI() {
    const Ailing ailing = WorldManager::Instance()->IsExistDebuffPim() ? Ailing::Yes : Ailing::No;
    TutorialManager::Instance()->RunLobbyTutorial(ailing, UIUtils::IsNoticeLobbyOpen() ? Greet : nullptr);
}

} // namespace game
