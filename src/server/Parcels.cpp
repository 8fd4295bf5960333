/*
 * Replaces a package letter by one letter for each item in it. ReadMailbox picks the letters whose
 * item the tables no longer know, PackageIn finds their content, and Unpack swaps them in the
 * store.
 */
#include "server/Parcels.h"

namespace server {
namespace {

/// A parcel is gone for good once it is unpacked. Should it come back with a backup, its items get the same ids again,
/// so that nobody has them twice.
int64_t IdInPackage(int64_t parcelId, size_t place) {
    constexpr int64_t kIdsInSecond = 1'000'000'000;
    // Only the last nine digits change, and they wrap within their block: parcel 5000000123 with
    // 999999999 drawn gives place 2 the id 5000000001. Successive places therefore never share an
    // id.
    const auto drawn = static_cast<int64_t>(Random(static_cast<uint64_t>(parcelId)).Next() % kIdsInSecond);
    return parcelId - parcelId % kIdsInSecond + (drawn + static_cast<int64_t>(place)) % kIdsInSecond;
}

} // namespace

std::optional<PackageTable> PackageIn(Call& call, const Mail& mail) {
    const Catalogue& catalogue = call.catalogue;
    const ItemTable* item = FindRow(catalogue.items, mail.itemId);
    // A known item without a package is an ordinary letter. An unknown one may still have its
    // content stored.
    if (item && item->package == 0) return std::nullopt;
    if (std::optional<PackageTable> sent = call.store.PackageIn(call.account.userKey, mail.id)) return sent;
    return catalogue.CanGive(mail.itemId) ? std::optional(*catalogue.PackageOf(mail.itemId)) : std::nullopt;
}

void Unpack(Call& call, const Mail& parcel, const PackageTable& package) {
    // Goes first, as an item's letter might draw the parcel's own id.
    call.store.DeleteMail(call.account.userKey, parcel.id);
    // Should the two lists differ in length, the shorter one decides.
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

std::vector<Mail> ReadMailbox(Call& call) {
    std::vector<Mail> mails = call.store.Mailbox(call.account.userKey, call.now);
    bool hasUnpacked = false;
    for (const Mail& mail : mails) {
        if (mail.itemId == 0 || FindRow(call.catalogue.items, mail.itemId)) continue;
        const std::optional<PackageTable> package = PackageIn(call, mail);
        if (!package) continue;
        Unpack(call, mail, *package);
        hasUnpacked = true;
    }
    // The list read above still holds the parcels, so it is read again.
    return hasUnpacked ? call.store.Mailbox(call.account.userKey, call.now) : mails;
}

} // namespace server
