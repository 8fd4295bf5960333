#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class DrawGroup;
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
    void SetSortingLayer(SortingLayer layer) { Restyle(mSorting.layer, layer); }
    int Order() const { return mOrder; }
    void SetOrder(int order) { Restyle(mOrder, order); }
    /// Sorting layer, order (clamped to 24 bits), the material's queue, place in the scene (a child comes after its
    /// parent, a later sibling after an earlier one): the greater is drawn over the smaller.
    uint64_t SortKey() const;

    Color GetColor() const { return mColor; }
    void SetColor(Color color) { Restyle(mColor, color); }
    void SetAlpha(float alpha) { Restyle(mColor.a, alpha); }

    /// Null stands for the plain material.
    const Material* GetMaterial() const { return mMaterial.get(); }
    void SetMaterial(Asset<Material> shared) { Restyle(mMaterial, std::move(shared)); }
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

    /// Asked after `OnRenumbered`: for each picture, or in a group after each change.
    virtual DrawRank Rank() const;
    /// The scene has changed around it. Those above it have heard of that already.
    virtual void OnRenumbered() {}
    /// Asked after `OnRenumbered`. A renderer that names a group must tell it of each change, as in `OnRestyled`.
    virtual DrawGroup* Group() const { return nullptr; }
    /// Its sorting, colour or material has changed.
    virtual void OnRestyled() {}

    template <class T> void Restyle(T& field, T value) {
        if (field == value) return;
        field = std::move(value);
        OnRestyled();
    }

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
