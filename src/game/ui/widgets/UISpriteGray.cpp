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

void UISpriteGray::GrayScale(bool on) {
    mIsGray = on;
    ChooseMaterial();
}

void UISpriteGray::Bright(bool on) {
    mIsBright = on;
    ChooseMaterial();
}

void UISpriteGray::OnFieldsChanged() {
    Picture::OnFieldsChanged();
    ChooseMaterial();
}

void UISpriteGray::ChooseMaterial() {
    if (mIsGray || mIsBright) SetMaterial(Assets::Get().Load<Material>(mIsGray ? "Grey" : "bright"));
    else SetMaterial(nullptr);
}

} // namespace game
