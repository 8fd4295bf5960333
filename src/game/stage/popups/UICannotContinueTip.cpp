/*
 * Picks one tip at random from those listed for a block and shows its icon and text, or hides
 * itself when the block has none.
 */
#include "game/stage/popups/UICannotContinueTip.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(TipData) {
    FIELD(spriteName);
    FIELD(blockId);
    FIELD(textIndex);
}

DESCRIBE(UICannotContinueTip) {
    FIELD(mIcon);
    FIELD(mLabel);
    FIELD(mDatas);
}

bool UICannotContinueTip::ShowFor(int blockId) {
    // Works on a copy, as the erase would otherwise take the tips of other blocks out of mDatas
    // for later calls.
    std::vector<TipData> tips = mDatas;
    std::erase_if(tips, [blockId](const TipData& tip) { return tip.blockId != blockId; });
    Object().SetActive(!tips.empty());
    if (tips.empty()) return false;

    const TipData& tip = tips[static_cast<size_t>(Chance::Get().Looks().Range(0, static_cast<int>(tips.size())))];
    SetSprite(mIcon, tip.spriteName);
    SetText(mLabel, TextTables::GetText(tip.textIndex));
    return true;
}

} // namespace game
