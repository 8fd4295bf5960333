/*
 * Stores the chosen avatar in the save and answers whether that changed anything; the current
 * avatar is not written again.
 */
#include "game/lobby/profile/AvatarChoose.h"

#include "game/save/CachingManager.h"

namespace game {

bool OnAvatarChoose(const AvatarChooseMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    if (message.avatar == save.GetStandByAvatar()) return false;
    save.SetStandByAvatar(message.avatar);
    return true;
}

} // namespace game
