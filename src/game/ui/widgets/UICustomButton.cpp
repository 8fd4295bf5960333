/*
 * Wraps the base button's click: `TakesClick` decides first, then the action runs, then the sound.
 * Index 0 is a sound too.
 */
#include "game/ui/widgets/UICustomButton.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"

namespace game {

DESCRIBE(UICustomButton) {
    FIELD(mSoundIndex);
}

void UICustomButton::Click() {
    if (!TakesClick()) return;
    Button::Click();
    if (mSoundIndex >= 0) SoundManager::PlaySound(mSoundIndex);
}

bool UICustomButton::TakesClick() const {
    return IsInteractable() && !Current();
}

} // namespace game
