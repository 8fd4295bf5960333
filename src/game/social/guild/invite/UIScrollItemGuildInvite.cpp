/*
 * Shows a friend with exactly one of three buttons, chosen by their guild and by whether they have
 * been invited.
 */
#include "game/social/guild/invite/UIScrollItemGuildInvite.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/guild/GuildManager.h"

namespace game {

DESCRIBE(UIScrollItemGuildInvite) {
    FIELD(mInviteButton);
    FIELD(mDisableButton);
    FIELD(mOffButton);
    OPERATION(OnButtonInvite);
}

void UIScrollItemGuildInvite::SetInfo(const FriendData& data, bool isInvited, std::function<void(int64_t)> onInvite) {
    UIScrollItemFriendBase::SetInfo(data);
    mOnInvite = std::move(onInvite);
    // This case outranks the others. Otherwise a guild id of 0 or less gives the invite button,
    // and an id of another guild, say 7, the disabled one.
    const bool isOff = isInvited || GuildManager::Instance()->IsMyGuild(data.departmentId);
    mOffButton->SetActive(isOff);
    mInviteButton->SetActive(!isOff && data.departmentId <= 0);
    mDisableButton->SetActive(!isOff && data.departmentId > 0);
}

void UIScrollItemGuildInvite::OnButtonInvite() {
    if (mOnInvite) mOnInvite(mFriendKey);
}

} // namespace game
