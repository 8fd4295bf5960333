#include "game/lobby/options/UIAssetInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"

namespace game {

DESCRIBE(UIAssetInfoPopup) {
    FIELD(mFreeDiamondCount);
    FIELD(mPaidDiamondCount);
}

void UIAssetInfoPopup::SetAssetInfo(int64_t diamond, int64_t paidDiamond) {
    mFreeDiamondCount->SetText(std::to_string(diamond - paidDiamond));
    mPaidDiamondCount->SetText(std::to_string(paidDiamond));
}

} // namespace game
