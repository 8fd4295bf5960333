#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct RaidBossTable;

struct RaidHit {
    int damage = 0;
    bool applyedBonus = false;
};

class GuildTables {
public:
    static RowRef<RaidBossTable> GetRaidBossTableByBossId(int raidBossId);
    /// No character has an attribute that counts against a boss.
    static bool IsApplyAttributeBonus(int /*bossId*/, int /*characterIndex*/) { return false; }
    /// The damage of one hit.
    static int GetRaidDamage(int characterLevel, bool useableCharacter, bool attributeBonus);
    static RaidHit GetRaidDamage(int characterIndex, int characterLevel, int raidBossId, bool useSkill);
};

} // namespace game
