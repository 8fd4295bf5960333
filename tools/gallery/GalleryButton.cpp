/*
 * Draws a button for the gallery's templates from a face sprite and a label. Its fields must be
 * filled before OnCreated() picks sizes and colours by them. Afterwards a press swaps the sprite
 * and moves the label, and the release puts both into their resting state.
 */
#include "engine/core/Describe.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/Motion.h"

namespace gallery {

using namespace engine;

/// `<GalleryButton use="gallery/button" text="Play" size="300,120" kind="green" call="Play"/>`
class GalleryButton : public HitBox, public TouchListener {
    COMPONENT(GalleryButton, HitBox);

private:
    void OnCreated() override {
        mFace->SetSize(Area().Size());
        mLabel->SetText(mText);
        // The text gets less room than the face: 300 by 120 leaves 244 by 88.
        mLabel->Format().box = Area().Size() - Vec2{56, 32};
        // Cream gets a letter colour of its own. The other kinds keep the label's colour and get
        // an outline, which is 0x9c4620 for any kind but green and blue.
        if (mKind == "cream") mLabel->SetColor(Color::Rgb(0x4b3450));
        else
            mLabel->Effects().outlineColor = Color::Rgb(mKind == "green"  ? 0x1c6b4b
                                                        : mKind == "blue" ? 0x234a9c
                                                                          : 0x9c4620);
        mFace->SetSprite("button_" + mKind);
    }

    void OnPress(const Touch&) override {
        mFace->SetSprite("button_" + mKind + "_pressed");
        game::motion::Press(mFace->Object());
        mLabel->Object().SetPosition({0, -3});
    }

    void OnRelease(const Touch&) override {
        mFace->SetSprite("button_" + mKind);
        game::motion::Release(mFace->Object());
        mLabel->Object().SetPosition({0, 6});
    }

    Link<SpriteRenderer> mFace;
    Link<TextRenderer> mLabel;
    std::string mText;
    std::string mKind = "green";
};

DESCRIBE(GalleryButton) {
    FIELD(mFace);
    FIELD(mLabel);
    type.Field("text", &GalleryButton::mText);
    type.Field("kind", &GalleryButton::mKind);
}

} // namespace gallery
