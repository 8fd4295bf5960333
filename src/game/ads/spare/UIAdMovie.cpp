/*
 * Keeps a button's count label, its mark and its own visibility in step with the shop's free gold
 * offer. FindParts looks up the child objects, and UpdateCount then combines the configured offer
 * with the saved purchase record. UpdateCount doesn't run by itself: whoever changes the offer or
 * the record has to call it.
 */
#include "game/ads/spare/UIAdMovie.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ShopRows.h"

namespace game {

DESCRIBE(UIAdMovie) {
    FIELD(mLabelCount).Optional();
}

void UIAdMovie::FindParts() {
    mBtn = Object().FindBelow<Button>(Inactive::Include);
    mObjCount = Object().FindChild("spr_icon_bg", Depth::Descendants);
    mObjNew = Object().FindChild("spr_alarm", Depth::Descendants);
}

float UIAdMovie::BtnHeight() const {
    constexpr float kUsualHeight = 80;
    return mBtn ? mBtn->Size().y : kUsualHeight;
}

void UIAdMovie::DisableCount() {
    // Looks the parts up anew, so this also works before OnCreated has run.
    FindParts();
    if (mObjCount) mObjCount->SetActive(false);
}

void UIAdMovie::UpdateCount() {
    const RowRef<ContentsConfiguration> contents = GameTableManager::Instance()->ContentsConf();
    const int index = contents ? contents->freeGold : 0;
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(index);
    const std::optional<PurchaseApiData> taken = CachingManager::Instance()->GetCopyLimitInfo(index);
    // Without a purchase record the mark keeps the state it had. With one, it shows when the
    // cooldown has run out or no offer exists.
    if (taken && mObjNew)
        mObjNew->SetActive(!offer || TimeManager::Instance()->SecondsLeft(taken->available, offer->cooltime) == 0);

    const int limit = offer ? offer->limitCount : 0;
    // A limit of 3 with 1 taken leaves 2, shown as "2/3". A missing offer gives 0, which hides the
    // object.
    const int left = limit - (taken ? taken->count : 0);
    Object().SetActive(left > 0);
    if (mLabelCount)
        mLabelCount->SetText(fmt::format("{}/{}", LoginState::Current().loggedIn ? std::to_string(left) : "*", limit));
}

} // namespace game
