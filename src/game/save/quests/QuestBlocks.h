#pragma once

#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/QuestRows.h"

namespace game {

/// The block's type as quests see it: rainbows count as specials.
inline BlockType QuestKindOf(const BlockData& block) {
    return block.type == BlockType::Rainbow ? BlockType::Special : block.type;
}

/// The family that quests and events count it for. The big bomb, which players buy, is a bomb to them.
inline int QuestFamilyOf(const BlockData& block) {
    constexpr int kBombs = 203;
    return block.sub == BlockSubType::MiddleBomb ? kBombs : block.baseID;
}

/// The quests that count blocks of that type.
inline QuestSubType QuestSubTypeOf(BlockType type) {
    switch (type) {
    case BlockType::Normal: return QuestSubType::Destroy;
    case BlockType::Special:
    case BlockType::Rainbow: return QuestSubType::DestroyBomb;
    case BlockType::Obstacle: return QuestSubType::DestroyObstacle;
    default: return QuestSubType::None;
    }
}

} // namespace game
