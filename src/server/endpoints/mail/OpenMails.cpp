#include "engine/core/Text.h"
#include "game/protocol/MailBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"

namespace server {
namespace {

/// The game copies its stages into this tab only for an upload, so those that come with a mail may be out of date.
void TakeStars(StarTabData& stored, const StarTabData& sent) {
    stored.star = sent.star;
    stored.finalStage = std::max(stored.finalStage, sent.finalStage);
    stored.rewardedStage = std::max(stored.rewardedStage, sent.rewardedStage);
}

/// A package's mail grants nothing, and gives way to one mail for each of its items. It is gone for good. Should it
/// come back with a backup, its items get the same ids again, so that nobody has them twice.
int64_t IdInPackage(int64_t parcelId, size_t place) {
    constexpr int64_t kIdsInSecond = 1'000'000'000;
    const auto drawn = static_cast<int64_t>(Random(static_cast<uint64_t>(parcelId)).Next() % kIdsInSecond);
    return parcelId - parcelId % kIdsInSecond + (drawn + static_cast<int64_t>(place)) % kIdsInSecond;
}

void Unpack(Call& call, const Mail& parcel, const PackageTable& package) {
    call.store.DeleteMail(call.account.userKey, parcel.id);
    for (size_t i = 0; i < package.content.size() && i < package.count.size(); ++i) {
        Mail mail = parcel;
        mail.id = IdInPackage(parcel.id, i);
        mail.itemId = package.content[i];
        mail.quantity = static_cast<int>(package.count[i] * parcel.quantity);
        mail.paidQty = package.count[i] * parcel.paidQty;
        mail.arrived = call.now;
        call.store.AddMail(call.account.userKey, mail);
    }
}

/// The request carries the player's totals with the goods of all its mails, so it opens all of them or none.
Answer<RSMailOpenPacketBody> OpenMails(Call& call, const RQMailOpenPacketBody& request) {
    if (request.mails.empty()) return ResponseError::MAIL_EXPIRED;

    RSMailOpenPacketBody answer;
    std::optional<std::vector<int64_t>> opened = request.openedMails;
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        for (const std::string& idText : request.mails) {
            const std::optional<int64_t> id = ParseNumber<int64_t>(idText);
            const std::optional<Mail> mail =
                id ? call.store.OpenMail(call.account.userKey, *id, call.now) : std::nullopt;
            if (!mail) return ResponseError::MAIL_EXPIRED;
            // It would turn into nothing, so it stays in the mailbox until the content is mended.
            if (!call.catalogue.CanGive(mail->itemId)) return ResponseError::NO_PRODUCT;
            if (const PackageTable* package = call.catalogue.PackageOf(mail->itemId)) Unpack(call, *mail, *package);
            else if (opened) opened->push_back(*id);
            answer.openMails.push_back(mail->id);
        }
        if (opened) {
            std::ranges::sort(*opened);
            call.store.SetOpenedMails(call.account.userKey, *opened, call.now);
        }
        Replace(tabs.gold, request.gold);
        Replace(tabs.diamond, request.diamond);
        Replace(tabs.heart, request.heart);
        if (request.star) TakeStars(tabs.star, *request.star);
        MergeItems(tabs, request.items);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;

    answer.mails = call.store.Mailbox(call.account.userKey, call.now);
    answer.count = static_cast<int>(answer.mails.size());
    return answer;
}

const Endpoint kEndpoint(OpenMails, Access::Change);

} // namespace
} // namespace server
