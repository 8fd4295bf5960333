/*
 * Keeps a widget's quads and links up to date and draws them with little rework. OnRenumbered
 * finds the widget above and the panel, and rank and alpha are combined along that chain. Changes
 * set flags and wake the panel; Draw then refills the quads, and DrawIn places them anew, where a
 * flag or a compared value asks for it.
 */
#include "engine/ui/Widget.h"

#include "engine/core/Describe.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Material.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Panel.h"

namespace engine {

// Pivots count row by row from the top left: 5 is column 2 of row 1 and gives {1, 0.5}.
Vec2 FractionOf(Pivot pivot) {
    const int column = static_cast<int>(pivot) % 3;
    const int row = static_cast<int>(pivot) / 3;
    return {static_cast<float>(column) / 2, 1 - static_cast<float>(row) / 2};
}

DESCRIBE(Widget) {
    type.Field("size", &Widget::mSize);
    type.Field("pivot", &Widget::mPivot);
    type.Field("depth", &Widget::mDepth);
}

Rect Widget::Area() const {
    // A size of 0 means natural on that axis: {100, 0} with a natural {40, 20} gives {100, 20},
    // and a pivot fraction of {0.5, 0.5} puts min at {-50, -10}.
    const Vec2 natural = mSize.x == 0 || mSize.y == 0 ? NaturalSize() : mSize;
    const Vec2 size{std::max(mSize.x == 0 ? natural.x : mSize.x, 0.0f),
                    std::max(mSize.y == 0 ? natural.y : mSize.y, 0.0f)};
    const Vec2 min = -size * PivotFraction();
    return {min, min + size};
}

Panel* Widget::GetPanel() const {
    return Object().FindAbove<Panel>(Inactive::Include);
}

void Widget::OnActivated() {
    Renderer::OnActivated();
    MarkChanged();
}

void Widget::MarkChanged() {
    mChanged = true;
    OnRestyled();
}

void Widget::OnMoved() {
    mMoved = true;
    OnRestyled();
}

void Widget::OnRestyled() {
    if (mPanel) mPanel->Wake();
}

void Widget::OnRenumbered() {
    mAbove = nullptr;
    for (const SceneObject* object = Object().Parent(); object && !mAbove; object = object->Parent()) {
        if (Widget* widget = object->Find<Widget>(); widget && widget->IsRunning()) mAbove = widget;
    }
    Panel* panel = GetPanel();
    // The old place belongs to the meshes of the former panel.
    if (mPanel.Get() != panel) mPlace = {};
    mPanel = panel;
    if (mPanel && (!mAbove || mAbove->mPanel != mPanel)) mPanel->Relink();
    Widget::OnMoved();
}

DrawGroup* Widget::Group() const {
    if (!mPanel || !mPanel->IsRunning()) return nullptr;
    // No panel would hear of the changes of a widget above all panels.
    for (const Widget* above = mAbove.Get(); above; above = above->mAbove.Get()) {
        if (!above->mPanel) return nullptr;
    }
    return mPanel.Get();
}

// The highest layer wins, while orders and depths add up: depth 3 below a widget of depth 2 gives
// kUsualQueue + 5.
DrawRank Widget::Rank() const {
    const Panel::Inherited panel = mPanel ? mPanel->AsLinked() : Panel::Inherited();
    DrawRank rank{panel.layer, panel.order, Material::kUsualQueue};
    for (const Widget* widget = this; widget; widget = widget->mAbove.Get()) {
        rank.layer = std::max(rank.layer, widget->GetSortingLayer());
        rank.order += widget->Order();
        rank.queue += widget->mDepth;
    }
    return rank;
}

DrawRank Widget::FinalRank() const {
    DrawOrder::Get().Renumber();
    return Rank();
}

// The panel's alpha stays out, as DrawIn applies it as a tint; a panel that fades needs no refill.
float Widget::AlphaWithoutPanel() const {
    return GetColor().a * (mAbove ? mAbove->AlphaWithoutPanel() : 1);
}

float Widget::FinalAlpha() const {
    DrawOrder::Get().Renumber();
    return AlphaWithoutPanel() * (mPanel ? mPanel->AsLinked().alpha : 1);
}

void Widget::Draw(Painter& painter) {
    const Color color = GetColor().WithAlpha(AlphaWithoutPanel());
    // The exchange stands first, so the flag is cleared even if the colour differs too. Comparing
    // the colour catches a new alpha in a widget above.
    const bool refills = std::exchange(mChanged, false) || color != mFilledColor;
    if (refills) {
        mFilledColor = color;
        mQuads.clear();
        if (color.a > 0) mTexture = Fill(mQuads, color);
    }
    if (mQuads.empty()) return;
    if (mPanel && mPanel->IsRunning()) DrawIn(*mPanel, painter, refills);
    else painter.Quads(mQuads, Object().ToWorld(), mTexture, GetMaterial());
}

void Widget::DrawIn(Panel& panel, Painter& painter, bool changed) {
    if (std::exchange(mMoved, false)) {
        const Transform toPanel = TransformBetween(Object(), panel.Object());
        // When the panel moves and carries its widgets along, this transform stays equal and the
        // mesh is kept.
        changed |= std::exchange(mToPanel, toPanel) != toPanel;
    }
    if (changed || !panel.mMeshes.Keep(mPlace)) mPlace = panel.mMeshes.Put(mQuads, mToPanel, mTexture);

    const Transform& toWorld = panel.Object().ToWorld();
    // Tested after the placing, so that the place is kept up while the widget is out of view.
    if (panel.GetClipping() == Clipping::Soft && !painter.Shows(toWorld.Bounds(mPlace.bounds))) return;
    const Color tint = kWhite.WithAlpha(panel.AsLinked().alpha);
    painter.Draw(mPlace.range, toWorld, tint, mTexture, GetMaterial(), mPlace.bounds);
}

} // namespace engine
