#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// Stands beside a window's animator, and takes the events of its opening and closing.
class UIAbleAni : public Component {
    COMPONENT(UIAbleAni, Component);

private:
    void OnCreated() override {
        if (!mParentBaseWindow) mParentBaseWindow = Object().FindAbove<UIBaseWindow>(Inactive::Include);
    }

    void PlaySound(int id) { SoundManager::PlaySound(id); }

    void EnableAniEnd() {
        if (mParentBaseWindow) mParentBaseWindow->OnEndOpenAni();
    }

    void CloseAction() {
        if (mParentBaseWindow) mParentBaseWindow->InActive();
    }

    Link<UIBaseWindow> mParentBaseWindow; ///< Left out, it is the window above.
};

DESCRIBE(UIAbleAni) {
    FIELD(mParentBaseWindow).Optional();
    OPERATION(PlaySound);
    OPERATION(EnableAniEnd);
    OPERATION(CloseAction);
}

} // namespace game
