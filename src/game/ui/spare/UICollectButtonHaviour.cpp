#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/frame/LookExtensions.h"

namespace game {

/// For a state that takes back the request that led to it: `<State name="Collect" onEnter="OnStateEnter">`
class UICollectButtonHaviour : public Component {
    COMPONENT(UICollectButtonHaviour, Component);

    void OnStateEnter() { SetIntegerEvent(Object().Find<Animator>(), "state", 0); }
};

DESCRIBE(UICollectButtonHaviour) {
    OPERATION(OnStateEnter);
}

} // namespace game
