#include "engine/core/Describe.h"
#include "engine/ui/Anchor.h"
#include "game/frame/Game.h"

namespace game {

/// Follows its frame for good, whatever the template says.
class UICustomAnchor : public Anchor {
    COMPONENT(UICustomAnchor, Anchor);

    void OnCreated() override { SetOnce(false); }
};

DESCRIBE(UICustomAnchor) {}

} // namespace game
