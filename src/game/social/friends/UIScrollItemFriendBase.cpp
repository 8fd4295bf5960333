#include "game/social/friends/UIScrollItemFriendBase.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/Format.h"
#include "game/frame/TimeManager.h"
#include "game/net/WebTextures.h"
#include "game/save/CachingManager.h"
#include "game/social/friends/FriendManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/TimeTexts.h"

namespace game {

DESCRIBE(UIScrollItemFriendBase) {
    FIELD(mSpriteThumbNail);
    FIELD(mPictureTexture);
    FIELD(mLabelUserName);
    FIELD(mLabelStage);
    FIELD(mLabelTime);
    FIELD(mObjNew);
}

void UIScrollItemFriendBase::SetInfo(const FriendData& data) {
    mFriendKey = data.friendKey;
    const auto avatar = TableStore::GetNullableData<AvatarTable>(data.buddy);
    const auto item = avatar ? TableStore::GetNullableData<ItemTable>(avatar->index) : nullptr;
    mSpriteThumbNail->SetSprite(item ? item->icon : "");
    mLabelUserName->SetText(data.name);
    const int stage = data.lastStage == 0 ? 1 : CachingManager::ConvertStageNum(data.lastStage + 1);
    mLabelStage->SetText(Text::Format(TextTables::GetText(TextId::StageNumber), stage));
    const int64_t away = TimeManager::GetCurrentServerTimeLong() - data.lastTime;
    mLabelTime->SetText(Text::Format(TextTables::GetText(TextId::LastSeen), UIUtils::GetLastTime(away)));
    ShowNew(false);
    SetSnsProfilePicture(data.facebook);
}

void UIScrollItemFriendBase::ShowNew(bool isNew) {
    mObjNew->SetActive(isNew);
}

void UIScrollItemFriendBase::SetSnsProfilePicture(int64_t facebookId) {
    mFacebookId = facebookId;
    const FacebookFriendData* known = FriendManager::Instance()->GetFacebookFriendUserData(facebookId);
    mPictureTexture->SetTexture(known ? Asset<Texture>(known->texture) : nullptr);
    if (!known || known->texture || known->url.empty()) return;

    RequestTextureURL2(known->url, [row = Ref(this), facebookId](const std::shared_ptr<Texture>& texture) {
        FriendManager* friends = FriendManager::Instance();
        if (!texture || !friends) return;
        friends->SetFacebookFriendTexture(facebookId, texture);
        if (row && row->mFacebookId == facebookId) row->mPictureTexture->SetTexture(texture);
    });
}

} // namespace game
