#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(ItemType, NONE = -1, GOODS, COSTUME, ITEMS, ADREMOVE);
/// The item ids that prices are paid in. Any other item id may stand for one too.
NAMED_ENUM(GoodsType, Heart = 5, Diamond = 6, Advertisement = 7, Star = 8, Cash = 9, Gold = 10, MysteryPiece = 1998);

struct ItemTable {
    int index = 0;
    int invenType = 0; ///< An `ItemType`.
    int name = 0;
    int desc = 0;
    int baseId = 0;
    int16_t show = 0;
    int16_t limitType = 0;
    int64_t limitTime = 0;
    std::string icon;
    std::string iconlist;
    int16_t sortTop = 0;
    int16_t timeCheck = 0;
    int16_t getAll = 0;
    int package = 0;

    DESCRIBED(ItemTable);
};

/// One prize of a draw.
struct GachaTable {
    int index = 0;
    int16_t type = 0;
    int probability = 0;
    int itemId = 0;
    int count = 0;

    DESCRIBED(GachaTable);
};

/// What buying a package grants.
struct PackageTable {
    int index = 0;
    std::vector<int> content;
    std::vector<int64_t> count;
    std::string shopImg;

    DESCRIBED(PackageTable);
};

struct AvatarTable {
    int index = 0;
    int name = 0;
    std::string profileGameImg;

    DESCRIBED(AvatarTable);
};

} // namespace game
