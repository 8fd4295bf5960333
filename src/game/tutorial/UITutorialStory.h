#pragma once

#include "engine/scene/Component.h"
#include "game/tables/RowRef.h"

#include <functional>

namespace engine {
class Label;
class Typewriter;
} // namespace engine

namespace game {

class StoryCharacterBase;
struct TutorialStoryTable;

/// What a character says during a lesson: the lines of a row of tutorialStory.csv, typed one after the other.
class UITutorialStory : public Component {
    COMPONENT(UITutorialStory, Component);

public:
    /// `endCallback` runs once, when the last line has been tapped away. That line stays on the screen.
    void SetStoryIndex(int index, std::function<void()> endCallback);
    /// A tap completes the line, or goes on to the next.
    void OnTypeerSkip();
    void OnNext();
    /// It runs as soon as the last line has been typed.
    void SetAutoTyperEndCallback(std::function<void()> callback) { mCallbackAutoTyperEnd = std::move(callback); }

private:
    void OnCreated() override;
    size_t LineCount() const;
    void PlayTyping();
    void OnTyperEnd();

    Link<Label> mLabel;
    Link<Typewriter> mTyper;
    Link<SceneObject> mEndSymbol;    ///< Shows that a tap goes on.
    Link<SceneObject> mDirectObject; ///< Appears, with all that can be tapped on it, when the lines are over.
    Link<StoryCharacterBase> mStoryCharacter;

    RowRef<TutorialStoryTable> mTable;
    size_t mIndex = 0;
    std::function<void()> mTypingEndCallback;
    std::function<void()> mCallbackAutoTyperEnd;
};

} // namespace game
