/*
 * Checks the town's model against the records in the save: which buildings may be built or moved,
 * what they add up to, and who lives there. SetMyWorld builds the town from those records, and a
 * download does so by itself. Wrappers such as BuildingWrappingData stand between the two, and
 * what is changed through them lands in the save's own records. Several tests therefore spoil or
 * replace records first and then look at what the town makes of them.
 */
#include "game/town/model/WorldManager.h"

#include "game/protocol/SaveBodies.h"
#include "game/shop/GoodsCheck.h"
#include "support/TownModelTest.h"

namespace game {
namespace {

using enum BuildingFunctionType;

using WorldManagerTest = TownModelTest;

// One met requirement is enough, and 62 also counts as the 61 that it grew from, but not as 63. A
// 0 in front asks for nothing; behind an unmet building it doesn't help, so {0, 71} is met and
// {71, 0} isn't.
TEST_F(WorldManagerTest, RequirementsAreAlternativesAndAHigherLevelWillDo) {
    constexpr int kCottage = 61;
    constexpr int kBetterCottage = 62;
    constexpr int kTownhouse = 71;
    constexpr int kCarrotPatch = 81;
    EXPECT_TRUE(Town().IsConstructible(kCottage));
    EXPECT_FALSE(Town().IsConstructible(kBetterCottage)) << "only an upgrade";
    EXPECT_FALSE(Town().IsConstructible(kCarrotPatch));

    struct Case {
        std::vector<int> requirements;
        bool areMet;
    };
    // This one building is what opens the carrot patch, which was refused above.
    Put(kBetterCottage, kFirstField);
    for (const auto& [requirements, areMet] : std::vector<Case>{{{}, true},
                                                                {{0, kTownhouse}, true},
                                                                {{kTownhouse, 0}, false},
                                                                {{kTownhouse, kCottage}, true},
                                                                {{kBetterCottage}, true},
                                                                {{63}, false}}) {
        EXPECT_EQ(Town().CheckBuildConditions(requirements), areMet) << testing::PrintToString(requirements);
    }
    EXPECT_TRUE(Town().IsConstructible(kCarrotPatch));
}

// Houses add to the point that an empty town already has: 1 becomes 9. The first 141 halves the
// shop's ratio; the second leaves 0.1 rather than nothing, so the ratio never reaches zero here.
TEST_F(WorldManagerTest, BuildingsAddUpToWhatTheTownGives) {
    EXPECT_EQ(Town().GetPoint(House), 1);
    EXPECT_EQ(Town().GetPoint(ControlHungger), 0);
    EXPECT_EQ(Town().GetShopRefreshRatio(), 1);
    Put(62, kFirstField);
    Put(71, kBigRock);
    Put(141, kFirstField + 1);
    EXPECT_EQ(Town().GetPoint(House), 9);
    EXPECT_EQ(Town().GetShopRefreshRatio(), 0.5f);
    Put(141, kRock);
    EXPECT_EQ(Town().GetShopRefreshRatio(), 0.1f);
}

TEST_F(WorldManagerTest, ABuildingChangesPlacesWithWhatMayMove) {
    Put(61, kFirstField);
    const int64_t id = IdOn(kFirstField);
    struct Case {
        int target;
        bool isAllowed;
    };
    // Neither its own field, a rock, the tower nor a field that doesn't exist will do as a target.
    for (const auto& [target, isAllowed] : std::vector<Case>{
             {kFirstField, false}, {kFirstField + 1, true}, {kRock, false}, {kTower, false}, {9999, false}}) {
        EXPECT_EQ(Town().IsMoveableBuilding(id, target), isAllowed) << target;
    }
    // With 161 on the target, the move has to swap the two, and neither building may get lost.
    Put(161, kFirstField + 1);
    EXPECT_TRUE(Town().MoveBuilding(id, kFirstField + 1));
    EXPECT_EQ(std::pair(TypeOn(kFirstField), TypeOn(kFirstField + 1)), std::pair(161, 61));
    EXPECT_FALSE(Town().MoveBuilding(IdOn(kTower), kBigRock));
}

// The reference taken before the download turns empty instead of pointing at a building that is
// gone, so whoever holds one across a download must ask the town again. Nobody calls SetMyWorld
// here: writing the download is enough.
TEST_F(WorldManagerTest, ADownloadWhileTheTownIsOpenTakesItsPlace) {
    const Ref<BuildingWrappingData> before = Town().GetConstrutedBuilding(kFirstField);
    RSCacheDownloadAllPacket download;
    download.building.buildings = {{.id = 5, .type = 61, .lv = 1, .p = kFirstField, .d = 1}};
    Save().WriteDownloadCaching(download, 9);
    EXPECT_FALSE(before);
    EXPECT_EQ(TypeOn(kFirstField), 61);

    // Flipping turns d from 1 to 2 in the record, which shows that the new wrapper is tied to the
    // new save.
    Town().GetConstrutedBuilding(kFirstField)->SetFlip(true);
    EXPECT_EQ(Save().GameCache().worldCache.buildings.Find(5)->d, 2) << "later changes reach the save";
}

// A building of unknown type leaves its field empty and locked, and a second record for a taken
// field doesn't push out the first. A resident of unknown type is missing from the list, yet
// GetPim(3) can still be asked and has no gold.
TEST_F(WorldManagerTest, UnknownAndDoubledRecordsAreLeftAlone) {
    auto& world = Save().GameCache().worldCache;
    world.buildings[1] = {.id = 1, .type = 999, .lv = 1, .p = 1013};
    world.buildings[2] = {.id = 2, .type = 61, .lv = 1, .p = kFirstField};
    world.pims[2] = {.id = 2, .type = 4001};
    world.pims[3] = {.id = 3, .type = 999};
    Town().SetMyWorld();
    Tick();
    EXPECT_EQ(TypeOn(1013), 0);
    EXPECT_TRUE(Town().IsLockField(1013));
    EXPECT_EQ(TypeOn(kFirstField), 31) << "the first to come";
    EXPECT_EQ(Town().GetMyPimList().size(), 1);
    EXPECT_FALSE(Town().GetPim(3)->hasGold());
}

// Both ways of being bare are tried: a record whose type is unknown, and no record at all. The
// town fills in 31 and 21, but the unknown record keeps its 999 in the save.
TEST_F(WorldManagerTest, AFieldThatTheSaveLeavesBareBeginsAsForANewPlayer) {
    auto& buildings = Save().GameCache().worldCache.buildings;
    const int64_t unknown = IdOn(kFirstField);
    buildings.Find(unknown)->type = 999;
    buildings.Erase(IdOn(kBigRock)); // The field is newer than the save.
    Town().SetMyWorld();
    EXPECT_EQ(std::pair(TypeOn(kFirstField), TypeOn(kBigRock)), std::pair(31, 21));
    EXPECT_EQ(buildings.Find(unknown)->type, 999);
}

TEST_F(WorldManagerTest, ResidentsOfStagesThatWereClearedBeforeTheTownWasThereMoveInOnce) {
    ClearStages(30);
    // The second visit finds the residents already in the save and must not add them again.
    for (int visit = 0; visit < 2; ++visit) {
        Town().SetMyWorld();
        std::vector<int> kinds;
        for (const PimWrappingData* resident : Town().GetMyPimList()) kinds.push_back(resident->data().type);
        EXPECT_EQ(kinds, (std::vector{4001, 4002}));
    }
}

TEST_F(WorldManagerTest, TheListOfASmallFieldShowsOffTheSpecialBuildingsOfAnySize) {
    const auto list = Town().GetConstructBuildingList(BuildingSize::Small);
    const auto& specials = list.at(BuildingUICategory::Special);
    const auto big =
        std::ranges::find(specials, BuildingSize::Big, [](const auto& card) { return card.building->size; });
    // The card is read below, so the test has to stop here if there is none.
    ASSERT_NE(big, specials.end());
    // Being on the list isn't leave to build: the small field still refuses the big building.
    EXPECT_FALSE(Town().ConstructBuilding(big->building->index, kFirstField));
    for (const auto& home : list.at(BuildingUICategory::House))
        EXPECT_EQ(std::pair(home.building->size, home.building->buildingLevel), std::pair(BuildingSize::Small, 1));
}

TEST_F(WorldManagerTest, ResidentsDressAndWalkByTheirRecords) {
    const PimWrappingData& pip = MoveIn(4001);
    EXPECT_EQ(pip.GetPimPrefabName(), "pip/pip.prefab");
    EXPECT_EQ(pip.pathId(), 101);
    // A costume in c takes the place of the resident's own prefab, and the town counts it among
    // those in use.
    pip.data().c = 4012;
    EXPECT_EQ(pip.GetPimPrefabName(), "moss_baker/moss_baker.prefab");
    EXPECT_EQ(Town().GetUseCostumeIndex(), std::vector{4012});
    EXPECT_TRUE(pip.hasGold()) << "it brings some along";
}

TEST_F(WorldManagerTest, ADeviceWhoseClockRunsAheadKeepsNobodyWellForAYear) {
    SetDate(kStartTime + 365 * kDay);
    // Until d a resident can't fall ill. It must stay within a day of kStartTime although the date
    // was set 365 days ahead, or illness would be held off for a year.
    EXPECT_LE(MoveIn(4001).data().d, kStartTime + kDay);
}

} // namespace
} // namespace game
