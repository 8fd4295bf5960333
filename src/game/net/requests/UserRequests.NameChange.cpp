#include "game/net/requests/UserRequests.h"
#include "game/frame/UIEvent.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

using Rq = RQBUserNameChangePacketBody;
using Rs = RSUserNameChangePacketBody;

struct NameCost {
    int item = 0;
    int amount = 0;
};

NameCost ConfiguredCost() {
    const auto& contents = GameTableManager::Instance()->ContentsConf();
    if (!contents || contents->nameChangeCost.size() < 2) return {};
    return {contents->nameChangeCost[0], contents->nameChangeCost[1]};
}

void Spend(int64_t amount, int64_t& total, int64_t& paid, int64_t& used) {
    total -= amount;
    paid = std::max<int64_t>(paid - amount, 0);
    used += amount;
}

/// The purse as it will be when the name is paid for.
CarriedTotals TotalsAfterPaying() {
    const CachingManager& save = *CachingManager::Instance();
    const NameCost cost = save.IsNickNameChangeFree() ? NameCost() : ConfiguredCost();
    CarriedTotals totals;
    if (cost.item == static_cast<int>(GoodsType::Diamond)) {
        DiaTabData& tab = totals.diamond.emplace(save.GetCopyDiamondData());
        Spend(cost.amount, tab.diamond, tab.paidDia, tab.usedDia);
    } else if (cost.item == static_cast<int>(GoodsType::Gold)) {
        GoldTabData& tab = totals.gold.emplace(save.GetCopyGoldData());
        Spend(cost.amount, tab.gold, tab.paidGold, tab.usedGold);
    }
    return totals;
}

void TakeName(const Rs& answer) {
    CachingManager& save = *CachingManager::Instance();
    const NameCost cost = ConfiguredCost();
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
