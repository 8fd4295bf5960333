#include "engine/core/Text.h"
#include "game/protocol/MailBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"
#include "server/Parcels.h"

namespace server {
namespace {

/// The game copies its stages into this tab only for an upload, so those that come with a mail may be out of date.
void TakeStars(StarTabData& stored, const StarTabData& sent) {
    stored.star = sent.star;
    stored.finalStage = std::max(stored.finalStage, sent.finalStage);
    stored.rewardedStage = std::max(stored.rewardedStage, sent.rewardedStage);
}

/// Adds it to those that the save knows as opened, but for a parcel, which is gone.
ResponseError Open(Call& call, int64_t id, std::optional<std::vector<int64_t>>& opened) {
    const std::optional<Mail> mail = call.store.OpenMail(call.account.userKey, id, call.now);
    if (!mail) return ResponseError::MAIL_EXPIRED;
    if (const std::optional<PackageTable> package = PackageIn(call, *mail)) Unpack(call, *mail, *package);
    else if (!call.catalogue.CanGive(mail->itemId)) return ResponseError::NO_PRODUCT;
    else if (opened) opened->push_back(id);
    return ResponseError::NONE;
}

/// The request carries the player's totals with the goods of all its mails, so it opens all of them or none. Only those
/// that would turn into nothing stay closed until the content is mended; the game's next upload takes back what the
/// totals hold of them.
Answer<RSMailOpenPacketBody> OpenMails(Call& call, const RQMailOpenPacketBody& request) {
    if (request.mails.empty()) return ResponseError::MAIL_EXPIRED;

    RSMailOpenPacketBody answer;
    std::optional<std::vector<int64_t>> opened = request.openedMails;
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        for (const std::string& idText : request.mails) {
            const int64_t id = ParseNumber<int64_t>(idText).value_or(0);
            ResponseError code{};
            call.store.Attempt([&] {
                code = Open(call, id, opened);
                return code == ResponseError::NONE;
            });
            if (code == ResponseError::NONE) answer.openMails.push_back(id);
            else if (code != ResponseError::NO_PRODUCT) return code;
        }
        if (answer.openMails.empty()) return ResponseError::NO_PRODUCT;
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

    answer.mails = ReadMailbox(call);
    answer.count = static_cast<int>(answer.mails.size());
    return answer;
}

const Endpoint kEndpoint(OpenMails, Access::Change);

} // namespace
} // namespace server
