/*
 * Shows the saved mailbox and collects what is in it. A row's tap arrives in OnReceiveItem, which
 * goes on to OpenInvitation or Open, while the button for all calls Open with many mails at once.
 * Between sending and the answer mAwaitsAnswer blocks further taking. Rows know their mails by
 * position in the saved list, so RefreshMail has to follow each change to that list.
 */
#include "game/social/mail/UIWindowMail.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "game/account/SendLoginScene.h"
#include "game/assets/SoundManager.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/TimeManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WhileBusy.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/scenes/IfStillHere.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/invite/UIGuildInviteMailPopup.h"
#include "game/social/mail/UIScrollItemMail.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kEnvelopeSound = 29000;

// The save's own list and no copy: sorting it also changes which mail a row finds at its index.
std::vector<Mail>& SavedMails() {
    return CachingManager::Instance()->GetMailList();
}

void MailSort(std::vector<Mail>& mails, MailOrder order) {
    const auto place = [order](const Mail& mail) {
        // Sorted upwards, so newest first needs the negative: arrivals 100 and 200 become -100 and
        // -200, and 200 leads. At equal times the higher itemId comes first.
        return std::pair(order == MailOrder::NewestFirst ? -mail.arrived : mail.expire, -mail.itemId);
    };
    // Stable, so mails that are equal in both keep their places from one refresh to the next.
    std::ranges::stable_sort(mails, {}, place);
}

} // namespace

DESCRIBE(UIWindowMail) {
    FIELD(mMailScrollList);
    FIELD(mSortToggles);
    FIELD(mAllReceiveEnable);
    FIELD(mAllReceiveDisable);
    FIELD(mMailEmptyDescription);
    OPERATION(OnSortToggleChange);
    OPERATION(OnAllReceiveItem);
}

MailOrder UIWindowMail::MailSortType() {
    // 0 is also the default, so a player who never chose sees the newest first.
    const bool isNewestFirst = LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_SETTING_MAIL_SORT, 0) == 0;
    return isNewestFirst ? MailOrder::NewestFirst : MailOrder::SoonestExpiryFirst;
}

void UIWindowMail::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    // Done once per window: a callback that is set shows that the list is initialised.
    if (!mMailScrollList->OnUpdateItem) {
        mMailScrollList->OnUpdateItem = [this](int index, SceneObject& row) {
            row.Get<UIScrollItemMail>().SetInfo(index, [this](int taken) { OnReceiveItem(taken); });
        };
        mMailScrollList->Init(0);
    }
    // Should the toggles report this selection, OnSortToggleChange finds the order unchanged and
    // returns.
    mSortToggles->Select(static_cast<int>(MailSortType()));
    RefreshMail();
    MailBadge::Set(false);
}

void UIWindowMail::Update() {
    UIBasePopup::Update();
    if (mMailScrollList->GetItemCount() != std::ssize(SavedMails())) RefreshMail(); // Some open by themselves.
    const int64_t minute = TimeManager::Now() / 60;
    // The exchange stores the new minute and yields the old one, so rows are refilled once a
    // minute: at 119 seconds it is minute 1, at 120 minute 2. RefreshMail would also reset the
    // list, which the passing of time doesn't call for.
    if (std::exchange(mShownMinute, minute) != minute) mMailScrollList->Refresh(KeepInBounds::Yes);
}

void UIWindowMail::RefreshMail() {
    std::vector<Mail>& mails = SavedMails();
    MailSort(mails, MailSortType());
    mMailEmptyDescription->SetActive(mails.empty());
    mAllReceiveEnable->SetActive(!mails.empty());
    mAllReceiveDisable->SetActive(mails.empty());
    mMailScrollList->SetItemCount(static_cast<int>(mails.size()), Refill::Now);
    mMailScrollList->Reset();
}

void UIWindowMail::OnSortToggleChange(int order) {
    if (order == static_cast<int>(MailSortType())) return;
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_MAIL_SORT, order);
    RefreshMail();
}

void UIWindowMail::OnReceiveItem(int index) {
    // The list may have become shorter since the row was filled, so the index is checked against
    // it as it is now.
    if (mAwaitsAnswer || index < 0 || index >= std::ssize(SavedMails())) return;
    const Mail mail = SavedMails()[index];
    // A mail is already too old in the very second it expires.
    if (TimeManager::Now() >= mail.expire) {
        UIWindowToast::Open(TextId::MailTooOld);
    } else if (MailType{mail.type} == MailType::INVITE_GUILD) {
        // Invitations branch off before the goods are looked at, as they bring none.
        OpenInvitation(mail.id);
    } else if (GoodsType{mail.itemId} != GoodsType::Heart || UIUtils::IsRecivedHeart(mail.quantity)) {
        Open({mail});
    }
}

/// The server gives it once, so it is gone from the list afterwards.
void UIWindowMail::OpenInvitation(int64_t mailId) {
    // The window may be gone when the answer comes, hence the reference that can be tested. The
    // invitation is shown even then, as it couldn't be fetched a second time.
    const auto onAnswer = [window = Ref(this)](const RSCallBackData<RSGuildInviteInfoPacketBody>& answer) {
        if (window) {
            window->mAwaitsAnswer = false;
            window->RefreshMail();
        }
        if (!answer.success) return;
        // The request can succeed without a guild in the answer, which is reported as not found.
        if (!answer.body->departmentData) UIUtils::WebErrPopup(ResponseError::GUILD_NOT_FOUND);
        else
            UIManager::Instance()->OpenModalWindow<UIGuildInviteMailPopup>(
                {*answer.body->departmentData, answer.body->name});
    };
    // True only if the request went out. Otherwise no answer would come to reset it, and the
    // mailbox would stay blocked.
    mAwaitsAnswer = RequestGuildInviteInfo(mailId, onAnswer) == Sent::Yes;
}

void UIWindowMail::OnAllReceiveItem() {
    if (mAwaitsAnswer) return;
    std::vector<Mail> mails = SavedMails();
    // Works on a copy, so mails that can't be taken now stay in the save.
    std::erase_if(mails, [](const Mail& mail) { return !UIUtils::IsRecived(mail.itemId); });
    if (mails.empty()) UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::NothingToCollect);
    else Open(std::move(mails));
}

void UIWindowMail::Open(std::vector<Mail> mails) {
    // Keeps its own copy of the mails for a second try, and drops it if the window has been closed
    // in the meantime.
    const auto openLater = [window = Ref(this), mails] {
        if (window && !window->IsClose()) window->Open(mails);
    };
    if (!CheckSession(openLater)) return;
    // Counted before the mails are moved into the request: with 10 saved and 3 to open, others is
    // 7.
    const auto onAnswer = [window = Ref(this), others = SavedMails().size() - mails.size()](
                              const RSCallBackData<RSMailOpenPacketBody>& answer) {
        // A package has left a letter for each of its goods: whoever doesn't take them now is told of them.
        if (answer.success) MailBadge::Renew(answer.body->mails.size(), others);
        if (window) window->MailOpenCallback(answer);
    };
    mAwaitsAnswer = WhileBusy(std::bind_front(RequestMailOpen, std::move(mails)), onAnswer) == Sent::Yes;
    if (!mAwaitsAnswer) UINetworkErrorPopup::OpenModal();
}

void UIWindowMail::MailOpenCallback(const RSCallBackData<RSMailOpenPacketBody>& answer) {
    // Reset before anything else, so that a skipped answer frees the mailbox too.
    mAwaitsAnswer = false;
    if (answer.IsSkipped()) return;
    if (answer.success) {
        SoundManager::PlaySound(kEnvelopeSound);
        UIUtils::ShowRewards(answer.body->rewardItems);
        return RefreshMail();
    }
    UIUtils::ShowFailure(answer.code);
    // After a failure the save may no longer match the server, so the list is fetched again before
    // it is redrawn.
    RequestMailList([window = Ref(this)](const RSCallBackData<RSMailListPacketBody>& list) {
        if (window && list.success) window->RefreshMail();
    });
}

void UIUtils::CreateMailUI() {
    UIManager& windows = *UIManager::Instance();
    if (auto* shown = windows.FindUIWindow<UIWindowMail>(Inactive::Skip)) shown->InActive();
    windows.OpenModalWindow<UIWindowMail>();
}

void UIUtils::OpenMailbox() {
    // Passes itself on, so that the tap can be carried out once there is a session.
    if (!CheckSession(OpenMailbox)) return;
    const auto open = IfStillHere([](const auto& list) {
        if (list.success) CreateMailUI();
        else ShowFailure(list.code);
    });
    WhileBusy(RequestMailList, open, kUntilItShows);
}

} // namespace game
