#include "game/stage/challenge/ChallengeWeek.h"

#include "game/account/SendLoginScene.h"
#include "game/save/CachingManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

bool GoesChallengeOn(std::function<void()> onOver, std::function<void()> tap) {
    const CachingManager& save = *CachingManager::Instance();
    if (save.MayChallengeBeOver()) return CheckSession(std::move(tap));
    if (!save.CheckChallengeInfoExpire()) return true;
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::ChallengeOver,
                               [onOver = std::move(onOver)](DialogButtonClickType) { onOver(); });
    return false;
}

} // namespace game
