/*
 * Translates the template's font type into a font role when the label is created.
 */
#include "game/ui/widgets/UILocailLabel.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UILocailLabel) {
    FIELD(mFontType);
}

void UILocailLabel::OnCreated() {
    switch (mFontType) {
    case FontType::None: return;
    case FontType::Title: Format().role = FontRole::Title; break;
    case FontType::Description: Format().role = FontRole::Description; break;
    case FontType::Number: Format().role = FontRole::Number; break;
    }
    // Clears the template's own font for the three types with a role; `None` has returned before
    // this.
    Format().font = nullptr;
}

} // namespace game
