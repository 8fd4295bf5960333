/*
 * Opens a dialog once, when a stored mark says that it is due, and then passes control to `next`.
 */
#include "game/lobby/spare/ChallengeGuide.h"

#include "game/analytics/LogManager.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

void LobbyChallengeModeGuidePopup(const std::function<void()>& next) {
    constexpr int kDue = 1;
    constexpr int kTold = 2;
    LogManager::SendOnce("A596_ChallengeChk");
    // Only 1 is due. The default 0 and the 2 of a player already told both go straight on.
    if (LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, 0) != kDue) return next();
    // Marked before the dialog opens, so leaving the game without an answer does not bring it
    // back.
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, kTold);
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::ChallengeOpened,
                               TextId::ChallengeOpenedHint, [next](DialogButtonClickType) { next(); });
}

} // namespace game
