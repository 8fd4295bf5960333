/*
 * Checks whether the player can pay a price or receive an item, and tells them why not.
 * `GoodsCheck` asks the save and, if wanted, opens a dialog with the words of `GetLackText`. It
 * answers at once; the way to the shop is taken later, from the dialog's callback.
 */
#include "game/shop/GoodsCheck.h"

#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/shop/CreateShopUI.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game::UIUtils {

bool GoodsCheck(GoodsType type, int64_t price, WhenLacking whenLacking, std::function<void()> onMoveShop) {
    if (type == GoodsType::Advertisement || type == GoodsType::Cash) return true;
    if (CachingManager::Instance()->IsUseItem(static_cast<int>(type), price)) return true;
    if (whenLacking == WhenLacking::StaySilent) return false;

    // Holds its own copies of the type and the callback, since it runs after `GoodsCheck` has
    // returned.
    auto onGone = [type, onMoveShop = std::move(onMoveShop)](DialogButtonClickType click) {
        if (click != DialogButtonClickType::Confirm) return;
        if (onMoveShop) onMoveShop();
        MoveShop(type);
    };
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, GetLackText(type), DialogCallback(),
                               std::move(onGone));
    // Also false if the player then goes to the shop: the purchase isn't tried again from here.
    return false;
}

std::string_view GetLackText(GoodsType type) {
    switch (type) {
    case GoodsType::Heart: return TextTables::GetText(TextId::NotEnoughHearts);
    case GoodsType::Diamond: return TextTables::GetText(TextId::NotEnoughDiamonds);
    case GoodsType::Star: return TextTables::GetText(TextId::NotEnoughStars);
    case GoodsType::Gold: return TextTables::GetText(TextId::NotEnoughGold);
    default: return "";
    }
}

bool IsRecivedHeart(int count) {
    CachingManager& save = *CachingManager::Instance();
    const bool areEndless = save.IsUseHeartPeriod();
    const int most = Settings().heartMax;
    // The limit itself may be reached: with a limit of 5 and 3 hearts held, 2 more pass and 3
    // don't. While hearts are endless, none pass.
    if (!areEndless && count + save.GetTotalHeartCount() <= most) return true;
    UIWindowToast::Open(areEndless ? TextId::HeartsUnlimited : TextId::HeartsFull);
    return false;
}

bool IsRecived(int itemIndex) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(itemIndex);
    // An index without a row answers false.
    return item && item->getAll != 0 && item->limitType != 1;
}

} // namespace game::UIUtils
