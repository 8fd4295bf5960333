/*
 * Fills in the app version on opening, and gives the escape key to the list of languages before
 * the popup itself.
 */
#include "game/lobby/options/UIOptionPopup.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "game/lobby/options/UIOptionSettings.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

DESCRIBE(UIOptionPopup) {
    FIELD(mLabelVersion);
    FIELD(mSettings);
}

void UIOptionPopup::SetInfo(const IUIInfoData& data) {
    mLabelVersion->SetText(FilledText(TextId::AppVersion, Device::Get().AppVersion()));
    UIBasePopup::SetInfo(data);
}

bool UIOptionPopup::OnKeyEscapeExcute() {
    // With the list open, the first press closes only that and the second reaches the popup.
    if (!mSettings->IsLanguageOn()) return UIBasePopup::OnKeyEscapeExcute();
    mSettings->OnLanguageClose();
    return true;
}

} // namespace game
