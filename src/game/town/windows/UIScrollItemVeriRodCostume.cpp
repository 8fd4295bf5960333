/*
 * Draws one costume cell from its state and from whether the resident wears it, and keeps the
 * callback for a tap.
 */
#include "game/town/windows/UIScrollItemVeriRodCostume.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/town/windows/CostumeIcon.h"

namespace game {

DESCRIBE(UIScrollItemVeriRodCostume) {
    FIELD(mIcon);
    FIELD(mSelect);
    FIELD(mLock);
    OPERATION(OnSelectItem);
}

void UIScrollItemVeriRodCostume::SetInfo(const UIVeriRodCostumePopup::Choice& costume, bool isWorn,
                                         std::function<void()> onClick) {
    using enum UIVeriRodCostumePopup::PimCostumeState;
    mClickAction = std::move(onClick);
    mSelect->SetActive(isWorn);
    mLock->SetActive(costume.state == NONE);
    mIcon->SetSprite(CostumeIcon(costume.itemIndex));
    // Opacity is 1 for an owned, free costume, 0.5 for one in use and 0.45 for one not owned. The
    // last two look nearly alike; the lock tells them apart.
    mIcon->SetColor(kWhite.WithAlpha(costume.state == HAVE ? 1 : costume.state == USE ? 0.5f : 0.45f));
}

} // namespace game
