/*
 * Draws one tile of the marble board from its table row: a tile colour, an icon and a line of
 * text, chosen by the cell type. Arrow cells go through ShowArrow, which also needs the position
 * to turn the arrow along its side of the board. Each case sets all three parts, so a cell can be
 * shown again with another row.
 */
#include "game/events/marble/UIEventMarble_Cell.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIEventMarble_Cell) {
    FIELD(mTile);
    FIELD(mIcon);
    FIELD(mCountLabel);
}

void UIEventMarble_Cell::Show(const EventMarbleBoard& row, int position) {
    using enum MarbleBoardCellType;
    // ShowArrow is the only one to turn the icon, so the angle of an earlier arrow must not stay
    // on a flag, a dice or an item.
    mIcon->Object().SetRotation(0);
    switch (row.cellType) {
    case START:
        mTile->SetSprite("marble_tile_pink");
        mIcon->SetSprite("marble_flag");
        mCountLabel->SetText(TextTables::GetText(TextId::MarbleStart));
        break;
    case FORWARD:
    case BACK: ShowArrow(row, position); break;
    case DICE:
        mTile->SetSprite("marble_tile_lilac");
        mIcon->SetSprite("event_marble_dice_01");
        mCountLabel->SetText(fmt::format("+{}", row.parameter));
        break;
    case SPECIAL:
    case NORMAL:
        mTile->SetSprite(row.cellType == SPECIAL ? "marble_tile_gold" : "marble_tile_cream");
        mIcon->SetSprite(TableStore::GetData<ItemTable>(row.itemId)->icon);
        mCountLabel->SetText(UIUtils::GetCountComma(row.count));
        break;
    }
}

/// The way on leads clockwise around the board, which has four cells on each side.
void UIEventMarble_Cell::ShowArrow(const EventMarbleBoard& row, int position) {
    constexpr float kWayOn[] = {180, 90, 0, -90};
    const bool isForward = row.cellType == MarbleBoardCellType::FORWARD;
    mTile->SetSprite(isForward ? "marble_tile_blue" : "marble_tile_lilac");
    mIcon->SetSprite(isForward ? "marble_arrow_blue" : "marble_arrow_purple");
    // Position 5 lies on side 5 / 4 = 1, so a forward arrow stands at 90 degrees and a backward
    // one at 270. The modulo brings position 16 back to side 0; the position must not be negative.
    mIcon->Object().SetRotation(kWayOn[position / 4 % 4] + (isForward ? 0 : 180));
    mCountLabel->SetText(fmt::format("{:+}", row.parameter));
}

} // namespace game
