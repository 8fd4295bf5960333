/*
 * Shows one helper with its count and, on a tap, uses it or opens the shop for it. The count isn't
 * kept here: two events and a purchase each make `SkillCountRefresh` ask `CachingManager` for it
 * again.
 */
#include "game/stage/screen/UIStageItem.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/shops/UIWindowStageItemShop.h"
#include "game/stage/skills/SkillManager.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIManager.h"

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
    UIEvent::AddEvent<EventGoodsChange, &UIStageItem::SkillCountRefresh>(*this);
}

void UIStageItem::Set(const ItemTable& skill) {
    mSkill = skill;
    mIcon->SetSprite(skill.icon);
    SkillCountRefresh();
}

void UIStageItem::SkillCountRefresh() {
    const int64_t count = CachingManager::Instance()->GetItemCount(mSkill.index);
    mBuyObject->SetActive(count <= 0);
    mCountObject->SetActive(count > 0);
    mlabelCnt->SetText(UIUtils::GetCountForX(count));
}

void UIStageItem::OnClickButton() {
    SkillManager& skills = *SkillManager::Instance();
    // This check stands before both branches, so while the stage takes no taps or no skill can be
    // used, the shop stays shut too.
    if (!PuzzleStageManager::Instance()->TakesTaps() || !skills.CanSkillUse()) return;
    // With at least one in stock the tap uses it; only an empty stock leads to the shop.
    if (CachingManager::Instance()->GetItemCount(mSkill.index) > 0) return skills.UseSkill(mSkill.index);

    auto* shop = UIManager::Instance()->OpenModalWindow<UIWindowStageItemShop>();
    if (!shop) return;
    // The item may be gone by the time the shop calls back, so the callback holds a `Ref` and
    // tests it.
    shop->Init(mSkill, [self = Ref(*this)] {
        if (self) self->ItemBuyAniStart();
    });
}

void UIStageItem::ItemBuyAniStart() {
    constexpr int kBoughtSound = 140;
    SoundManager::PlaySound(kBoughtSound);
    motion::Swell(mIcon->Object());
    SkillCountRefresh();
}

} // namespace game
