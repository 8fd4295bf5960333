#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/assets/SoundManager.h"

namespace game {

/// Gives a voice to a button that is no `UICustomButton`, such as a toggle: `<also><ClickSound sound="20003"/></also>`
class ClickSound : public Component {
    COMPONENT(ClickSound, Component);

    void OnActivated() override {
        Button* button = Object().Find<Button>();
        if (button) button->onClick.Add(*this, [this] { SoundManager::PlaySound(mSound); });
    }

    void OnDeactivated() override {
        if (Button* button = Object().Find<Button>()) button->onClick.Remove(*this);
    }

    int mSound = 0;
};

DESCRIBE(ClickSound) {
    type.Field("sound", &Self::mSound);
}

} // namespace game
