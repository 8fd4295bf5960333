/*
 * Asks for the back key in every update and raises `EventEscape` when it goes down, from a
 * component whose object outlives scene changes.
 */
#include "app/BackKey.h"

#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/UIEvent.h"

namespace app {

using namespace game;

namespace {

class BackKey : public Component {
public:
    void Update() override {
        const Input& input = Input::Get();
        if (input.WentDown(Key::Back) && !input.IsTyping()) UIEvent::Invoke<EventEscape>();
    }
};

} // namespace

void StartBackKey() {
    SceneObject::Create("_BackKey").Add<BackKey>().Object().KeepAcrossScenes();
}

} // namespace app
