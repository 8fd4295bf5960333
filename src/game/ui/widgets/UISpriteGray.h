#pragma once

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// A picture that can lose its colours, or light up. Grey wins.
class UISpriteGray : public Picture {
    COMPONENT(UISpriteGray, Picture); // Fields: isGray, isBright. Operations: GrayScale, Bright.

public:
    void GrayScale(bool on);
    void Bright(bool on);

protected:
    void OnCreated() override;
    void OnFieldsChanged() override;

private:
    void ChooseMaterial();

    bool mIsGray = false;
    bool mIsBright = false;
    // Loaded with its window, so that a tap never waits for them.
    Asset<Material> mGrey;
    Asset<Material> mBright;
};

} // namespace game
