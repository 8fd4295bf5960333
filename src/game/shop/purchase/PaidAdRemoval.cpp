/*
 * Finds paid letters of one item in the mailbox, opens them without the player's doing, and then
 * sets the mail badge and shows a toast. The list comes either from the silent request here or
 * from a caller that already has one.
 */
#include "game/shop/purchase/PaidAdRemoval.h"

#include "game/net/requests/MailRequests.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr float kToastSeconds = 3; ///< It often comes while the lobby fades in.

} // namespace

void LookForPaidAdRemoval() {
    RequestMailsInSilence([](const RSCallBackData<RSMailListPacketBody>& answer) {
        if (answer.success) OpenPaidAdRemoval(answer.body->mails);
    });
}

void OpenPaidAdRemoval(const std::vector<Mail>& mailbox) {
    CachingManager& save = *CachingManager::Instance();
    std::vector<Mail> paid = mailbox;
    // What remains is of the right item, was paid for, and has not been opened according to the
    // save.
    std::erase_if(paid, [&](const Mail& mail) {
        return mail.itemId != Settings().adRemove || mail.paidQty <= 0 || save.HasOpenedMail(mail.id);
    });
    if (paid.empty()) return;
    for (const Mail& mail : paid) {
        if (save.GetMailFindIndex(mail.id).id == 0) save.AddMail(mail);
    }
    // Counted after the loop, when the paid letters are in the save too; earlier the subtraction
    // could wrap below zero. With 5 letters of which 2 are paid, 3 others are known: 4 left
    // afterwards light the badge, 3 leave it as it is, and 0 clear it.
    const size_t others = save.GetMailList().size() - paid.size();
    RequestMailOpenInSilence(std::move(paid), [others](const RSCallBackData<RSMailOpenPacketBody>& answer) {
        if (!answer.success || answer.body->openMails.empty()) return;
        MailBadge::Renew(answer.body->mails.size(), others);
        const auto item = TableStore::GetNullableData<ItemTable>(Settings().adRemove);
        if (item) UIWindowToast::Open(item->desc, kToastSeconds);
    });
}

} // namespace game
