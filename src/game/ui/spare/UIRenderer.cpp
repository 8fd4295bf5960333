/*
 * Keeps renderers in front of a background widget and a panel in front of them. `Init()` collects
 * the renderers with their relative orders and does nothing more until `Reset()` clears its flag.
 * `Check()` compares them with the widget's present rank, renumbers them when needed, raises the
 * panel and tells the listener of a change.
 */
#include "game/ui/spare/UIRenderer.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UIRenderer) {
    FIELD(mBgWidget).Optional();
    FIELD(mFgPanel).Optional();
}

void UIRenderer::Init(Ref<Widget> bgWidget, Ref<Panel> fgPanel, const SceneObject* rendererParent, Callback onChanage) {
    if (std::exchange(mInitialze, true)) return;
    mBgWidget = bgWidget.Get();
    mFgPanel = fgPanel.Get();
    mOnChanage = std::move(onChanage);
    // Without a stored layer and order, the next `Check()` that finds the widget running places
    // the parts anew.
    mSortingLayer.reset();
    mSortingOrder.reset();

    mParts.clear();
    (rendererParent ? *rendererParent : Object()).ForEachBelow<Renderer>(Inactive::Include, [this](Renderer& found) {
        if (!dynamic_cast<Widget*>(&found)) mParts.push_back({found, found.Order()});
    });
    if (mParts.empty()) return;
    const int lowest = std::ranges::min(mParts, {}, &Part::base).base;
    // Orders of 5, 7 and 10 become 0, 2 and 5, which keeps the parts' order among themselves.
    for (Part& part : mParts) part.base -= lowest;
    Check();
}

void UIRenderer::Reset(const SceneObject* rendererParent, Callback onChanage) {
    mInitialze = false;
    Init(mBgWidget, mFgPanel, rendererParent, std::move(onChanage));
}

void UIRenderer::Check() {
    if (mParts.empty() || !mBgWidget || !mBgWidget->IsRunning()) return;
    const DrawRank behind = mBgWidget->FinalRank();
    // With the widget at 10, the stored order is 11 and the parts begin at 12. They stay there
    // until the widget passes 11 or changes its layer.
    const bool mustRise = !mSortingOrder || *mSortingOrder < behind.order;
    const bool mustMove = mustRise || mSortingLayer != behind.layer;
    if (mustRise) mSortingOrder = behind.order + 1;
    if (mustMove) {
        mSortingLayer = behind.layer;
        mMaxSortingOrder = 0;
        for (const Part& part : mParts) {
            if (!part.renderer) continue;
            part.renderer->SetSortingLayer(behind.layer);
            part.renderer->SetOrder(*mSortingOrder + 1 + part.base);
            mMaxSortingOrder = std::max(mMaxSortingOrder, part.renderer->Order());
        }
    }
    // The raise must stand first: after `!mustMove` it would be skipped whenever the parts have
    // moved.
    if (!RaiseFgPanel() && !mustMove) return;
    if (const Callback onChange = mOnChanage) onChange(); // A copy, since it may bind anew.
}

bool UIRenderer::RaiseFgPanel() const {
    if (!mFgPanel || mFgPanel->Order() > mMaxSortingOrder) return false;
    mFgPanel->SetOrder(mMaxSortingOrder + 1);
    return true;
}

void UIRenderer::SetFgPanel(Ref<Panel> panel) {
    mFgPanel = panel.Get();
    RaiseFgPanel();
}

int UIRenderer::GetMaxSortingOrder(FrontPanel front) const {
    return front == FrontPanel::Include && mFgPanel ? std::max(mFgPanel->Order(), mMaxSortingOrder) : mMaxSortingOrder;
}

} // namespace game
