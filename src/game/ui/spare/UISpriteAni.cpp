/*
 * Builds a sprite's name from a base and a number, and sets it on a picture. One component does so
 * when its index field changes, the other when an event brings a number.
 */
#include "game/ui/spare/UISpriteAni.h"

#include "engine/core/Describe.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

void ShowNumbered(Ref<Picture> picture, std::string_view baseName, int index, Snap snap) {
    SetSprite(picture, fmt::format("{}{:03}", baseName, index), snap);
}

} // namespace

DESCRIBE(UISpriteAni) {
    FIELD(mSpriteBaseName);
    FIELD(mSpriteIndex);
    FIELD(mIsSnap);
}

void UISpriteAni::OnFieldsChanged() {
    Picture::OnFieldsChanged();
    ShowFrame();
}

void UISpriteAni::ShowFrame() {
    // Stores the new index and compares the old one in a single step. An index still at 0 on
    // creation counts as shown, so the picture keeps its sprite.
    if (std::exchange(mPreSpriteIndex, mSpriteIndex) == mSpriteIndex) return;
    ShowNumbered(this, mSpriteBaseName, mSpriteIndex, mIsSnap ? Snap::Yes : Snap::No);
}

DESCRIBE(UISpriteAniEvent) {
    FIELD(mAniSprite);
    FIELD(mAniStrName);
    OPERATION(SpriteChangeEvent);
}

void UISpriteAniEvent::SpriteChangeEvent(int index) {
    ShowNumbered(mAniSprite, mAniStrName, index, Snap::Yes);
}

} // namespace game
