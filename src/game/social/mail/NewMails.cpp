#include "game/social/mail/NewMails.h"

#include "engine/core/Clock.h"
#include "game/frame/LoginState.h"
#include "game/frame/Singleton.h"
#include "game/net/WebManager.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/shop/purchase/PaidAdRemoval.h"

namespace game {
namespace {

struct LastLook : Singleton<LastLook> {
    int64_t time = 0; ///< By the device's date, which goes on while it sleeps.
};

/// Not if the date has been set back since.
bool HasJustLooked() {
    constexpr int64_t kSecondsBetweenLooks = 60;
    const int64_t since = Clock::Get().UtcSeconds() - LastLook::Instance()->time;
    return since >= 0 && since < kSecondsBetweenLooks;
}

/// The saved mailbox is as the player has last seen it.
bool IsNew(const Mail& mail) {
    const CachingManager& save = *CachingManager::Instance();
    return save.GetMailFindIndex(mail.id).id == 0 && !save.HasOpenedMail(mail.id);
}

} // namespace

void LookForNewMails() {
    const bool isOnline = LoginState::Current().hasSession && WebManager::IsConnectServer();
    if (!isOnline || HasJustLooked()) return;
    const Sent sent = RequestMailsInSilence([](const RSCallBackData<RSMailListPacketBody>& answer) {
        if (!answer.success) return;
        OpenPaidAdRemoval(answer.body->mails); // So these are no news.
        if (std::ranges::any_of(answer.body->mails, IsNew)) MailBadge::Set(true);
    });
    if (sent == Sent::Yes) LastLook::Instance()->time = Clock::Get().UtcSeconds();
}

} // namespace game
