/*
 * Decides by the cached state of the week. Only `MayBeOver` leaves the answer to `CheckSession`,
 * and only `Over` opens the dialog.
 */
#include "game/stage/challenge/ChallengeWeek.h"

#include "game/account/SendLoginScene.h"
#include "game/save/CachingManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

bool GoesChallengeOn(std::function<void()> onOver, std::function<void()> tap) {
    switch (CachingManager::Instance()->ChallengeState()) {
    case WeekState::GoesOn: return true;
    case WeekState::MayBeOver: return CheckSession(std::move(tap));
    case WeekState::Over: break;
    }
    // `onOver` follows the click, not this call, so the dialog keeps its own copy.
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::ChallengeOver,
                               [onOver = std::move(onOver)](DialogButtonClickType) { onOver(); });
    return false;
}

} // namespace game
