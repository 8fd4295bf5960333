/*
 * Declares the town's rows and the enums they use. A building has one row for each level, and
 * characters, costumes and ailments have rows of their own. Links between rows are plain indices,
 * so removing a row means looking for the numbers that refer to it.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(BuildingFunctionType, Rock, Field, Hall, House, Farm, Vessels, Shop, ShopSupport, Fountain, ControlHungger,
           ControlSad, ControlSleepy, ControlSick, ControlBoredom);
// Has no name for 0, which is what a fresh BuildingTable holds until its size is filled in.
NAMED_ENUM(BuildingSize, Small = 1, Big = 2);
NAMED_ENUM(BuildingUICategory, None, House, Farm, Etc, Special);
// The ailments stand in the same order as the rates in VeriRodTable, from sickRate to sleepyRate.
NAMED_ENUM(VeriRodDebuffStateType, NONE, Sick, Sad, Boredom, Hunger, Sleepy);

/// One building at one level.
struct BuildingTable {
    int index = 0;
    int groupIndex = 0;
    int16_t orderNumber = 0;
    int16_t firstBuild = 0;
    int buildingLevel = 0;
    BuildingUICategory uICategory{};
    std::string resourceIcon;
    std::string resource;
    BuildingSize size{};
    int requirementsBuilding = 0;
    int requirementsBuilding2 = 0;
    // Starts as Rock, the first name, so a row that leaves this out counts as one.
    BuildingFunctionType functionType{};
    // Its length and meaning depend on functionType, so check that before reading an entry: House
    // has one, Shop has two.
    std::vector<int> baseStats;
    std::vector<int> buildCostType;
    std::vector<int> buildCostValue;
    int16_t sellType = 0;
    std::vector<int> sellCostType;
    std::vector<int> sellValue;
    int16_t possibleMove = 0;
    // A single item, unlike the lists for building and selling, so a move can't cost two kinds at
    // once.
    int moveCostType = 0;
    int moveCostValue = 0;
    int16_t rotation = 0;
    int stringName = 0;
    int stringDesc = 0;

    DESCRIBED(BuildingTable);
};

/// One offer of a building's random shop.
struct RandomShopTable {
    int index = 0;
    int shopGroup = 0;
    int buyType = 0;
    int buyValue = 0;
    int typeItem = 0;
    int valueItem = 0;
    int rating = 0;

    DESCRIBED(RandomShopTable);
};

/// A kind of town character. The rates are chances in 10,000 at each check, tried in this order.
struct VeriRodTable {
    int index = 0;
    int maxHappy = 0;
    int housePoint = 0;
    int hunngerPoint = 0;
    int happyPerTic = 0;
    int resultGold = 0;
    int sickRate = 0;
    int sadRate = 0;
    int boredomRate = 0;
    int hungerRate = 0;
    int sleepyRate = 0;
    int routenumber = 0;

    DESCRIBED(VeriRodTable);
};

struct VeriRodCostumeTable {
    int index = 0;
    std::string resource;
    std::string resourceIcon;

    DESCRIBED(VeriRodCostumeTable);
};

/// An ailment of a town character.
struct VeriRodDebuffTable {
    int index = 0;
    VeriRodDebuffStateType typeDebuff{};
    int descHappyPerTic = 0;
    // An item id for the cure, not an amount.
    int recoveryItem = 0;
    std::string iconResouce;
    int name = 0;
    int adid = 0;

    DESCRIBED(VeriRodDebuffTable);
};

} // namespace game
