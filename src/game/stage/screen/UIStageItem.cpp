#include "game/stage/screen/UIStageItem.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIStageItem) {
    FIELD(mIcon);
    FIELD(mBuyObject);
    FIELD(mCountObject);
    FIELD(mlabelCnt);
    OPERATION(OnClickButton);
}

void UIStageItem::OnCreated() {
    UIEvent::AddEvent<InGameSkillUseCountRefresh, &UIStageItem::SkillCountRefresh>(*this);
}

void UIStageItem::Set(const ItemTable& skill) {
    mItemId = skill.index;
    mIcon->SetSprite(skill.icon);
    SkillCountRefresh();
}

void UIStageItem::SkillCountRefresh() {
    const int64_t count = CachingManager::Instance()->GetItemCount(mItemId);
    mBuyObject->SetActive(count <= 0);
    mCountObject->SetActive(count > 0);
    mlabelCnt->SetText(fmt::format("x{}", count));
}

void UIStageItem::OnClickButton() {
    // LATER helpers: while the stage is Started and no skill is busy, use the skill, or open its shop if none is owned.
    UIWindowToast::Open(TextId::ComingSoon);
}

} // namespace game
