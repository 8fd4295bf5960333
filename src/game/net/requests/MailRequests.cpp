#include "game/net/requests/MailRequests.h"

#include "game/frame/Dates.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/Purse.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/Rewards.h"

namespace game {
namespace {

using Rq = RQMailOpenPacketBody;
using Rs = RSMailOpenPacketBody;

/// A second request for a mail finds it gone when its turn comes, so none needs to be dropped.
constexpr RequestOptions kOpenOptions{.repeats = RequestOptions::Repeats::Allow};

CachingManager& Save() {
    return *CachingManager::Instance();
}

/// What a mail adds to the save. None for an unknown item, nor for a package, which the server unpacks into new mails.
std::optional<RewardItem> RewardOf(const Mail& mail) {
    const auto row = TableStore::GetNullableData<ItemTable>(mail.itemId);
    if (!row || row->package != 0) return std::nullopt;
    if (ItemType{row->invenType} != ItemType::COSTUME || Save().GetItemCount(mail.itemId) == 0)
        return RewardItem{.itemId = mail.itemId, .quantity = mail.quantity};
    return RewardItem{.replaced = 1,
                      .itemId = Settings().verirodExchangeType,
                      .quantity = Settings().verirodExchangeValue * mail.quantity};
}

/// How much of the reward was bought with money.
int64_t PaidPartOf(const Mail& mail) {
    const bool hasPaidPart = GoodsType{mail.itemId} == GoodsType::Gold || GoodsType{mail.itemId} == GoodsType::Diamond;
    return hasPaidPart ? std::max<int64_t>(mail.paidQty, 0) : 0;
}

void AddToItems(std::vector<ItemApiData>& items, const RewardItem& reward) {
    const auto row = TableStore::GetNullableData<ItemTable>(reward.itemId);
    if (!row) return;
    auto stack = std::ranges::find(items, row->baseId, &ItemApiData::itemId);
    if (stack == items.end()) {
        const ItemApiData* owned = Save().GetInventoryInfo(reward.itemId);
        stack = items.insert(stack, owned ? *owned : CachingManager::CreateItemAPiData(*row));
    }
    AddTo(*stack, *row, reward.quantity);
}

void AddToTotals(CarriedTotals& totals, const RewardItem& reward, int64_t paid) {
    switch (GoodsType{reward.itemId}) {
    case GoodsType::Gold:
        if (!totals.gold) totals.gold = Save().GetCopyGoldData();
        AddTo(*totals.gold, paid, Paid::Yes);
        return AddTo(*totals.gold, reward.quantity - paid);
    case GoodsType::Diamond:
        if (!totals.diamond) totals.diamond = Save().GetCopyDiamondData();
        AddTo(*totals.diamond, paid, Paid::Yes);
        return AddTo(*totals.diamond, reward.quantity - paid);
    case GoodsType::Heart:
        if (!totals.heart) totals.heart = Save().GetCopyHeartData();
        totals.heart->heart = std::min(totals.heart->heart + reward.quantity, Settings().heartMax);
        return;
    case GoodsType::Star:
        if (!totals.star) totals.star = Save().GetCopyStarData();
        totals.star->star = static_cast<int16_t>(
            std::min<int>(totals.star->star + reward.quantity, std::numeric_limits<int16_t>::max()));
        return;
    default: return AddToItems(totals.items, reward);
    }
}

/// Fills `totals` with what the player will have. Empty if none of the mails can be opened.
std::optional<Rq> BeginOpening(const std::vector<Mail>& mails, CarriedTotals& totals) {
    totals = {};
    Save().PlayPassSeasonRefrsh(); // A new month takes the old pass away, and must not take one that comes now.
    std::vector<std::string> ids;
    for (const Mail& mail : mails) {
        if (Save().GetMailFindIndex(mail.id).id == 0 || !TableStore::ContainsKey<ItemTable>(mail.itemId)) continue;
        if (Save().HasOpenedMail(mail.id)) continue;
        Save().AddMailFailLogCache(mail.id);
        ids.push_back(std::to_string(mail.id));
        const std::optional<RewardItem> reward = RewardOf(mail);
        if (!reward) continue;
        AddToTotals(totals, *reward, PaidPartOf(mail));
        totals.openedMails.push_back(mail.id);
    }
    if (ids.empty()) return std::nullopt;
    // The save now counts as unsent, so the next upload mends whatever the answer grants otherwise than foreseen here.
    Save().DirtyCaching();
    Save().WriteDirtyCaching();
    return Rq{std::move(ids),
              totals.gold,
              totals.diamond,
              totals.heart,
              totals.star,
              totals.items,
              Save().GameCache().openedMails};
}

void AddMailItems(Rs& opened) {
    for (const int64_t id : opened.openMails) {
        const Mail mail = Save().GetMailFindIndex(id);
        const std::optional<RewardItem> reward = mail.id != 0 ? RewardOf(mail) : std::nullopt;
        if (!reward) continue;

        Save().AddOpenedMail(id);
        const int64_t paid = PaidPartOf(mail);
        if (paid > 0 && GoodsType{mail.itemId} == GoodsType::Gold) Save().AddGoldCount(paid, Paid::Yes);
        else if (paid > 0) Save().AddDiamondCount(paid, Paid::Yes);
        Save().AddItem(reward->itemId, reward->quantity - paid);
        Save().AddCommonItemLogCache(LogSubType::MAIL_OPEN, mail.itemId, mail.quantity, mail.id);
        UIUtils::AddRewardItemItem(opened.rewardItems, *reward);
    }
}

/// The server has the totals of all mails, but may have left some closed. What the save lacks altogether no upload
/// takes back, so it gets a stack of none.
void TellWhatIsNotOwned(const CarriedTotals& carried) {
    auto& owned = Save().GameCache().inventoryCache.items;
    for (const ItemApiData& item : carried.items) {
        const auto row = TableStore::GetNullableData<ItemTable>(item.itemId);
        if (row && !owned.contains(item.itemId)) owned[item.itemId] = CachingManager::CreateItemAPiData(*row);
    }
}

/// A golden pass that comes now would be over before it's used, so it lasts for the next month too.
bool IsMonthNearlyOver() {
    constexpr int64_t kTimeToUseIt = 10 * 60;
    return UIUtils::DateConvertIntMonthTime(TimeManager::ServerTime() + kTimeToUseIt) > Save().GetPlayPassSeasonTime();
}

void TakeGoods(Rs& opened, const CarriedTotals& carried) {
    Save().PlayPassSeasonRefrsh(); // It may have begun during the request, too.
    const bool hadPass = Save().HasPaidPass();
    AddMailItems(opened);
    if (!hadPass && Save().HasPaidPass() && IsMonthNearlyOver()) Save().AddItem(Settings().attendanceId, 1);
    TellWhatIsNotOwned(carried);
    Save().SetMailList(opened.mails);
    for (const int64_t id : opened.openMails) Save().RemoveMailFailLogCache(id);
}

Sent OpenMails(std::vector<Mail> mails, Response<Rs> callback, const RequestOptions& options) {
    if (mails.empty() || TimeManager::ServerTime() == 0) return Sent::Dropped;

    const auto carried = std::make_shared<CarriedTotals>();
    const auto makeBody = [mails = std::move(mails), carried] { return BeginOpening(mails, *carried); };
    const auto onAnswer = [carried, callback = std::move(callback)](RSCallBackData<Rs> answer) {
        if (answer.success) {
            Save().UpdateGameCache(answer.syncId, [&] { TakeGoods(*answer.body, *carried); }, *carried);
            UIEvent::Invoke<EventGoodsChange>();
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<Rq, Rs>(makeBody, onAnswer, options);
}

} // namespace

Sent RequestMailList(Response<RSMailListPacketBody> callback) {
    const auto onAnswer = [callback = std::move(callback)](const RSCallBackData<RSMailListPacketBody>& answer) {
        if (answer.success) {
            const std::vector<Mail> before = Save().GetMailList();
            Save().UpdateGameCache(answer.syncId, [&] { Save().SetMailList(answer.body->mails); });
            // What the player has seen is no news after a restart, and the game's own server may lose bought ones.
            if (Save().GetMailList() != before) Save().WriteGameCaching(SyncId::Keep);
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQMailListPacketBody, RSMailListPacketBody>(RQMailListPacketBody{},
                                                                                       onAnswer);
}

Sent RequestMailsInSilence(Response<RSMailListPacketBody> callback) {
    return WebManager::Instance()->Request<RQMailListPacketBody, RSMailListPacketBody>(
        RQMailListPacketBody{}, std::move(callback), RequestOptions::Silent());
}

Sent RequestMailOpen(std::vector<Mail> mails, Response<Rs> callback) {
    return OpenMails(std::move(mails), std::move(callback), kOpenOptions);
}

Sent RequestMailOpenInSilence(std::vector<Mail> mails, Response<Rs> callback) {
    return OpenMails(std::move(mails), std::move(callback),
                     RequestOptions::Silent(RequestOptions::Dialogs::AccountErrors));
}

} // namespace game
