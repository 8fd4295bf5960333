/*
 * Puts up a prefab whose component enlarges its picture to cover the screen, then fades it out.
 * All of it is arranged in `OnCreated`, and the end of the fade destroys the object, so callers
 * have nothing to keep or to close.
 */
#include "app/StartPicture.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/motion/Tweens.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Prefab.h"

namespace app {

using namespace engine;

namespace {

/// Its own camera sees this layer and nothing else, over all other cameras.
const Layer kStartPictureLayer = Layer::Define(31, "StartPicture");

} // namespace

class StartPicture : public Component {
    COMPONENT(StartPicture, Component);

private:
    void OnCreated() override {
        constexpr float kShown = 0.4f;
        constexpr float kFading = 0.35f;
        const Vec2 toCover = Screen::Get().UISize() / mPicture->Size();
        // The larger ratio goes to both sides, which keeps the proportions, and 1 keeps the
        // picture from shrinking. A picture of 1080x1920 on a UI of 1080x2340 grows by about 1.22,
        // to 1316x2340.
        mPicture->SetSize(mPicture->Size() * std::max({1.0f, toCover.x, toCover.y}));

        // All parts fade with the same delay and length, so the end of the last tween stands for
        // all of them.
        Tween fade;
        for (Renderer* part : Object().FindAllBelow<Renderer>(Inactive::Skip)) {
            fade = TweenFade(*part, 0, kFading).After(kShown).With(Ease::SineInOut).In(Time::Real);
        }
        fade.Then([this] { Object().Destroy(); });
    }

    Link<SpriteRenderer> mPicture;
};

DESCRIBE(StartPicture) {
    FIELD(mPicture);
}

void ShowStartPicture() {
    Instantiate("start_picture", nullptr);
}

} // namespace app
