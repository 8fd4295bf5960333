/*
 * Declares one row type for each event table, with the kinds of cell on the marble board. A row
 * holds numbers only loosely tied to other tables: items, blocks, quests and draws are kept as
 * plain indexes, and the source file says which table each belongs to. Lists within a row are
 * matched by place, so they have to be read and changed together. LimitDayType and BlockSubType
 * come from the headers included here.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ShopRows.h"

namespace game {

// Decides how a cell's parameter is read: as cells to move for FORWARD and BACK, as dice for DICE.
NAMED_ENUM(MarbleBoardCellType, START, FORWARD, BACK, DICE, SPECIAL, NORMAL);

struct EventRunTable {
    int index = 0;
    int step = 0;
    int stage = 0;
    // Same length as rewardCount, since one stop on the road can give several items.
    std::vector<int> rewardId;
    std::vector<int> rewardCount;

    DESCRIBED(EventRunTable);
};

struct EventBoosterTable {
    int index = 0;
    int step = 0;
    int bombCount = 0;
    std::vector<int> bomb;
    int replaceFx = 0;

    DESCRIBED(EventBoosterTable);
};

/// The reward for one line of a bingo day.
struct EventBingoRewardTable {
    int index = 0;
    // Joins the rows of one day; the seven rows with the same group make up its card.
    int16_t group = 0;
    int rewardId = 0;
    int rewardCount = 0;
    std::vector<int> questList;
    std::string rewardBox;

    DESCRIBED(EventBingoRewardTable);
};

struct EventWakeTable {
    int index = 0;
    int requireCount = 0;
    int rewardId = 0;
    // Amounts are 64 bits wide here and in EventRouletteTable but an int in the other reward rows,
    // so code shared between them should carry the wider type.
    int64_t rewardCount = 0;

    DESCRIBED(EventWakeTable);
};

struct EventRouletteTable {
    int index = 0;
    int requireCount = 0;
    int rewardId = 0;
    int64_t rewardCount = 0;

    DESCRIBED(EventRouletteTable);
};

/// A reward on the gauge of the marble board.
struct EventMarble {
    int index = 0;
    int requireCount = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(EventMarble);
};

/// One cell of the marble board.
struct EventMarbleBoard {
    int index = 0;
    MarbleBoardCellType cellType{};
    int parameter = 0;
    int itemId = 0;
    int count = 0;

    DESCRIBED(EventMarbleBoard);
};

struct EventFortuneTable {
    int index = 0;
    int gachaType = 0;
    std::vector<int> rewardId;

    DESCRIBED(EventFortuneTable);
};

struct EventCapsuleTable {
    int index = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(EventCapsuleTable);
};

/// One exchange at the florist's.
struct EventFloristTable {
    int index = 0;
    int price = 0;
    int itemId = 0;
    int itemCount = 0;
    LimitDayType limitType{};
    int limitCount = 0;

    DESCRIBED(EventFloristTable);
};

struct EventMagicpotTable {
    int index = 0;
    int gachaPrice = 0;

    DESCRIBED(EventMagicpotTable);
};

struct EventTreasureTable {
    int index = 0;
    int sort = 0;
    int text = 0;
    int require = 0;
    std::string icon;

    DESCRIBED(EventTreasureTable);
};

struct EventNightShiftTable {
    int index = 0;
    // A total for the whole event in 16 bits, so the last reward can ask for at most 32767;
    // EventWaffleTable has the same limit.
    int16_t requireCount = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(EventNightShiftTable);
};

struct EventNightShiftQuestTable {
    int index = 0;
    std::string text;
    // Here one row can ask for several blocks and give several items, so target goes with require,
    // and rewardId with rewardCount.
    std::vector<int> target;
    std::vector<int> require;
    std::vector<int> rewardId;
    std::vector<int> rewardCount;

    DESCRIBED(EventNightShiftQuestTable);
};

struct EventWaffleTable {
    int index = 0;
    int16_t requireCount = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(EventWaffleTable);
};

struct EventWaffleGachaTable {
    int index = 0;
    int gachaPrice = 0;

    DESCRIBED(EventWaffleGachaTable);
};

/// The marks that the florist event puts on blocks.
struct EventBlockCollectTable {
    int index = 0;
    // Held as block subtypes and not as indexes, unlike target in EventNightShiftQuestTable.
    std::vector<BlockSubType> blockColors;
    int eventFx = 0;
    std::string eventSprite;
    int placementCount = 0;
    float spawnRate = 0;

    DESCRIBED(EventBlockCollectTable);
};

} // namespace game
