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
    if (!mMaterialBurn) { // Also while it is cold, so that catching fire never waits for the shader.
        mMaterialBurn = std::make_shared<Material>();
        mMaterialBurn->SetShader("Burn");
    }
    mMaterialBurn->Set("_Intensity", intensity / kWhiteHot);
    SetMaterial(IsBurn() ? mMaterialBurn : nullptr);
}

void UISpriteBurn::OnFieldsChanged() {
    Picture::OnFieldsChanged();
    SetBurnIntensity(mBurnIntensity);
}

} // namespace game
