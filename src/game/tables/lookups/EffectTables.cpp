/*
 * Picks the sound table by id range, and collects the ids of effects whose `fe` or `be` is at
 * least 1 into two lists.
 */
#include "game/tables/lookups/EffectTables.h"

#include "game/tables/TableStore.h"
#include "game/tables/rows/EffectRows.h"

namespace game {

RowRef<SoundInfoData> EffectTables::GetSoundData(int index) {
    if (index >= kFirstBuiltInSound) return TableStore::GetNullableData<ResourceSoundData>(index);
    return TableStore::GetNullableData<SoundData>(index);
}

void EffectTables::EffectTableWrapping() {
    // Cleared first, so that wrapping again doesn't list an effect twice.
    mPreLobbyLoading.clear();
    mPreStageLoading.clear();
    for (const RowRef<EffectTable>& effect : TableStore::Rows<EffectTable>()) {
        if (effect->fe >= 1) mPreLobbyLoading.push_back(effect->index);
        if (effect->be >= 1) mPreStageLoading.push_back(effect->index);
    }
}

} // namespace game
