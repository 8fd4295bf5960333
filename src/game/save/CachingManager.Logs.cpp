/*
 * Collects log entries in the logs cache until an upload has delivered them, and then takes out
 * just those that were sent. Entries about items go through CreateCommonItemLogData, which refuses
 * some and adds the balance. Failed mails and failed saves also mark the save as changed, while
 * the other kinds of entry wait for a later write.
 */
#include "game/save/CachingManager.h"
#include "engine/text/Unicode.h"
#include "game/analytics/LogManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

constexpr size_t kLongestFailureMessage = 200;

// Hearts would fall under ITEM here, but CreateCommonItemLogData turns them away before it asks.
LogType LogTypeOf(int itemId) {
    switch (GoodsType{itemId}) {
    case GoodsType::Diamond: return LogType::DIAMOND;
    case GoodsType::Star: return LogType::STAR;
    case GoodsType::Gold: return LogType::GOLD;
    default: return LogType::ITEM;
    }
}

/// One waiting entry goes for each that was sent; an equal one that came later stays. Both lists are oldest first.
template <class Entry> void RemoveSent(std::vector<Entry>& waiting, const std::vector<Entry>& sent) {
    // Everything before kept stays, and everything from next on is still to be searched; the gap
    // between them is what goes. With A B C D waiting and B D sent, B leaves kept at 1 and next at
    // 2, D moves C to position 1, and the erase at the end leaves A C.
    auto next = waiting.begin();
    auto kept = waiting.begin();
    for (const Entry& entry : sent) {
        // The search goes on from next, which is enough because both lists have the same order. An
        // entry that isn't found leaves next where it is, so those after it can still be matched.
        const auto found = std::find(next, waiting.end(), entry);
        if (found == waiting.end()) continue;
        // Before the first match there is no gap yet, so nothing has to move; moving would assign
        // entries to themselves.
        kept = kept == next ? found : std::move(next, found, kept);
        next = found + 1;
    }
    // Closes the gap by moving up what follows the last match. If nothing was found the range is
    // empty and the list stays as it was.
    waiting.erase(kept, next);
}

} // namespace

void CachingManager::AddPlayLogCache(const PlayLogData& entry) {
    mLogsCache->newPlays.push_back(entry);
}

void CachingManager::AddShopLogCache(const ShopLogData& entry) {
    mLogsCache->shops.push_back(entry);
}

void CachingManager::AddCommonLogCache(const CommonLogData& entry) {
    mLogsCache->commons.push_back(entry);
}

// The total is the balance at the time of the call, so the goods must be added or taken first if
// the entry is to show the result. No entry comes from an id without a table row, from hearts, or
// from a quantity of 0 under ZeroQuantity::Skip.
std::optional<CommonLogData> CachingManager::CreateCommonItemLogData(LogSubType subType, int itemId, int64_t quantity,
                                                                     ZeroQuantity zero) {
    if (!TableStore::ContainsKey<ItemTable>(itemId) || GoodsType{itemId} == GoodsType::Heart) return std::nullopt;
    if (quantity == 0 && zero == ZeroQuantity::Skip) return std::nullopt;
    return CommonLogData{.date = TimeManager::GetLogDate(),
                         .type = static_cast<int16_t>(LogTypeOf(itemId)),
                         .subType = static_cast<int16_t>(subType),
                         .idx = itemId,
                         .quantity = quantity,
                         .total = GetItemCount(itemId)};
}

void CachingManager::AddCommonItemLogCache(LogSubType subType, int itemId, int64_t quantity, int64_t val1, int64_t val2,
                                           int64_t val3, std::string_view val4, ZeroQuantity zero) {
    std::optional<CommonLogData> entry = CreateCommonItemLogData(subType, itemId, quantity, zero);
    if (!entry) return;
    entry->val1 = val1;
    entry->val2 = val2;
    entry->val3 = val3;
    entry->val4 = val4;
    AddCommonLogCache(*entry);
}

// Makes two entries. The one for the return is added in any case, while the one for the item can
// be refused, for instance when the reward is hearts; the day is its val1.
void CachingManager::AddReturnLogCache(int day, int itemId, int64_t quantity) {
    mLogsCache->userReturns.push_back({.date = TimeManager::GetLogDate(), .days = day});
    AddCommonItemLogCache(LogSubType::RETURN_REWARD, itemId, quantity, day);
}

void CachingManager::AddMailFailLogCache(int64_t mailId) {
    mLogsCache->mailfailLogs.push_back({.date = TimeManager::GetLogDate(), .mailId = mailId});
    DirtyCaching();
}

// Takes out every entry of this mail, since a mail that failed repeatedly has several.
void CachingManager::RemoveMailFailLogCache(int64_t mailId) {
    std::erase_if(mLogsCache->mailfailLogs, [mailId](const MailfailLog& entry) { return entry.mailId == mailId; });
}

// The stored entry holds only the beginning of the message, which keeps the logs small when saving
// fails again and again; LogManager gets the whole message.
void CachingManager::AddSaveFailLogCache(std::string_view message) {
    mLogsCache->savefailLogs.push_back({.pDate = TimeManager::GetLogDate(),
                                        .userKey = LoginState::Current().userKey,
                                        .msg = std::string(FirstLetters(message, kLongestFailureMessage))});
    DirtyCaching();
    LogManager::Send("CachingWriteException", {{"Msg", message}});
}

// Needs the logs as they were when the upload began. With the present cache instead, entries added
// meanwhile would be dropped unsent. Each list that is uploaded needs its line here, or its
// entries would go out again with the next upload. The write comes last, so that one write covers
// all the lists.
void CachingManager::RemoveUploadedLogs(const GameLogFile& sent) {
    RemoveSent(mLogsCache->commons, sent.commons);
    RemoveSent(mLogsCache->shops, sent.shops);
    RemoveSent(mLogsCache->Tutorials, sent.Tutorials);
    RemoveSent(mLogsCache->userReturns, sent.userReturns);
    RemoveSent(mLogsCache->newPlays, sent.newPlays);
    RemoveSent(mLogsCache->mailfailLogs, sent.mailfailLogs);
    RemoveSent(mLogsCache->savefailLogs, sent.savefailLogs);
    WriteLogs();
}

} // namespace game
