/*
 * Stretches parts of a window by the extra room on the screen. `Record()` turns the eight lists
 * into one list of parts, each with its starting measures and its own factors for growth and
 * shift. `PlayStrech()` then runs a single loop over them, in which the links that a part has
 * decide what is changed.
 */
#include "game/ui/spare/UIRatioScreenStretch.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/spare/ScreenMeasures.h"

namespace game {

DESCRIBE(UIRatioScreenStretch) {
    FIELD(mStrechScroll).Optional();
    FIELD(mStrechScrollWidht).Optional();
    FIELD(mStrechScrollHalfBottom).Optional();
    FIELD(mStrechScrollAnchorBottom).Optional();
    FIELD(mStrechBottom).Optional();
    FIELD(mStrechWidht).Optional();
    FIELD(mAnchorLeft).Optional();
    FIELD(mAnchorRight).Optional();
    OPERATION(PlayStrech);
}

void UIRatioScreenStretch::Record() {
    const auto panels = [this](const std::vector<Link<Panel>>& list, Vec2 growth, Vec2 shift) {
        for (const Link<Panel> panel : list) {
            if (!panel) continue;
            SceneObject& object = panel->Object();
            mParts.push_back({object, panel, {}, growth, shift, panel->Area().Size(), object.Position()});
        }
    };
    const auto widgets = [this](const std::vector<Link<Widget>>& list, Vec2 growth) {
        for (const Link<Widget> widget : list) {
            // No object is stored, so the widget's position is left alone.
            if (widget) mParts.push_back({.widget = widget, .growth = growth, .size = widget->Size()});
        }
    };
    const auto objects = [this](const std::vector<Link<SceneObject>>& list, Vec2 shift) {
        for (const Link<SceneObject> object : list) {
            if (object) mParts.push_back({.object = object, .shift = shift, .position = object->Position()});
        }
    };
    panels(mStrechScroll, {2, 2}, {});
    panels(mStrechScrollWidht, {2, 0}, {});
    // With 40 units of room in height, the panel gets 40 taller and its centre moves down by 20,
    // so its top edge stays in place.
    panels(mStrechScrollHalfBottom, {2, 1}, {0, -0.5f});
    panels(mStrechScrollAnchorBottom, {2, 0}, {0, -1});
    widgets(mStrechBottom, {2, 1});
    widgets(mStrechWidht, {2, 0});
    objects(mAnchorLeft, {-1, 0});
    objects(mAnchorRight, {1, 0});
}

void UIRatioScreenStretch::PlayStrech() {
    // Measuring again later would take stretched sizes for the original ones.
    if (mParts.empty()) Record();
    const Vec2 room = UIUtils::GetScreenSizeStretchValue();
    for (const Part& part : mParts) {
        const Vec2 size = part.size + room * part.growth;
        if (part.object) part.object->SetPosition(part.position + room * part.shift);
        if (part.widget) part.widget->SetWidth(std::ceil(size.x));
        // A widget that grows only in width keeps its present height, not the recorded one.
        if (part.widget && part.growth.y != 0) part.widget->SetHeight(std::ceil(size.y));
        if (!part.panel) continue;
        part.panel->SetArea(Rect::Around({}, size));
        part.panel->SetClipOffset({});
    }
}

} // namespace game
