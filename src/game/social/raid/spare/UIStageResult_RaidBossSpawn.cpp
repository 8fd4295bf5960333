/*
 * Fills and shows a panel that presents a raid boss with its picture, its level and name, and one
 * of its lines picked at random. `SetInfo` hides the panel before it fills it, so `Pop` has to
 * come after it; the other way round the panel would stay hidden.
 */
#include "game/social/raid/spare/UIStageResult_RaidBossSpawn.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/assets/SoundManager.h"
#include "game/social/raid/UIRaidBossImageHelper.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/GuildTables.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/GuildRows.h"

namespace game {
namespace {

constexpr int kBossSqueaks = 29060;

} // namespace

DESCRIBE(UIStageResult_RaidBossSpawn) {
    FIELD(mBossIcon);
    FIELD(mNameLabel);
    FIELD(mSpeechLabel);
}

void UIStageResult_RaidBossSpawn::SetInfo(int newBossId, int newBossLevel) {
    Close();
    const auto boss = GuildTables::GetRaidBossTableByBossId(newBossId);
    if (!boss) return;
    SoundManager::PlaySound(kBossSqueaks);
    mBossIcon->SetInfo(newBossId);
    const std::string level = FilledText(TextId::Level, newBossLevel);
    mNameLabel->SetText(fmt::format("{} {}", level, TextTables::GetText(boss->name)));
    if (boss->dialogue.empty()) return;
    // The result is used as an index without a check, so the range must leave out its upper end:
    // three lines give 0, 1 or 2. An empty list has returned above, as it has no valid index.
    const int line = Chance::Get().Looks().Range(0, static_cast<int>(boss->dialogue.size()));
    mSpeechLabel->SetText(TextTables::GetText(boss->dialogue[line]));
}

void UIStageResult_RaidBossSpawn::Pop() {
    Object().SetActive(true);
}

void UIStageResult_RaidBossSpawn::Close() {
    Object().SetActive(false);
}

} // namespace game
