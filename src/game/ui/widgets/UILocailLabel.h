#pragma once

#include "engine/ui/Label.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(FontType, None, Title, Description, Number);

/// Written in one of the language's fonts. With `FontType::None` it keeps the role and font of its template.
/// A role follows the language by itself, so there is nothing to listen for.
class UILocailLabel : public Label {
    COMPONENT(UILocailLabel, Label); // Fields: mFontType.

protected:
    void OnCreated() override;

private:
    FontType mFontType = FontType::None;
};

} // namespace game
