/*
 * Offers one language and, once the player confirms, switches the game to it. The mark for the
 * current language is set on activation only, which suffices because a change leaves for the patch
 * scene.
 */
#include "game/lobby/options/UILanguageButton.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

void ChangeLanguage(SystemLanguage language) {
    // The language is set before the table and the font are loaded, since both are meant for the
    // new one. The scene change comes last.
    LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::Remember);
    GameTableManager::Instance()->LoadReourceLocailTable();
    LocailManager::Instance()->LoadFont(LocailManager::Announce::No);
    GameSceneManager::Instance()->ChangePatchScene(); // It loads all other texts, and leads back to the lobby.
}

} // namespace

DESCRIBE(UILanguageButton) {
    FIELD(mLanguage);
    FIELD(mFlag);
    FIELD(mName);
    FIELD(mSelect);
    OPERATION(OnLanguageClick);
}

bool UILanguageButton::IsCurrent() const {
    return mLanguage == LocailManager::Instance()->GetLanguageCode();
}

void UILanguageButton::CopyLookTo(Picture& flag, Label& name) const {
    flag.SetSprite(mFlag->GetSprite());
    name.SetText(mName->Text());
}

void UILanguageButton::OnActivated() {
    mSelect->SetActive(IsCurrent());
}

void UILanguageButton::OnLanguageClick() {
    if (IsCurrent()) return;
    // The answer comes after this method has returned, so the language is captured by value and
    // the callback doesn't need the button.
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::ChangeLanguageQuestion,
                               [language = mLanguage](DialogButtonClickType click) {
                                   if (click == DialogButtonClickType::Confirm) ChangeLanguage(language);
                               });
}

} // namespace game
