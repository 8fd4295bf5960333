/*
 * Compares the server's mails with those in the save and lights the badge for one that is unknown.
 * The time of the last look is shared by all calls and noted only when a request went out, so a
 * try while offline doesn't put off the next.
 */
#include "game/social/mail/NewMails.h"

#include "game/frame/LoginState.h"
#include "game/frame/Singleton.h"
#include "game/net/WebManager.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/shop/purchase/PaidAdRemoval.h"
#include "game/social/LastLook.h"

namespace game {
namespace {

constexpr int64_t kSecondsBetweenLooks = 60;

struct MailLooks : Singleton<MailLooks> {
    LastLook last;
};

/// The saved mailbox is as the player has last seen it.
bool IsNew(const Mail& mail) {
    const CachingManager& save = *CachingManager::Instance();
    // An id of 0 means the save holds no such mail. Opened mails are asked about separately, so
    // that one already taken doesn't count as new.
    return save.GetMailFindIndex(mail.id).id == 0 && !save.HasOpenedMail(mail.id);
}

} // namespace

void LookForNewMails() {
    LastLook& last = MailLooks::Instance()->last;
    const bool isOnline = LoginState::Current().hasSession && WebManager::IsConnectServer();
    if (!isOnline || last.IsWithin(kSecondsBetweenLooks)) return;
    const Sent sent = RequestMailsInSilence([](const RSCallBackData<RSMailListPacketBody>& answer) {
        if (!answer.success) return;
        OpenPaidAdRemoval(answer.body->mails); // So these are no news.
        // Only ever lights the badge. UIWindowMail puts it out, so a look without news leaves it
        // as it was.
        if (std::ranges::any_of(answer.body->mails, IsNew)) MailBadge::Set(true);
    });
    if (sent == Sent::Yes) last.Remember();
}

} // namespace game
