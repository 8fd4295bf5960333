/*
 * Picks the picture's material from two independent flags. Setters, creation and changed fields
 * all end in `ChooseMaterial`, so the material follows the flags whichever way they were set.
 */
#include "game/ui/widgets/UISpriteGray.h"

#include "engine/core/Describe.h"
#include "engine/render/Material.h"

namespace game {

DESCRIBE(UISpriteGray) {
    type.Field("isGray", &Self::mIsGray);
    type.Field("isBright", &Self::mIsBright);
    OPERATION(GrayScale);
    OPERATION(Bright);
}

// The materials must be loaded before the choice, since a template may already have a flag on.
void UISpriteGray::OnCreated() {
    mGrey = Assets::Get().Load<Material>("Grey");
    mBright = Assets::Get().Load<Material>("bright");
    ChooseMaterial();
}

void UISpriteGray::GrayScale(bool on) {
    mIsGray = on;
    ChooseMaterial();
}

void UISpriteGray::Bright(bool on) {
    mIsBright = on;
    ChooseMaterial();
}

// Fields are written without the setters, so the choice is made again here.
void UISpriteGray::OnFieldsChanged() {
    Picture::OnFieldsChanged();
    ChooseMaterial();
}

void UISpriteGray::ChooseMaterial() {
    if (mIsGray || mIsBright) SetMaterial(mIsGray ? mGrey : mBright);
    else SetMaterial(nullptr);
}

} // namespace game
