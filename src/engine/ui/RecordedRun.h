#pragma once

#include "engine/render/DrawOrder.h"
#include "engine/ui/WidgetMeshes.h"

#include <optional>

namespace engine {

/// What some widgets of one panel, which follow each other in the draw order, drew last. While nothing changes it is
/// drawn again without a look at any of them.
class RecordedRun {
public:
    /// `revision` is that of the panel, whose meshes these are.
    void Draw(Painter& painter, std::span<const DrawOrder::Entry> widgets, uint64_t revision, WidgetMeshes& meshes);

private:
    /// All that the recording depends on.
    struct Conditions {
        uint64_t revision = 0;
        uint64_t firstKey = 0;
        size_t widgetCount = 0;
        Rect view;
        Clip clip;
        Vec2 screenSize;
        uint32_t fontsRevision = 0;

        bool operator==(const Conditions&) const = default;
    };

    std::optional<Conditions> mRecordedUnder;
    std::vector<Painter::Batch> mBatches;
    WidgetMeshes::Stretch mQuads;
};

} // namespace engine
