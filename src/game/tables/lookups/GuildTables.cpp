/*
 * Works out the damage of one raid hit. The overload that takes a boss checks the boss and the
 * bonus, then leaves the number to the one that knows only the level.
 */
#include "game/tables/lookups/GuildTables.h"

#include "game/tables/TableStore.h"
#include "game/tables/rows/GuildRows.h"

namespace game {
namespace {

constexpr int kDamageWithoutCharacter = 1;
constexpr int kDamageOfUnknownLevel = 4;

} // namespace

RowRef<RaidBossTable> GuildTables::GetRaidBossTableByBossId(int raidBossId) {
    return TableStore::Rows<RaidBossTable>().FindFirst(
        [=](const RaidBossTable& boss) { return boss.bossId == raidBossId; });
}

int GuildTables::GetRaidDamage(int characterLevel, bool useableCharacter, bool attributeBonus) {
    if (!useableCharacter) return kDamageWithoutCharacter;
    const auto level = TableStore::GetNullableData<RaidBonusTable>(characterLevel);
    // A usable character whose level has no row does 4, not the 1 of an unusable one.
    if (!level) return kDamageOfUnknownLevel;
    return attributeBonus ? level->bonusAtt : level->bonusLv;
}

RaidHit GuildTables::GetRaidDamage(int characterIndex, int characterLevel, int raidBossId, bool useSkill) {
    // An unknown boss takes 1 whatever the level, and `applyedBonus` stays false.
    if (!GetRaidBossTableByBossId(raidBossId)) return {kDamageWithoutCharacter};
    // Without `useSkill` the character also counts as unusable below, so the damage is 1.
    const bool bonus = useSkill && IsApplyAttributeBonus(raidBossId, characterIndex);
    return {GetRaidDamage(characterLevel, useSkill, bonus), bonus};
}

} // namespace game
