/*
 * Defines the rows for blocks, matches, combining pairs and blast ranges, with the enums they use.
 * BlockData is the centre: its matching and explodeRange fields hold indexes of BlockMatchData and
 * BlockExplodeRangeData rows, and a pair names two block families. The meaning of each field is
 * given in BlockRows.cpp, which has to list the same fields.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(BlockType, Empty, Normal, Special, Rainbow, Obstacle, Partition, Hole);
// The colours stand in the same order as in BlockColor but one place later, as None comes first
// here: Blue is 1, and 0 there. A plain cast between the two would be off by one.
NAMED_ENUM(BlockSubType, None, Blue, Green, Orange, Purple, Red, Yellow, Brown, White, Black, Random, Horizontal,
           Vertical, SmallBomb, MiddleBomb, LargeBomb, Missile, Generator, GoalCollect, PieceCollect, MoveCollect,
           RecoveryStep, Proliferation, ClimbHead, ClimbTail, Wrapped, Dispensor, VendingMachine, PatrolMob, TargetMob,
           ChainHolder, ChainLock, StateChange, MultiColor, TrainRail, GeneralTrainHead, ExpressTrainHead,
           GeneralTrainTail, ExpressTrainTail, TrainTransfer, TrainStationS, TrainStationE, TrainRailItem, RowLine,
           ColLine);
// None comes last, so a BlockColor set by {} is Blue. A row for a block without a colour has to
// say None.
NAMED_ENUM(BlockColor, Blue, Green, Orange, Purple, Red, Yellow, Brown, White, Black, Random, None);
NAMED_ENUM(TileLayer, Lowest, Lower, Center, Upper, Row, Column, All);
/// Bit flags.
NAMED_ENUM(BlockAnchor, Center = 0, Left = 1, Right = 2, Top = 4, Bottom = 8, TopLeft = 5, TopRight = 6, BottomLeft = 9,
           BottomRight = 10);
NAMED_ENUM(ExplodeBound, None, Box, Circle, Cross);
NAMED_ENUM(ExplodeType, None, General, Penetrate);
NAMED_ENUM(BlockSortType, Random, Distance);
NAMED_ENUM(BlockMatchType, None, Swap, Horizontal, Vertical, TShape, LShape, Square, Count, Combo);
NAMED_ENUM(ComplimentType, None, Good, Great, Excellent, Awesome);
// The order is the order of the effects in explodeFX: Ready is 0, Delay 1, Explosion 2. Moving one
// would play the wrong effect.
NAMED_ENUM(ExplodeStep, Ready, Delay, Explosion);

/// One kind of block. A `...Check` flag is set only when it holds exactly 1.
struct BlockData {
    int index = 0;
    int name = 0;
    int baseID = 0;
    int refID = 0;
    BlockType type{};
    BlockSubType sub{};
    BlockColor color{};
    TileLayer layer{};
    // Corners are sums of edges: TopLeft is 5, from Top 4 and Left 1. Finding an edge within a
    // corner takes a mask, not a comparison.
    BlockAnchor dirType{};
    // May be empty, so read it with 1 by 1 as the fallback before taking an element.
    std::vector<int> size;
    int score = 0;
    int transitionStep = 0;

    // Compare these flags with 1 instead of testing for non-zero: a 2 counts as unset.
    uint8_t moveCheck = 0;
    uint8_t matchCheck = 0;
    uint8_t destructCheck = 0;
    uint8_t proliferationCheck = 0;
    uint8_t genExplodeCheck = 0;
    uint8_t selectExplodeCheck = 0;
    uint8_t specialExplodeCheck = 0;
    uint8_t skillExplodeCheck = 0;
    uint8_t alignSortCheck = 0;
    uint8_t collectCheck = 0;
    uint8_t penetrateCheck = 0;

    ExplodeBound shapeType{};
    ExplodeType explodeType{};
    int explodeRange = 0;
    BlockColor nearExplodeMatch{};
    BlockColor overlapExplodeMatch{};

    int matching = 0;
    std::vector<int> recipe;

    int intervalTurn = 0;
    int cloneBlockID = 0;
    int cloneBlockCount = 0;
    BlockSortType cloneBlockSort{};

    int genFX = 0;
    int matchFX = 0;
    int destroyFX = 0;
    int attackFX = 0;
    std::vector<int> damageFX;
    std::vector<int> explodeFX; ///< By `ExplodeStep`.
    std::vector<int> transitionFX;
    std::vector<int> transitionAnimStep;
    std::string icon;
    std::string resource;
    std::string scoreColor;
    int poolCount = 0;

    DESCRIBED(BlockData);
};

/// A match that makes a special block.
struct BlockMatchData {
    int index = 0;
    int priority = 0;
    int sound = 0;
    std::string icon;
    BlockMatchType type{};
    std::vector<int> count;

    DESCRIBED(BlockMatchData);
};

/// Two special blocks that combine, in either order.
struct BlockMixhintData {
    int index = 0;
    int mixA = 0;
    int mixB = 0;
    int priority = 0;

    DESCRIBED(BlockMixhintData);
};

// The extent of a blast, found through explodeRange. The type decides how the numbers in
// coordinate1 are read, so the two must be changed together.
struct BlockExplodeRangeData {
    int index = 0;
    ExplodeBound type{};
    std::vector<Vec4> coordinate1;
    std::vector<Vec2> coordinate2;

    DESCRIBED(BlockExplodeRangeData);
};

} // namespace game
