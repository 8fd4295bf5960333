/*
 * Asks the server for a new player name and, once it agrees, takes the price out of the save and
 * stores the name. The purse totals after paying are worked out when the request body is made, go
 * to the server in it, and are kept in a shared `CarriedTotals` until the answer comes, when the
 * save update gets the same totals. The caller's callback runs last, after the save and the goods
 * event.
 */
#include "game/net/requests/UserRequests.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/Purse.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

using Rq = RQBUserNameChangePacketBody;
using Rs = RSUserNameChangePacketBody;

struct NameCost {
    int item = 0;
    int amount = 0;
};

// Fewer than two numbers in the settings mean no price: item 0, amount 0.
NameCost ConfiguredCost() {
    const std::vector<int>& itemAndCount = Settings().nameChangeCost;
    return itemAndCount.size() < 2 ? NameCost() : NameCost{itemAndCount[0], itemAndCount[1]};
}

/// The purse as it will be when the name is paid for.
CarriedTotals TotalsAfterPaying() {
    const CachingManager& save = *CachingManager::Instance();
    const NameCost cost = save.IsNickNameChangeFree() ? NameCost() : ConfiguredCost();
    CarriedTotals totals;
    // `emplace` puts a copy of the balance into `totals`, so the save stays untouched until the
    // answer: at a price of 100, the copy gets -100. A price in another item leaves both totals
    // empty.
    if (cost.item == static_cast<int>(GoodsType::Diamond)) {
        AddTo(totals.diamond.emplace(save.GetCopyDiamondData()), -cost.amount);
    } else if (cost.item == static_cast<int>(GoodsType::Gold)) {
        AddTo(totals.gold.emplace(save.GetCopyGoldData()), -cost.amount);
    }
    return totals;
}

void TakeName(const Rs& answer) {
    CachingManager& save = *CachingManager::Instance();
    const NameCost cost = ConfiguredCost();
    // Whether the change is free is asked before the name and its count are overwritten below.
    if (cost.item != 0 && !save.IsNickNameChangeFree()) save.AddItem(cost.item, -cost.amount);
    save.SetUserName(answer.name);
    save.SetUserNameCount(answer.nameCnt);
    save.AddCommonItemLogCache(LogSubType::CHANGE_NAME, cost.item, -cost.amount);
}

} // namespace

Sent RequestUserNameChange(std::string nickName, Response<Rs> callback) {
    const auto carried = std::make_shared<CarriedTotals>();
    const auto makeBody = [nickName = std::move(nickName), carried]() -> std::optional<Rq> {
        *carried = TotalsAfterPaying();
        return Rq{nickName, carried->gold, carried->diamond};
    };
    const auto onAnswer = [carried, callback = std::move(callback)](const RSCallBackData<Rs>& answer) {
        if (answer.success) {
            CachingManager::Instance()->UpdateGameCache(answer.syncId, [&] { TakeName(*answer.body); }, *carried);
            UIEvent::Invoke<EventGoodsChange>();
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<Rq, Rs>(makeBody, onAnswer);
}

} // namespace game
