/*
 * Holds the rows for guild badges, guild languages and raids as plain structs whose members start
 * at zero or empty. They refer to items, texts and blocks by number, not by pointer, so a row owns
 * nothing but its own strings and lists.
 */
#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(GuildBadgeType, Basic, Premium);

struct GuildBadgeTable {
    int index = 0;
    int16_t onOff = 0;
    int16_t sort = 0;
    GuildBadgeType Type{};
    int moneyType = 0;
    int price = 0;
    std::string resources;

    DESCRIBED(GuildBadgeTable);
};

struct GuildLanguageTable {
    int index = 0;
    std::string language;
    std::string code;

    DESCRIBED(GuildLanguageTable);
};

struct RaidBossTable {
    int index = 0;
    // Separate from index: a raid names its boss by this number, so a lookup by index can find
    // another boss.
    int bossId = 0;
    int name = 0;
    std::string img;
    int attribution = 0;
    std::vector<int> dialogue;

    DESCRIBED(RaidBossTable);
};

struct RaidLevelTable {
    int index = 0;
    int lv = 0;
    int bossHP = 0;
    int rewardMin = 0;
    int rewardMax = 0;
    int64_t expire = 0;
    int appearRate = 0;

    DESCRIBED(RaidLevelTable);
};

struct RaidRewardTable {
    // Merely the row's number, unlike in RaidRankingRewardTable, where index is the place reached.
    int index = 0;
    int rewardId = 0;
    int count = 0;

    DESCRIBED(RaidRewardTable);
};

struct RaidBonusTable {
    int index = 0;
    int bonusLv = 0;
    int bonusAtt = 0;

    DESCRIBED(RaidBonusTable);
};

struct RaidRankingRewardTable {
    int index = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(RaidRankingRewardTable);
};

} // namespace game
