/*
 * Looks up a raid boss by its id and puts its image on the `Picture` of the same object.
 */
#include "game/social/raid/UIRaidBossImageHelper.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/tables/lookups/GuildTables.h"
#include "game/tables/rows/GuildRows.h"

namespace game {

DESCRIBE(UIRaidBossImageHelper) {}

void UIRaidBossImageHelper::SetInfo(int bossId) {
    const auto boss = GuildTables::GetRaidBossTableByBossId(bossId);
    // Set both ways, so a known boss brings back an object that an unknown one has hidden.
    Object().SetActive(boss != nullptr);
    if (boss) Object().Get<Picture>().SetSprite(boss->img);
}

} // namespace game
