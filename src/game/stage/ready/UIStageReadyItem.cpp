#include "game/stage/ready/UIStageReadyItem.h"

#include "engine/core/Describe.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIStageReadyItem) {
    FIELD(mButton);
    FIELD(mIcon);
    FIELD(mCountBgObj);
    FIELD(mlabelCnt);
    FIELD(mLock);
    FIELD(mNotHaveColor);
    OPERATION(OnClickButton);
}

void UIStageReadyItem::Set(const ItemTable& skill, Usable usable) {
    const bool isUsable = usable == Usable::Yes;
    const int64_t count = CachingManager::Instance()->GetItemCount(skill.index);
    SetSprite(mIcon, skill.icon);
    SetColor(mIcon, isUsable && count > 0 ? Color() : mNotHaveColor);
    SetText(mlabelCnt, "x" + std::to_string(count));
    // LATER shop: with none left, a plus in the place of the count. LATER ads: or the mark of an advertisement.
    mCountBgObj->SetActive(isUsable);
    mLock->SetActive(!isUsable);
    mButton->SetInteractable(isUsable);
}

void UIStageReadyItem::OnClickButton() {
    // LATER helpers: tick it, or with none left open `UIWindowStageReadyShop`.
    UIWindowToast::Open(TextId::ComingSoon);
}

} // namespace game
