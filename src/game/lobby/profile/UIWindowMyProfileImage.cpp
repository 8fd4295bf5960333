/*
 * Lists the avatars of the table and lets a tap choose one. `SetInfo` collects their numbers, and
 * the list view then asks for items by position, which `OnUpdateItem` turns into table rows. A
 * tapped item passes its number up to the window, which sends the choice. If that changed the
 * save, the list and the other windows that show the picture are drawn again.
 */
#include "game/lobby/profile/UIWindowMyProfileImage.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/lobby/UIWindowMenu.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/lobby/profile/AvatarChoose.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowMyProfileImage) {
    FIELD(mListView);
}

void UIWindowMyProfileImage::SetInfo(const IUIInfoData& data) {
    // Without this, a second `SetInfo` on the same window would list each avatar twice.
    mListCharacter.clear();
    for (const auto& avatar : TableStore::Rows<AvatarTable>()) mListCharacter.push_back(avatar->index);
    std::ranges::sort(mListCharacter);

    // Set before `Init`, which may already ask for items. The index is a position and not an
    // avatar: with avatars 3, 7 and 9, index 1 shows avatar 7.
    mListView->OnUpdateItem = [this](int index, SceneObject& item) {
        const int avatar = mListCharacter[static_cast<size_t>(index)];
        item.Get<UIScrollItemCharacter>().SetUI(*TableStore::GetData<AvatarTable>(avatar));
    };
    mListView->Init(static_cast<int>(mListCharacter.size()));
    UIWindowCache::SetInfo(data);
}

void UIWindowMyProfileImage::OnClickCharacter(int avatar) {
    // `OnAvatarChoose` answers false for the avatar that is chosen already, and then there is
    // nothing to redraw.
    if (!Send(AvatarChooseMsg{avatar})) return;

    // Both the old and the new choice change their looks, so the list is refreshed and not just
    // the tapped item.
    mListView->Refresh(KeepInBounds::Yes);
    const UIManager& windows = *UIManager::Instance();
    if (auto* profile = windows.FindUIWindow<UIWindowMyProfile>(Inactive::Skip)) profile->UpdateProfile();
    if (auto* menu = windows.FindUIWindow<UIWindowMenu>(Inactive::Skip)) menu->UpdateProfileImage();
    // The top bar is looked for even while it is inactive, so that it does not come back with the
    // old picture.
    if (auto* bar = windows.FindUIWindow<UIWindowTopWidget>(Inactive::Include)) bar->UpdateProfileImage();
}

DESCRIBE(UIScrollItemCharacter) {
    FIELD(mRootWidget);
    FIELD(mSpriteCharacter);
    FIELD(mName);
    FIELD(mSelected);
    OPERATION(OnClick);
}

void UIScrollItemCharacter::SetUI(const AvatarTable& avatar) {
    constexpr float kAlphaOfOthers = 0.5f;
    mAvatar = avatar.index;
    // The choice is read from the save each time, so a refresh of the list is enough to move the
    // mark.
    const bool isChosen = mAvatar == CachingManager::Instance()->GetStandByAvatar();
    mSelected->SetActive(isChosen);
    mRootWidget->SetAlpha(isChosen ? 1 : kAlphaOfOthers);
    mName->SetText(TextTables::GetText(avatar.name));
    // The name comes from the avatar's row, but the icon from the item with the same number.
    if (const auto item = TableStore::GetNullableData<ItemTable>(mAvatar)) mSpriteCharacter->SetSprite(item->icon);
}

void UIScrollItemCharacter::OnClick() {
    if (auto* window = Object().FindAbove<UIWindowMyProfileImage>(Inactive::Skip)) window->OnClickCharacter(mAvatar);
}

} // namespace game
