/*
 * Fills the profile window from the save and leads to the windows that change the avatar and the
 * nickname. `SetInfo` shows everything at the opening. Later the name is redrawn by a callback
 * given to `UINicknamePopup`, and the picture by the avatar window, which calls `UpdateProfile`.
 * Opening also starts or ends a tutorial step.
 */
#include "game/lobby/profile/UIWindowMyProfile.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/frame/UIEvent.h"
#include "game/help/PlayerIdText.h"
#include "game/lobby/profile/UINicknamePopup.h"
#include "game/lobby/profile/UIWindowMyProfileImage.h"
#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kAccountLinkLesson = 500005;

/// Only a player who is logged in with the device's own identity has anything to link.
void OfferAccountLinkLesson() {
    if (GameAccountManager::IsLogging() && !GameAccountManager::Instance()->IsSignedInAuth())
        TutorialManager::Instance()->RunStep(kAccountLinkLesson);
    else TutorialManager::Instance()->EndStep(kAccountLinkLesson);
}

} // namespace

DESCRIBE(UIWindowMyProfile) {
    FIELD(mSpriteProfile);
    FIELD(mLabelNickName);
    FIELD(mUserID);
    FIELD(mNickNameBadge);
    OPERATION(OnClickCharacter);
    OPERATION(OnChangeNickName);
}

void UIWindowMyProfile::ShowChosenAvatar(Picture& picture) {
    // The avatar's number is also its key in the item table, which has the icon. Without such a
    // row the picture stays as it was.
    if (const auto avatar = TableStore::GetNullableData<ItemTable>(CachingManager::Instance()->GetStandByAvatar()))
        picture.SetSprite(avatar->icon);
}

void UIWindowMyProfile::SetInfo(const IUIInfoData& data) {
    UpdateProfile();
    UpdateNickName();
    OfferAccountLinkLesson();
    UIBasePopup::SetInfo(data);
}

void UIWindowMyProfile::Close() {
    UIEvent::Invoke<EventConnectedPlatform>(); // The badges of the free name change follow.
    UIBasePopup::Close();
}

void UIWindowMyProfile::UpdateProfile() {
    mUserID->SetText(PlayerIdText());
    ShowChosenAvatar(*mSpriteProfile);
}

void UIWindowMyProfile::UpdateNickName() {
    const CachingManager& save = *CachingManager::Instance();
    // A dash stands in for a player who has no name yet.
    mLabelNickName->SetText(save.GetUserName().empty() ? "-" : save.GetUserName());
    mNickNameBadge->SetActive(save.IsNickNameChangeFree());
}

void UIWindowMyProfile::OnClickCharacter() {
    UIManager::Instance()->OpenModalWindow<UIWindowMyProfileImage>();
}

void UIWindowMyProfile::OnChangeNickName() {
    // The server must take the new name.
    if (GameAccountManager::IsLogout() && !CheckSession(TapAgain(*this, &Self::OnChangeNickName))) return;
    // The popup does not wait for the outcome of this request. It checks the session itself before
    // it sends a name.
    GameAccountManager::Instance()->RequestLoginSession();

    auto* popup = UIManager::Instance()->OpenModalWindow<UINicknamePopup>();
    if (!popup) return;
    // The popup can outlive this window, so the callback tests its `Ref` before it redraws the
    // name.
    popup->SetChangeNickNameCallBack([profile = Ref<UIWindowMyProfile>(this)] {
        if (profile) profile->UpdateNickName();
    });
}

} // namespace game
