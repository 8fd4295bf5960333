#pragma once

#include "engine/render/Renderer.h"
#include "engine/ui/WidgetMeshes.h"

namespace engine {

class Panel;

/// A corner, the middle of a side, or the middle of a rectangle.
NAMED_ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);

/// From (0, 0) at the lower left to (1, 1).
Vec2 FractionOf(Pivot pivot);

/// A rectangle in a window. By itself it draws nothing, and serves as a frame for anchors, touches and fading.
///
/// It is sorted by the nearest `Panel` above it; within that by depth, and then as it stands in the scene.
/// Depth, order, sorting layer and alpha count on top of those of the widget above it.
class Widget : public Renderer {
    COMPONENT(Widget, Renderer); // Fields: size, pivot, depth.

public:
    /// Its rectangle, in its object's space.
    virtual Rect Area() const;
    Vec2 Size() const { return Area().Size(); }
    /// A side of 0 is that of what it shows.
    void SetSize(Vec2 size) { Change(mSize, size); }
    void SetWidth(float width) { SetSize({width, mSize.y}); }
    void SetHeight(float height) { SetSize({mSize.x, height}); }
    /// Takes the size of what it shows now, and keeps that.
    void MakePixelPerfect() { SetSize(NaturalSize()); }

    /// The point of its area that lies at its object's origin.
    virtual Vec2 PivotFraction() const { return FractionOf(mPivot); }

    int GetDepth() const { return mDepth; }
    void SetDepth(int depth) { Restyle(mDepth, depth); }

    /// Null if it stands under none.
    Panel* GetPanel() const;
    /// While it runs: a renderer that is given this rank is drawn as a widget in its place would be.
    DrawRank FinalRank() const;
    /// Its alpha times that of the widgets and panels above it. Valid only while it runs.
    float FinalAlpha() const;

    /// Its quads are made anew before it is drawn next. Its setters see to that.
    void MarkChanged();

    Rect LocalBounds() const final { return Area(); }
    void Draw(Painter& painter) override;

protected:
    /// Appends its quads, in its object's space, and answers their texture, which it keeps alive.
    virtual const Texture* Fill(std::vector<Vertex>& /*quads*/, Color /*color*/) { return nullptr; }
    /// The size of what it shows.
    virtual Vec2 NaturalSize() const { return {}; }
    /// The size as it was set: a side that follows what it shows is 0.
    Vec2 GivenSize() const { return mSize; }

    template <class T> void Change(T& field, T value) {
        if (field == value) return;
        field = std::move(value);
        MarkChanged();
    }

    void OnActivated() override;
    void OnMoved() override;
    /// Wakes its panel. For each change that `Draw` would notice by itself; for all others there is `MarkChanged`.
    void OnRestyled() final;
    void OnFieldsChanged() override { MarkChanged(); }

private:
    DrawRank Rank() const final;
    void OnRenumbered() final;
    DrawGroup* Group() const final;
    float AlphaWithoutPanel() const;
    void DrawIn(Panel& panel, Painter& painter, bool changed);

    Vec2 mSize;
    Pivot mPivot = Pivot::Center;
    int mDepth = 0;

    // As of the last renumbering.
    Link<Widget> mAbove;
    Link<Panel> mPanel;

    bool mChanged = true;
    bool mMoved = true;
    Color mFilledColor;
    std::vector<Vertex> mQuads;
    const Texture* mTexture = nullptr;
    Transform mToPanel;
    WidgetMeshes::Place mPlace;
};

} // namespace engine
