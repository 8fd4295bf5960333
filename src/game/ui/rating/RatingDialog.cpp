/*
 * Both buttons end in one answer step, which takes the callback out of its member before running
 * it, so a second tap finds none. The dialog then closes itself.
 */
#include "game/ui/rating/RatingDialog.h"

#include "engine/core/Describe.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"

namespace game {

DESCRIBE(RatingDialog) {
    OPERATION(OnConfirmClick);
    OPERATION(OnClose);
}

void RatingDialog::Answer(DialogButtonClickType click) {
    // If the callback opens this dialog again, the number changes and the new opening isn't
    // closed.
    const int opening = Opening();
    if (const DialogCallback callback = std::exchange(mCallBack, {})) callback(click);
    if (Opening() == opening) Close();
}

bool RatingDialog::OnKeyEscapeExcute() {
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, 1);
    return true;
}

} // namespace game
