/*
 * Draws a run of widgets by replaying its last recording while the conditions it was made under
 * still hold, and otherwise draws and records them anew.
 */
#include "engine/ui/RecordedRun.h"

#include "engine/device/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/text/Fonts.h"

namespace engine {

void RecordedRun::Draw(Painter& painter, std::span<const DrawOrder::Entry> widgets, uint64_t revision,
                       WidgetMeshes& meshes) {
    // The run must hold at least one widget, since its first key is read.
    const Conditions now{.revision = revision,
                         .firstKey = widgets.front().key,
                         .widgetCount = widgets.size(),
                         .view = painter.View(),
                         .clip = painter.GetClip(),
                         .screenSize = Screen::Get().Size(),
                         .fontsRevision = Fonts::Get().Revision()};
    if (mRecordedUnder == now && meshes.Keep(mQuads)) return painter.Replay(mBatches);

    meshes.BeginStretch(mQuads);
    painter.BeginRecording();
    for (const DrawOrder::Entry& entry : widgets) entry.renderer->Draw(painter);
    // If `EndRecording` returns false, no conditions are kept, so the next call draws the widgets
    // again.
    mRecordedUnder = painter.EndRecording(mBatches) ? std::optional(now) : std::nullopt;
    meshes.EndStretch(mQuads);
}

} // namespace engine
