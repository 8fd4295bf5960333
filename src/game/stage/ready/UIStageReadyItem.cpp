#include "game/stage/ready/UIStageReadyItem.h"

#include "engine/core/Describe.h"
#include "game/save/CachingManager.h"
#include "game/stage/shops/UIWindowStageReadyShop.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIStageReadyItem) {
    FIELD(mButton);
    FIELD(mIcon);
    FIELD(mCountBgObj);
    FIELD(mlabelCnt);
    FIELD(mBuyObject);
    FIELD(mObjCheck);
    FIELD(mLock);
    FIELD(mNotHaveColor);
    OPERATION(OnClickButton);
}

void UIStageReadyItem::Set(const ItemTable& skill, Usable usable) {
    mSkill = skill;
    mUsable = usable;
    SetSprite(mIcon, skill.icon);
    mLock->SetActive(usable == Usable::No);
    mButton->SetInteractable(usable == Usable::Yes);
    mObjCheck->SetActive(false);
    SkillCountRefresh();
}

std::optional<int> UIStageReadyItem::GetUseItemIndex() const {
    return mObjCheck->IsActiveSelf() && Count() > 0 ? std::optional(mSkill.index) : std::nullopt;
}

int64_t UIStageReadyItem::Count() const {
    return CachingManager::Instance()->GetItemCount(mSkill.index);
}

void UIStageReadyItem::SkillCountRefresh() {
    const bool isUsable = mUsable == Usable::Yes;
    const bool isOwned = Count() > 0;
    SetColor(mIcon, isUsable && isOwned ? Color() : mNotHaveColor);
    SetText(mlabelCnt, fmt::format("x{}", Count()));
    mCountBgObj->SetActive(isUsable && isOwned);
    // LATER ads: the mark of an advertisement in the place of the plus (SetShopAd).
    mBuyObject->SetActive(isUsable && !isOwned);
}

void UIStageReadyItem::OnClickButton() {
    if (Count() > 0) return mObjCheck->SetActive(!mObjCheck->IsActiveSelf());

    auto* shop = UIManager::Instance()->OpenModalWindow<UIWindowStageReadyShop>();
    if (!shop) return;
    shop->Init(mSkill, [self = Ref(*this)] {
        if (self) self->OnItemBuySuccess();
    });
}

void UIStageReadyItem::OnItemBuySuccess() {
    SkillCountRefresh();
    mObjCheck->SetActive(Count() > 0);
}

} // namespace game
