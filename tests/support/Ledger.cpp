/*
 * Replays the game's log into an expected stock of goods and compares that with the save. A
 * component that outlives scene changes triggers the comparison; each time, entries new since the
 * last look are booked first, with packages broken up into their contents, and then both stocks
 * are held against each other. Both sides leave out the same kinds of goods and store no zeros, so
 * that equal stocks are equal maps.
 */
#include "support/Ledger.h"

#include "engine/scene/SceneObject.h"
#include "game/save/CachingManager.h"
#include "game/save/LogTypes.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/items/Offers.h"
#include "game/tables/TableStore.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr int kMedal = 2003;

bool IsOfGoods(const CommonLogData& entry) {
    const auto type = static_cast<LogType>(entry.type);
    return type == LogType::GOLD || type == LogType::DIAMOND || type == LogType::STAR || type == LogType::ITEM;
}

// Gold, diamonds and stars always count. Anything else needs a row in the item table, and must be
// neither of the GOODS type, nor limited, nor the medal.
bool IsCounted(int itemId) {
    const GoodsType goods{itemId};
    if (goods == GoodsType::Gold || goods == GoodsType::Diamond || goods == GoodsType::Star) return true;
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    return row && row->invenType != static_cast<int>(ItemType::GOODS) && row->limitType == 0 && itemId != kMedal;
}

std::map<int, int64_t> GoodsInSave() {
    const InventoryCache& save = CachingManager::Instance()->GameCache().inventoryCache;
    std::map<int, int64_t> goods{{static_cast<int>(GoodsType::Gold), save.gold.gold},
                                 {static_cast<int>(GoodsType::Diamond), save.diamond.diamond},
                                 {static_cast<int>(GoodsType::Star), save.pice.star}};
    for (const auto& [baseId, item] : save.items) {
        if (item.expire <= 0 && baseId != kMedal) goods[baseId] = item.quantity;
    }
    // The expected stock drops items that reach 0, so they must go here too, or the maps would
    // differ without a real difference.
    std::erase_if(goods, [](const auto& each) { return each.second == 0; });
    return goods;
}

/// Those that weren't there before. An upload takes away the oldest.
std::span<const CommonLogData> NewEntries(std::span<const CommonLogData> before, std::span<const CommonLogData> now) {
    // Drops entries from the front until the rest is how the present log begins. With a, b, c
    // before and b, c, d now, a goes, b and c match, and d is new. If nothing matches, the old
    // list runs empty and the whole log is new. The size is checked first because `first` may not
    // reach past the end.
    while (before.size() > now.size() || !std::ranges::equal(before, now.first(before.size())))
        before = before.subspan(1);
    return now.subspan(before.size());
}

} // namespace

class Ledger::Watcher final : public Component {
public:
    explicit Watcher(Ledger& ledger) : mLedger(ledger) {}
    void LateUpdate() override {
        const GameSceneType scene = GameSceneManager::Instance()->GetCurSceneType();
        if (scene != GameSceneType::None && scene != GameSceneType::StartScene) mLedger.Compare();
    }

private:
    // The ledger has to outlive the watcher's object, which stays through scene changes.
    Ledger& mLedger;
};

void Ledger::Watch() {
    SceneObject::Create("_Ledger").Add<Watcher>(*this).Object().KeepAcrossScenes();
}

void Ledger::Compare() {
    const std::vector<CommonLogData>& log = CachingManager::Instance()->LogsCache().commons;
    const Goods goods = GoodsInSave();
    // The first look only takes stock: entries already in the log are remembered but not booked,
    // as their effect is in the save.
    if (!std::exchange(mIsOpen, true)) {
        mExpected = mFirst = goods;
        mGained = mPaid = {};
    } else if (log != mWaiting) {
        for (const CommonLogData& entry : NewEntries(mWaiting, log)) Read(entry);
    }
    mWaiting = log;
    if (goods == mExpected) return;

    Goods all = mExpected;
    // Insertion leaves existing keys alone, so this yields every item that either side knows; the
    // counts in it are not used.
    all.insert(goods.begin(), goods.end());
    for (const auto& [item, ignored] : all) {
        const auto countIn = [id = item](const Goods& where) { return where.contains(id) ? where.at(id) : 0; };
        if (countIn(goods) != countIn(mExpected))
            ADD_FAILURE() << "During " << mStep << ": the player has " << countIn(goods) << " of item " << item
                          << ", and by the log " << countIn(mExpected);
    }
    // Goes on from the real stock, so one difference is reported once and not again after each
    // tick.
    mExpected = goods;
}

void Ledger::Read(const CommonLogData& entry) {
    if (!IsOfGoods(entry)) return;
    const std::vector<RewardItem> package = ContentsOfPackage(entry.idx);
    // An entry for 2 of a package that holds 3 of an item books 6 of that item.
    for (const RewardItem& each : package) Book(each.itemId, each.quantity * entry.quantity);
    if (package.empty()) Book(entry.idx, entry.quantity);
    // The toy shop's entry names the goods beside their price.
    if (static_cast<LogSubType>(entry.subType) == LogSubType::MSHOP_USE) Book(static_cast<int>(entry.val1), entry.val2);
}

void Ledger::Book(int itemId, int64_t quantity) {
    if (!IsCounted(itemId)) return;
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    // Variants of an item are booked under their base item, the key that the save uses.
    const int counted = row && row->baseId != 0 ? row->baseId : itemId;
    (quantity < 0 ? mPaid : mGained)[counted] += std::abs(quantity);
    if ((mExpected[counted] += quantity) == 0) mExpected.erase(counted);
}

std::string Ledger::Totals(int itemId) const {
    const auto countIn = [itemId](const Goods& where) { return where.contains(itemId) ? where.at(itemId) : 0; };
    return fmt::format("{} + {} - {}", countIn(mFirst), countIn(mGained), countIn(mPaid));
}

} // namespace game
