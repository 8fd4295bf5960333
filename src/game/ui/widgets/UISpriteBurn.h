#pragma once

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// A picture that can catch fire.
class UISpriteBurn : public Picture {
    COMPONENT(UISpriteBurn, Picture); // Fields: burn_intensity_.

public:
    /// From 0, cold, to 5, white-hot.
    float BurnIntensity() const { return mBurnIntensity; }
    void SetBurnIntensity(float intensity);
    bool IsBurn() const { return mBurnIntensity != 0; }

protected:
    void OnCreated() override { SetBurnIntensity(mBurnIntensity); }
    void OnFieldsChanged() override;

private:
    float mBurnIntensity = 0;
    std::shared_ptr<Material> mMaterialBurn;
};

} // namespace game
