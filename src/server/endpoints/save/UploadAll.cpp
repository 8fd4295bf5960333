#include "game/protocol/MailBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Names.h"

namespace server {
namespace {

/// For a player whom the server has lost, perhaps: the name that others knew.
void RestoreName(Call& call, const RQCacheUploadAllPacket& request) {
    if (!IsNameAvailable(call, request.user.name)) return;
    Account& account = call.account;
    account.name = request.user.name;
    account.nameCount = request.user.nameCnt;
    call.store.ReserveName(account.userKey, account.name);
}

/// The player has chosen this game over the one that has gone on here since the two parted. A device that still holds
/// any of that isn't behind: what it has is nowhere else, so its player must be asked too.
void ForgetOtherGame(Account& account, int64_t parting) {
    const auto last = std::ranges::find(account.formerIds, parting);
    const auto other = last == account.formerIds.end() ? account.formerIds.begin() : std::next(last);
    if (other == account.formerIds.end()) return;
    account.formerIds.erase(other, account.formerIds.end());
    account.formerDeeds.clear();
}

/// So that the server knows a copy of the device from before this upload as one that it is ahead of.
void RememberOrigin(Account& account, int64_t id) {
    if (id != 0 && std::ranges::count(account.formerIds, id) == 0) account.formerIds.push_back(id);
}

/// What was bought and not yet opened, for a server that has lost it. Whoever forges some could as well forge its goods
/// in the save. But on a shared server they can neither fill the disk, nor write an invitation to a guild, which has a
/// content.
void RestoreBoughtMails(Call& call, const RQCacheUploadAllPacket& request) {
    constexpr int64_t kMostOnShared = 1000;
    const int64_t userKey = call.account.userKey;
    const bool isShared = !call.surroundings.isBundled;
    int64_t room = isShared ? kMostOnShared - call.store.CountGoods(userKey) : std::numeric_limits<int64_t>::max();
    for (const Mail& mail : request.boughtMails) {
        const bool isBought = mail.id != 0 && mail.expire == kMailNeverExpires && (mail.content.empty() || !isShared);
        if (isBought && !call.store.HasMail(userKey, mail.id) && room-- > 0) call.store.AddMail(userKey, mail);
    }
}

/// The one change that needs no current id: it replaces all, so it also mends a change whose answer was lost.
Answer<RSCacheAllUploadPacket> UploadAll(Call& call, const RQCacheUploadAllPacket& request) {
    const Account& account = call.account;
    if (account.writer.empty()) RestoreName(call, request);
    if (account.writer.empty() || call.sentId == account.syncId) {
        RestoreBoughtMails(call, request);
    } else {
        if (!MissedLastAnswer(account, {call.session->device, call.sentId, request.changeMarks}))
            return ResponseError::ASYNC_CACHE_ID;
        // The device never got a friend's heart, nor the goods of the mails that it doesn't know as opened.
        call.store.ReturnTakenHearts(account.userKey);
        if (!request.openedMails) call.store.ReturnLastOpened(account.userKey, call.now);
    }

    // Older games tell only where the two have parted.
    const bool isChosen = request.overridesServer || request.formerSyncId != 0;
    // Sent again, after a lost answer, it replaces itself. And the game's own server has no other device.
    const bool replacesOther = isChosen && call.sentId == account.syncId && !call.surroundings.isBundled;
    RSCacheAllUploadPacket answer;
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        if (replacesOther) ForgetOtherGame(call.account, request.formerSyncId);
        RememberOrigin(call.account, isChosen ? request.formerSyncId : call.sentId);
        RememberDeeds(call.account, request.deeds);
        if (!ReadMessagePack(AllTabs::StaticType(), &tabs, call.packed)) return ResponseError::SYSTEM_ERROR;
        answer.openedMails = KeepOpenedMails(call, request.openedMails);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    if (account.name != request.user.name) answer.name = account.name;
    return answer;
}

const Endpoint kEndpoint(UploadAll, Access::Player);

} // namespace
} // namespace server
