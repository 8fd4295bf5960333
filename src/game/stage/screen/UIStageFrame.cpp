#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/frame/UIEvent.h"

namespace game {

/// Shows the dressing of the running stage's mode: the first for a normal stage, the second for a challenge.
class UIStageFrame final : public Component {
    COMPONENT(UIStageFrame, Component);

    void OnCreated() override { UIEvent::AddEvent<EventStageFrameMode, &UIStageFrame::SetFrame>(*this); }
    void SetFrame(const IntEventData& frame) { ShowOnly(mFrame, frame.mValue); }

    std::vector<Link<SceneObject>> mFrame;
};

DESCRIBE(UIStageFrame) {
    FIELD(mFrame);
}

} // namespace game
