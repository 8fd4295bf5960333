#pragma once

// Flip-books of sprites whose names end in at least three digits: "blink007".

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// For an animation track on `mSpriteIndex`.
class UISpriteAni : public Picture {
    COMPONENT(UISpriteAni, Picture); // Fields: mSpriteBaseName, mSpriteIndex, mIsSnap.

protected:
    void OnFieldsChanged() override;
    void OnCreated() override { ShowFrame(); }

private:
    void ShowFrame();

    std::string mSpriteBaseName;
    int mSpriteIndex = 0;
    bool mIsSnap = false;
    int mPreSpriteIndex = 0;
};

/// For animation events.
class UISpriteAniEvent : public Component {
    COMPONENT(UISpriteAniEvent, Component); // Fields: mAniSprite, mAniStrName. Operations: SpriteChangeEvent.

public:
    void SpriteChangeEvent(int index);

private:
    Link<Picture> mAniSprite;
    std::string mAniStrName;
};

} // namespace game
