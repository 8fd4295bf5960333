#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/ui/OneOf.h"
#include "game/frame/Game.h"

namespace game {

/// Shows one of its objects, by chance, but always the same for as long as it exists.
class TargetingRandom : public Component {
    COMPONENT(TargetingRandom, Component);

    void OnActivated() override {
        Random random(Link<Component>(this).Hash());
        ShowOnly(mObjects, random.Range(0, static_cast<int>(mObjects.size())));
    }

    std::vector<Link<SceneObject>> mObjects;
};

DESCRIBE(TargetingRandom) {
    FIELD(mObjects);
}

} // namespace game
