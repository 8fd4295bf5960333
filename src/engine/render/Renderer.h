#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class Material;
class Painter;

NAMED_ENUM(SortingLayer, Default, Back, Middle, Top);

/// A component that is drawn, by each camera that sees its object's layer.
class Renderer : public Component {
    COMPONENT(Renderer, Component); // Fields: sortingLayer, order, color, material.

public:
    SortingLayer GetSortingLayer() const;
    void SetSortingLayer(SortingLayer layer);
    int Order() const;
    void SetOrder(int order);
    /// Sorting layer, order, queue, sequence: the greater is drawn over the smaller.
    uint64_t SortKey() const;

    Color GetColor() const;
    void SetColor(Color color);
    void SetAlpha(float alpha);

    /// Null is the plain one.
    const Material* GetMaterial() const;
    void SetMaterial(Asset<Material> shared);
    /// A copy for this renderer alone, made on first use.
    Material& OwnMaterial();

    /// What it covers, in its object's space.
    virtual Rect LocalBounds() const = 0;
    Rect WorldBounds() const;
    virtual void Draw(Painter& painter) = 0;

protected:
    void OnActivated() override;
    void OnDeactivated() override;
};

} // namespace engine
