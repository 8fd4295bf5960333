/*
 * Invites a player without a linked account to link it and shows the reward set for that. Open
 * gives back a window that is still up instead of stacking a second one, and SetInfo fills in the
 * reward. The button raises a flag on GameAccountManager and goes to the login scene, where
 * UIWindowLogin reads the flag.
 */
#include "game/account/link/UIAccountConnectPopup.h"

#include "engine/core/Describe.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIAccountConnectPopup) {
    FIELD(mItemCount);
    FIELD(mItemSprite);
    OPERATION(OnClickLobby);
}

bool UIAccountConnectPopup::IsOffered() {
    const GameAccountManager& account = *GameAccountManager::Instance();
    return !GameAccountManager::IsLogout() && !account.IsSignedInAuth() && !account.IsAccountConnected();
}

UIAccountConnectPopup* UIAccountConnectPopup::Open() {
    UIManager& windows = *UIManager::Instance();
    auto* shown = windows.FindUIWindow<UIAccountConnectPopup>(Inactive::Skip);
    return shown && !shown->IsClose() ? shown : windows.OpenModalWindow<UIAccountConnectPopup>();
}

void UIAccountConnectPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const std::vector<int>& itemAndCount = Settings().accountLinkReward;
    // The list holds an item id and then a count: {5, 300} shows the icon of item 5 and the text
    // for 300. With fewer than two entries, or an id that the table lacks, both widgets stay as
    // they are.
    if (itemAndCount.size() < 2) return;
    if (const auto item = TableStore::GetNullableData<ItemTable>(itemAndCount[0])) {
        SetSprite(mItemSprite, item->icon);
        SetText(mItemCount, UIUtils::GetCountForX(itemAndCount[1]));
    }
}

void UIAccountConnectPopup::OnClickLobby() {
    // Raised before the scene changes, because the login window reads it in its SetInfo. It stays
    // up until the link button there is clicked.
    GameAccountManager::Instance()->mIsEventAccountConnect = true;
    SendLoginScene();
}

} // namespace game
