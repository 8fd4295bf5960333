/*
 * Shows one language's name and passes its number to the callback from SetInfo; it doesn't mark
 * itself, but waits for its owner to call ShowChosen.
 */
#include "game/social/guild/found/UIGuildLanguageButton.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/social/guild/UIGuildSummary.h"

namespace game {

DESCRIBE(UIGuildLanguageButton) {
    FIELD(mName);
    FIELD(mSelect);
    OPERATION(OnLanguageClick);
}

void UIGuildLanguageButton::SetInfo(int language, std::function<void(int)> clickCallBack) {
    mLanguage = language;
    mClickCallBack = std::move(clickCallBack);
    mName->SetText(UIGuildSummary::LanguageName(language));
}

void UIGuildLanguageButton::ShowChosen(bool isChosen) {
    mSelect->SetActive(isChosen);
}

void UIGuildLanguageButton::OnLanguageClick() {
    // Calling an empty std::function would throw, so a tap before SetInfo does nothing.
    if (mClickCallBack) mClickCallBack(mLanguage);
}

} // namespace game
