#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Component.h"
#include "game/tables/rows/StoryRows.h"

namespace engine {
class Animator;
}

namespace game {

/// A figure that speaks in a scene or a lesson. Its templates are in content/templates/characters/story/.
class StoryCharacterBase : public Component {
    COMPONENT(StoryCharacterBase, Component);

public:
    /// The figure of this character index of story.csv. Null for 0, and reported if it has no template.
    static StoryCharacterBase* Create(int characterIndex, SceneObject& parent);

    /// The side of the screen on which it stands; it looks towards the other.
    virtual void SetChacterDirection(Direction direction);
    /// Plays the state of its animation that is named like the emotion.
    void SetEmotion(Emotion emotion);
    /// Whoever doesn't speak is dimmed, and a little smaller.
    void SetFocus(bool isFocused);
    std::string_view Name() const;

private:
    Link<SceneObject> mRoot; ///< The part that is mirrored.
    Link<Animator> mAni;
    Color mWhite;                            ///< Its tint while it speaks.
    Color mBlack{0.588f, 0.588f, 0.588f, 1}; ///< Its tint while it listens.
    int mNameText = 0;
};

} // namespace game
