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

    /// What is drawn between these two is also written to `recording`. False, and no recording, if any of it came
    /// through `Quads` or `Triangles`, whose vertices last for one picture only.
    void BeginRecording();
    bool EndRecording(std::vector<Batch>& recording);
    /// Draws that again. Its meshes must be as they were, its textures and materials alive, and the clip the same.
    void Replay(std::span<const Batch> recording);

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
    /// While recording, the batches before this one are closed: nothing may join them.
    size_t mFirstOpenBatch = 0;
};

} // namespace engine
