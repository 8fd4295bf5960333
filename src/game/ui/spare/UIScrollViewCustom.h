#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

namespace game {

/// A scroll view whose limits are the widgets of one chosen object, whatever else stands in it.
class UIScrollViewCustom : public engine::ScrollView {
    COMPONENT(UIScrollViewCustom, ScrollView);

public:
    /// Unless the template names one: that of the chosen object. May be null.
    engine::Widget* BoundWidget() const;

protected:
    engine::Rect MeasureBounds() const override;

private:
    engine::Link<engine::SceneObject> mTrBound;
    engine::Link<engine::Widget> mBoundWidget;
};

} // namespace game
