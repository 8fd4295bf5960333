/*
 * Opens a modeless message window, fills in its three texts and passes the caller's callback to
 * OpenPopup, which keeps it as the close callback.
 */
#include "game/ui/windows/UICommonPopup.h"

#include "engine/core/Describe.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UICommonPopup) {
    FIELD(mTitle);
    FIELD(mDescription);
    FIELD(mButtonText);
}

UICommonPopup* UICommonPopup::Open(const WindowText& title, const WindowText& description, const WindowText& buttonText,
                                   Callback callBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UICommonPopup>();
    if (!popup) return nullptr;
    SetText(popup->mTitle, title.words);
    SetText(popup->mDescription, description.words);
    SetText(popup->mButtonText, buttonText.words);
    // Has to follow the opening, which forgets the callbacks of the last user.
    popup->OpenPopup(std::move(callBack));
    return popup;
}

} // namespace game
