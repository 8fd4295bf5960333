/*
 * Shows a question with a row of goods and reports the player's answer. Open fills in the texts,
 * the slots and the callback at each opening. The confirm button and ClosePopup both end in
 * OnCallBack, which answers first and closes afterwards.
 */
#include "game/ui/windows/UICommonGoodsPopup.h"

#include "engine/core/Describe.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UICommonGoodsPopup) {
    FIELD(mTitle);
    FIELD(mDescription);
    FIELD(mButtonText);
    FIELD(mGoodsGroup);
    FIELD(mGoodsIcons);
    FIELD(mGoodsCounts);
    OPERATION(OnConfirmClick);
}

UICommonGoodsPopup* UICommonGoodsPopup::Open(const WindowText& title, const WindowText& description,
                                             std::span<const Amount> goods, AnswerCallback callBack,
                                             const WindowText& buttonText) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UICommonGoodsPopup>();
    // If the window does not open, the callback is never run; null is the caller's only sign.
    if (!popup) return nullptr;
    popup->mTitle->SetText(title.words);
    popup->mDescription->SetText(description.words);
    popup->mButtonText->SetText(buttonText.words);
    popup->SetGoods(goods);
    popup->mCallBack = std::move(callBack);
    return popup;
}

void UICommonGoodsPopup::SetGoods(std::span<const Amount> goods) {
    // One index runs through all three lists, so each group in use needs its icon and count. With
    // 2 amounts and 4 slots, the last 2 are hidden.
    for (size_t slot = 0; slot < mGoodsGroup.size(); ++slot) {
        mGoodsGroup[slot]->SetActive(slot < goods.size());
        if (slot >= goods.size()) continue;
        mGoodsIcons[slot]->SetSprite(TableStore::GetData<ItemTable>(static_cast<int>(goods[slot].type))->icon);
        mGoodsCounts[slot]->SetText(UIUtils::GetCountComma(goods[slot].value));
    }
}

void UICommonGoodsPopup::OnCallBack(int answer) {
    const int opening = Opening();
    if (const AnswerCallback callback = std::exchange(mCallBack, {})) callback(answer);
    // If the callback has opened this popup again, the count has gone from, say, 3 to 4, and
    // closing now would shut the new question.
    if (Opening() == opening) Close();
}

} // namespace game
