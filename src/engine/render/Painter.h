#pragma once

#include "engine/render/Clip.h"
#include "engine/render/Vertex.h"

#include <span>
#include <vector>

namespace engine {

class Material;
class Mesh;
class Texture;

struct MeshRange {
    const Mesh* mesh = nullptr;
    size_t firstQuad = 0;
    size_t quadCount = 0;
};

/// Takes what a renderer draws, and joins all that looks alike into one call of the driver.
/// Textures, materials and meshes are read when the camera is through: they must last, unchanged, until then.
/// A null texture is the material's, or else white; a null material is plain.
class Painter {
public:
    /// Room for four vertices a quad, to be filled at once, in world units:
    /// lower left, upper left, upper right, lower right.
    std::span<Vertex> Quads(size_t count, const Texture* texture, const Material* material);
    /// Copies quads that are given in an object's space.
    void Quads(std::span<const Vertex> quads, const Transform& toWorld, const Texture* texture,
               const Material* material);
    /// Three indices a triangle.
    void Triangles(std::span<const Vertex> vertices, std::span<const uint16_t> indices, const Texture* texture,
                   const Material* material);
    /// Costs no work for each vertex, but a call of the driver, unless it continues the range of an earlier one.
    /// With `bounds`, in the mesh's space, it may pass under what was drawn since and lies elsewhere.
    void Draw(const MeshRange& range, const Transform& toWorld, Color tint, const Texture* texture,
              const Material* material, const Rect& bounds = Clip().area);

    /// Each renderer begins with the clip of the `ClipArea`s above it; to keep that, set `own.Within(GetClip())`.
    const Clip& GetClip() const { return mClip; }
    void SetClip(const Clip& clip);
    /// The part of the world that fills the screen.
    const Rect& View() const { return mView; }
    /// False if nothing within these bounds could be seen.
    bool Shows(const Rect& worldBounds) const { return mShown.area.Overlaps(worldBounds); }

private:
    friend class Driver;
    friend class Graphics;

    /// One call of the driver.
    struct Batch {
        MeshRange range; ///< Without a mesh it counts in `mVertices`.
        const Texture* texture;
        const Material* material;
        Clip clip;
        Transform toWorld;
        Color tint;
        // What a mesh's range covers. In two parts, so that the rest of a row of things counts as free.
        Rect lastRow;
        Rect earlierRows;
    };

    void Begin(const Rect& view);
    Batch* ContinuedBy(const Batch& next);

    Rect mView;
    Clip mClip;
    Clip mShown;
    bool mClipChanged = false;
    /// Only ever grows, so that a frame neither allocates nor clears it.
    std::vector<Vertex> mVertices;
    size_t mQuadCount = 0;
    std::vector<Batch> mBatches;
};

} // namespace engine
