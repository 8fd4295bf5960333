#pragma once

#include "engine/render/DrawOrder.h"

namespace engine {

class Painter;

/// Renderers that tell their group of each change. While they rest, a picture needs to visit none of them.
class DrawGroup {
public:
    /// Grows with each change to how one of its renderers is sorted or drawn. It is never 0.
    virtual uint64_t Revision() = 0;
    /// Draws renderers of this group that follow each other in the draw order, under the painter's present clip.
    virtual void DrawRun(Painter& painter, std::span<const DrawOrder::Entry> run) = 0;

protected:
    ~DrawGroup() = default;
};

} // namespace engine
