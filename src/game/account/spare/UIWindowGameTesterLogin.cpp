/*
 * Keeps a typed id in two stages: mPreID follows each accepted edit, and mUid changes only on
 * submit. PlayerPIN reads the second, so an unfinished edit never shows outside.
 */
#include "game/account/spare/UIWindowGameTesterLogin.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/ui/TextField.h"
#include "game/account/login/VersionText.h"
#include "game/assets/SoundManager.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowGameTesterLogin) {
    FIELD(mVersion);
    FIELD(mInput);
    OPERATION(OnKeySubmitLogin);
}

std::optional<std::string> UIWindowGameTesterLogin::PlayerPIN() {
    const auto* window = UIManager::Instance()->FindUIWindow<UIWindowGameTesterLogin>(Inactive::Include);
    // A window in which nothing was submitted gives an empty string, not nullopt.
    return window ? std::optional(window->mUid) : std::nullopt;
}

void UIWindowGameTesterLogin::OnCreated() {
    UIBaseWindow::OnCreated();
    mVersion->SetText(LoginVersionText());
    mInput->onChange.Add(*this, [this] { OnChangeLoginID(); });
}

void UIWindowGameTesterLogin::OnChangeLoginID() {
    const std::string typed(Trim(mInput->Text()));
    // Text that the check reports leaves the last accepted id in place, and the field is then set
    // back to it.
    if (!TextTables::CheckingSpecialText(typed)) mPreID = typed;
    // Notify::No keeps this correction from calling the handler again.
    if (mInput->Text() != mPreID) mInput->SetText(mPreID, Notify::No);
}

void UIWindowGameTesterLogin::OnKeySubmitLogin() {
    if (mPreID.empty()) return;
    mUid = mPreID;
    SoundManager::Instance()->PlaySound(kClickSound);
}

} // namespace game
