/*
 * Creates a speaking figure from its numbered template and adapts it to each line: its side, its
 * emotion and whether it has the word.
 */
#include "game/tutorial/story/StoryCharacterBase.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/tables/lookups/TextTables.h"

#include <fmt/format.h>

namespace game {

DESCRIBE(StoryCharacterBase) {
    FIELD(mRoot);
    FIELD(mAni).Optional();
    FIELD(mWhite);
    FIELD(mBlack);
    FIELD(mNameText);
}

StoryCharacterBase* StoryCharacterBase::Create(int characterIndex, SceneObject& parent) {
    if (characterIndex == 0) return nullptr;
    return Instantiate<StoryCharacterBase>(fmt::format("characters/story/{}", characterIndex), &parent);
}

void StoryCharacterBase::SetChacterDirection(Direction direction) {
    Object().SetPosition({});
    // Only mRoot is mirrored. SetFocus scales the object above it, so neither scale overwrites the
    // other.
    mRoot->SetScale({direction == Direction::Right ? 1.f : -1.f, 1});
}

void StoryCharacterBase::SetEmotion(Emotion emotion) {
    // A figure without an animator simply keeps its look.
    if (mAni) mAni->Play(EnumName(emotion));
}

void StoryCharacterBase::SetFocus(bool isFocused) {
    constexpr float kListenerScale = 0.95f;
    const Color tint = isFocused ? mWhite : mBlack;
    // Hidden parts are tinted too, so one that appears later matches the rest.
    Object().ForEachBelow<Picture>(Inactive::Include, [tint](Picture& part) { part.SetColor(tint); });
    Object().SetScale(isFocused ? 1 : kListenerScale);
}

std::string_view StoryCharacterBase::Name() const {
    return TextTables::GetText(mNameText);
}

} // namespace game
