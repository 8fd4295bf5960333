/*
 * Plays thousands of random town actions and compares the player's goods after each with what the
 * prices and rewards promised. Act sends one command and works out the expected goods, Disturb
 * then restarts the save, moves the clock or swaps in an older save, and ExpectASoundTown checks
 * the buildings and residents. The goods are compared before Disturb runs, because a swapped save
 * may change them rightly.
 */
#include "game/protocol/SaveBodies.h"
#include "game/save/SaveFiles.h"
#include "game/save/UploadForms.h"
#include "game/tables/GameTableManager.h"
#include "game/town/commands/BuildingConstruct.h"
#include "game/town/commands/BuildingGachaGet.h"
#include "game/town/commands/BuildingLevelUp.h"
#include "game/town/commands/BuildingMove.h"
#include "game/town/commands/BuildingSell.h"
#include "game/town/commands/BuildingShopBuy.h"
#include "game/town/commands/OpenField.h"
#include "game/town/commands/PimDebuffRemove.h"
#include "game/town/commands/PimGoldGet.h"
#include "game/town/model/BuildingShop.h"
#include "support/TownModelTest.h"

namespace game {
namespace {

using Goods = std::map<int, int64_t>;

// A missing cost counts as nothing, so the goods stay as they are.
Goods operator-(const Goods& goods, const BuildingCost& cost) {
    Goods left = goods;
    for (const auto [type, amount] : cost.value_or(std::vector<GoodsAmount>())) left[static_cast<int>(type)] -= amount;
    return left;
}

// A reward for an item that Owned does not list adds a new key here, and the comparison then fails
// instead of missing it.
Goods operator+(const Goods& goods, const std::vector<RewardItem>& rewards) {
    Goods more = goods;
    for (const RewardItem& reward : rewards) more[reward.itemId] += reward.quantity;
    return more;
}

/// Plays the town at random: taps that come too late, wild clocks, crashes, and saves that another device replaces.
class TownLifeTest : public TownModelTest {
protected:
    // Starts rich, so that refusals come from the rules rather than from an empty purse. The
    // fields are read from the buildings of the start town, and the four residents moved in here
    // are counted again after each step.
    TownLifeTest() {
        GiveAll();
        for (const int kind : {4001, 4002, 4003, 4004}) MoveIn(kind);
        for (const auto& [id, building] : Save().GameCache().worldCache.buildings) mFields.push_back(building.p);
        for (const RowRef<BuildingTable>& building : TableStore::Rows<BuildingTable>()) {
            // A dock or a well would ask the server at once.
            const bool takesTime = TownTables::GetProduceSeconds(*building) > 0;
            if (!takesTime) mBuildings.push_back(building->index);
        }
    }

    // Relies on Range leaving out its upper end, or the size itself would be used as an index. The
    // list must not be empty.
    int Any(const std::vector<int>& of) {
        return of[static_cast<size_t>(mChance.Range(0, static_cast<int>(of.size())))];
    }
    // Looked up anew at each call, since building and selling give a field another id.
    int64_t AnyBuilding() { return IdOn(Any(mFields)); }
    int64_t AnyResident() {
        const auto residents = Town().GetMyPimList();
        return residents[static_cast<size_t>(mChance.Range(0, static_cast<int>(residents.size())))]->id();
    }

    static Goods Owned() {
        Goods owned;
        for (const int item : {6, 8, 10, 1001, 1002, 1003, 1011, 1012, 1013, 3001})
            owned[item] = Save().GetItemCount(item);
        return owned;
    }

    /// What the player must own afterwards, by the prices and rewards that they were told.
    Goods Act() {
        // What depends on the field is read before Send, because a successful command changes what
        // stands there.
        const Goods before = Owned();
        const int field = Any(mFields);
        std::vector<RewardItem> received;
        // Rewards arrive through the callback, which has to run before Send returns, as they are
        // added right afterwards. After a refusal the list stays empty and nothing is expected.
        const auto take = [&received](const std::vector<RewardItem>& items) { received = items; };
        switch (mChance.Range(0, 9)) {
        case 0: {
            const BuildingCost cost = TownTables::GetOpenFieldCost(Town().GetConstrutedBuilding(field)->Size());
            return Send(OpenFieldMsg{field}) ? before - cost : before;
        }
        // Two rolls lead here, so building is tried twice as often as most other actions.
        case 1:
        case 2: {
            const int building = Any(mBuildings);
            return Send(BuildingConstructMsg{.fieldId = field, .buildingIndex = building})
                       ? before - TownTables::GetConstructCost(building)
                       : before;
        }
        case 3: {
            // Must come before Send: once the level has risen, TypeOn gives the next level, with
            // another price.
            const BuildingCost cost = GameTableManager::Instance()->GetLevelUpCost(TypeOn(field));
            return Send(BuildingLevelUpMsg{IdOn(field)}) ? before - cost : before;
        }
        case 4:
            Send(BuildingSellMsg{IdOn(field), [&](auto*, const auto& items) { take(items); }});
            return before + received;
        // The target may be the same field. Accepted or refused, a move is expected to cost
        // nothing here.
        case 5: Send(BuildingMoveMsg{IdOn(field), field, Any(mFields)}); return before;
        case 6:
            // The same resident may be drawn twice, and the gold received must still match the
            // rewards reported.
            Send(
                PimGoldGetAllMsg{{AnyResident(), AnyResident()}, [&](const auto&, const auto& items) { take(items); }});
            return before + received;
        case 7: {
            const bool isCured = Send(PimDebuffRemoveMsg{.pimId = AnyResident()});
            return isCured ? before - BuildingCost({{static_cast<GoodsType>(3001), 1}}) : before;
        }
        default: {
            const RandomShopData* shelf = GetBuildingShopInfo(IdOn(field));
            if (!shelf) return before;
            // The first offer is always the one tried, so many later taps meet an offer that is
            // already sold and must change nothing.
            const auto offer = TableStore::GetNullableData<RandomShopTable>(shelf->shopList.front().index);
            const BuildingCost price = {{{static_cast<GoodsType>(offer->buyType), offer->buyValue}}};
            return Send(BuildingShopBuyMsg{IdOn(field), offer->index, take}) ? (before - price) + received : before;
        }
        }
    }

    /// A message that came too late, or a day that went by.
    void Disturb() {
        // Five of the twenty rolls do something, so about three steps in four pass undisturbed.
        switch (mChance.Range(0, 20)) {
        case 0:
            RestartSave();
            // The save has been loaded anew, so the town has to be set up from it again.
            Town().SetMyWorld();
            break;
        case 1: Return(mChance.Range(1, 3 * static_cast<int>(kDay))); break;
        case 2: Return(-mChance.Range(1, static_cast<int>(kDay))); break;
        // Keeps the save as it is now. Roll 4 may bring it back many steps later, as if another
        // device had uploaded it, and undo what was built and bought since.
        case 3: mElsewhere = CompleteUpload(Save().GameCache(), 0); break;
        case 4:
            if (!mElsewhere) break;
            Save().WriteDownloadCaching({*mElsewhere}, 9);
            Town().SetMyWorld();
            break;
        default: break;
        }
    }

    // Checks that buildings and residents share no id, that exactly one building stands on each
    // field, and that the town model finds it. Entries whose lv is 0 are not counted.
    void ExpectASoundTown() {
        const WorldCache& world = Save().GameCache().worldCache;
        std::map<int, int> standing;
        for (const auto& [id, building] : world.buildings) {
            EXPECT_FALSE(world.pims.contains(id)) << "an id was given twice";
            if (building.lv > 0) ++standing[building.p];
        }
        for (const int field : mFields) {
            EXPECT_EQ(standing[field], 1) << field;
            EXPECT_TRUE(Town().GetConstrutedBuilding(field)) << field << " is dead";
        }
        // The loop above has added a 0 for any empty field, so the sizes differ only if something
        // stands on a field that is not in the list.
        EXPECT_EQ(standing.size(), mFields.size());
        EXPECT_EQ(Town().GetMyPimList().size(), 4);
    }

    // The fixed seed draws the same numbers in each run, so a failing step can be met again.
    Random mChance{7};
    std::vector<int> mFields;
    std::vector<int> mBuildings;
    std::optional<AllTabs> mElsewhere;
};

TEST_F(TownLifeTest, NothingIsPaidTwiceAndNoFieldDiesWhateverHappens) {
    int changes = 0;
    // Stops at the first failure, as the steps after it would mostly repeat the same trouble.
    for (int step = 0; step < 4000 && !HasFailure(); ++step) {
        SCOPED_TRACE(step);
        const Goods before = Owned();
        const Goods expected = Act();
        EXPECT_EQ(Owned(), expected);
        changes += expected != before;
        Disturb();
        ExpectASoundTown();
    }
    // If nearly all commands were refused, the comparisons above would pass without proving
    // anything.
    EXPECT_GT(changes, 200) << "it has hardly played";
}

} // namespace
} // namespace game
