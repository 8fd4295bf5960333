/*
 * `Set()` gives the listed widgets one of their two stored colours, and `ReplaceWidget()` builds a
 * new list.
 */
#include "game/ui/spare/UICustomToggle.h"

#include "engine/core/Describe.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(TargetWidget) {
    FIELD(mWidget).Optional();
    FIELD(mDefaultColor);
    FIELD(mActiveColor);
}

DESCRIBE(UICustomToggle) {
    FIELD(mGlobalColor);
    FIELD(mWidgetList);
    OPERATION(Set);
}

void UICustomToggle::Set(bool state) {
    for (const TargetWidget& target : mWidgetList) {
        game::SetColor(target.mWidget, state ? target.mActiveColor : target.mDefaultColor);
    }
}

void UICustomToggle::ReplaceWidget(std::span<Widget* const> widgets) {
    mWidgetList.clear();
    for (Widget* widget : widgets) {
        // The colour of this moment becomes the default, so a widget that is listed while
        // recoloured keeps that colour as its default.
        if (widget) mWidgetList.push_back({widget, widget->GetColor(), mGlobalColor});
    }
}

} // namespace game
