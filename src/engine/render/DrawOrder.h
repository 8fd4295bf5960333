#pragma once

#include "engine/core/Service.h"
#include "engine/scene/Layer.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

class Camera;
class ClipArea;
class DrawGroup;
class Renderer;
class SceneObject;

/// The running cameras and renderers, in the order in which they draw. It does its work only when it is asked,
/// so that switching things on and off costs nothing in play without a screen.
class DrawOrder : public Service<DrawOrder> {
public:
    struct Entry {
        uint64_t key;
        Renderer* renderer;
        const ClipArea* clip; ///< The nearest above it.
        Layer layer;
        DrawGroup* group = nullptr; ///< Null for a renderer that is asked anew for each picture.
        uint64_t keyRevision = 0;   ///< The group's revision when `key` was worked out.
    };

    /// A renderer or a clip area has begun or ceased to run.
    void Invalidate() { mValid = false; }
    /// Gives each running renderer its sequence number, if the scene has changed: its place in a walk through the
    /// scene that takes parents before children and earlier siblings first.
    void Renumber();
    /// Lowest sort key first. Good until the end of the tick, or the next call.
    std::span<const Entry> Renderers();

    void Add(Camera& camera) { mCameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(mCameras, &camera); }
    /// Lowest depth first; of two equal ones, the older.
    std::span<Camera* const> Cameras();

private:
    void Collect(const SceneObject& object, const ClipArea* clip);
    void UpdateKeys();

    bool mValid = false;
    uint64_t mRearrangements = 0;
    std::vector<Entry> mCollected;
    bool mNewlyCollected = false;
    std::vector<Entry> mSorted;
    std::vector<Camera*> mCameras;
};

} // namespace engine
