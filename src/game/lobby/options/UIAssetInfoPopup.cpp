/*
 * Splits a diamond total into earned and bought ones for two labels.
 */
#include "game/lobby/options/UIAssetInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIAssetInfoPopup) {
    FIELD(mFreeDiamondCount);
    FIELD(mPaidDiamondCount);
}

void UIAssetInfoPopup::SetAssetInfo(int64_t diamond, int64_t paidDiamond) {
    // With 1200 diamonds, 200 of them paid, this label gets 1000.
    mFreeDiamondCount->SetText(UIUtils::GetCountComma(diamond - paidDiamond));
    mPaidDiamondCount->SetText(UIUtils::GetCountComma(paidDiamond));
}

} // namespace game
