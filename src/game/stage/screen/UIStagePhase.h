#pragma once

#include "engine/ui/Grid.h"
#include "game/frame/Game.h"

namespace game {

/// One stop on the track of phases.
class UIPhase final : public Component {
    COMPONENT(UIPhase, Component);

public:
    Link<SceneObject> mCompletMark;
    Link<SceneObject> mCurrentMark;
    Link<SceneObject> mNextBar;
};

/// The track that tells how far up a level of several phases the player has got. It shows as many as it has stops.
class UIStagePhase final : public Component {
    COMPONENT(UIStagePhase, Component);

public:
    /// A single phase has no track.
    void InitPhase(int count);
    /// From 1. A phase that the level doesn't have changes nothing.
    void SetCurrentPhase(int phaseNum);

private:
    Link<Grid> mTrack;
    std::vector<Link<UIPhase>> mPhaseGroup;
    Link<SceneObject> mCurrentPhaseFx;
    int mPhaseCount = 0;
};

} // namespace game
