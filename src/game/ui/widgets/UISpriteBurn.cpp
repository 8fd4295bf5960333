#include "game/ui/widgets/UISpriteBurn.h"

#include "engine/core/Describe.h"
#include "engine/render/Material.h"

namespace game {

DESCRIBE(UISpriteBurn) {
    type.Field("burn_intensity_", &Self::mBurnIntensity);
    OPERATION(SetBurnIntensity);
}

void UISpriteBurn::SetBurnIntensity(float intensity) {
    constexpr float kWhiteHot = 5;
    mBurnIntensity = intensity;
    if (!IsBurn()) return SetMaterial(nullptr);
    if (!mMaterialBurn) {
        mMaterialBurn = std::make_shared<Material>();
        mMaterialBurn->SetShader("Burn");
    }
    mMaterialBurn->Set("_Intensity", intensity / kWhiteHot);
    SetMaterial(mMaterialBurn);
}

void UISpriteBurn::OnFieldsChanged() {
    Picture::OnFieldsChanged();
    SetBurnIntensity(mBurnIntensity);
}

} // namespace game
