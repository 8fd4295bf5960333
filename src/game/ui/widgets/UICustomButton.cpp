#include "game/ui/widgets/UICustomButton.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"

namespace game {
namespace {

bool IsOtherMouseButton(const Touch& touch) {
    return touch.id < kLeftMouseButton;
}

} // namespace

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

void UICustomButton::OnPress(const Touch& touch) {
    if (!IsOtherMouseButton(touch)) Button::OnPress(touch);
}

void UICustomButton::OnClick(const Touch& touch) {
    if (!IsOtherMouseButton(touch)) Button::OnClick(touch);
}

} // namespace game
