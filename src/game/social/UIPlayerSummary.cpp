/*
 * Draws a player's summary into whichever labels the template has, and works out which stage
 * number to show for their progress. The picture is found through the tables, the time from the
 * game's clock.
 */
#include "game/social/UIPlayerSummary.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/TimeTexts.h"

namespace game {

// With a highest index of 100, clearing 99 or 100 both lead to 100, so no stage past the table is
// named.
int NumberOfStageAfter(int cleared) {
    return CachingManager::ConvertStageNum(std::min(cleared + 1, GameTableManager::Instance()->GetMaxStageIndex()));
}

DESCRIBE(UIPlayerSummary) {
    FIELD(mThumbnail);
    FIELD(mName);
    FIELD(mStage).Optional();
    FIELD(mLastLogin).Optional();
}

void UIPlayerSummary::Show(const PlayerSummary& player) {
    const auto avatar = TableStore::GetNullableData<AvatarTable>(player.avatar);
    // The avatar's row leads to an item's row, which has the icon. If either is missing, the
    // sprite name is empty.
    const auto item = avatar ? TableStore::GetNullableData<ItemTable>(avatar->index) : nullptr;
    mThumbnail->SetSprite(item ? item->icon : "");
    mName->SetText(player.name);
    if (mStage) mStage->SetText(FilledText(TextId::StageNumber, NumberOfStageAfter(player.finalStage)));
    if (mLastLogin) {
        const int64_t away = TimeManager::Now() - player.lastTime;
        mLastLogin->SetText(FilledText(TextId::LastSeen, UIUtils::GetLastTime(away)));
    }
}

} // namespace game
