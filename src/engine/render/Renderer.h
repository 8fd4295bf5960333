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

/// A name that no sorting layer has means `Default`.
SortingLayer SortingLayerNamed(std::string_view name);

/// All that sorts a renderer, but for its place in the scene.
struct DrawRank {
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    int queue = 0;
};

/// A component that is drawn, by each camera that sees its object's layer.
class Renderer : public Component {
    COMPONENT(Renderer, Component); // Fields: sortingLayer, order, color, material.

public:
    SortingLayer GetSortingLayer() const { return mSorting.layer; }
    void SetSortingLayer(SortingLayer layer) { mSorting.layer = layer; }
    int Order() const { return mOrder; }
    void SetOrder(int order) { mOrder = order; }
    /// Sorting layer, order (clamped to 24 bits), the material's queue, place in the scene (a child comes after its
    /// parent, a later sibling after an earlier one): the greater is drawn over the smaller.
    uint64_t SortKey() const;

    Color GetColor() const { return mColor; }
    void SetColor(Color color) { mColor = color; }
    void SetAlpha(float alpha) { mColor.a = alpha; }

    /// Null is the plain one.
    const Material* GetMaterial() const { return mMaterial.get(); }
    void SetMaterial(Asset<Material> shared) { mMaterial = std::move(shared); }
    /// A copy for this renderer alone, made on first use. Ask anew for each change.
    Material& OwnMaterial();

    /// What it covers, in its object's space.
    virtual Rect LocalBounds() const = 0;
    Rect WorldBounds() const;
    /// Once for each camera that has its layer. It changes nothing in the scene.
    virtual void Draw(Painter& painter) = 0;

protected:
    // An override calls these first.
    void OnActivated() override;
    void OnDeactivated() override;

    /// Asked for each picture, after `OnRenumbered`.
    virtual DrawRank Rank() const;
    /// The scene has changed around it. Those above it have heard of that already.
    virtual void OnRenumbered() {}

private:
    friend class DrawOrder;

    /// A sorting layer as content names it.
    struct Sorting {
        static constexpr std::string_view kTypeName = "sorting layer";
        static Result<Sorting> Parse(std::string_view name) { return Sorting{SortingLayerNamed(name)}; }
        std::string ToString() const { return std::string(EnumName(layer)); }

        SortingLayer layer = SortingLayer::Default;
    };

    uint64_t KeyAsNumbered() const;

    Sorting mSorting;
    int mOrder = 0;
    uint32_t mSequence = 0;
    Color mColor;
    Asset<Material> mMaterial;
    std::weak_ptr<Material> mOwnMaterial; ///< The same as `mMaterial`, while that is its own.
};

} // namespace engine
