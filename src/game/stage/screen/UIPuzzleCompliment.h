#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

enum class ComplimentType;

/// The word of praise after a move that has cleared much. Each banner's own animation makes it come and go.
class UIPuzzleCompliment final : public Component {
    COMPONENT(UIPuzzleCompliment, Component);

public:
    /// The same compliment again begins anew. `None` only hides.
    void PlayAnimation(ComplimentType type);
    void StopAnimation();

private:
    std::array<Link<SceneObject>, 4> mComplimentGroup; ///< From `Good` to `Awesome`.
};

} // namespace game
