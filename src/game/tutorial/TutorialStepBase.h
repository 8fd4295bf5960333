#pragma once

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

class UIWindowStoryLobby;
struct TutorialStepTable;
struct TutorialTable;

/// What the `dialogue` of a step names.
enum class TutorialStepType {
    StroyLobby = 1, ///< A scene of story.csv, in a window of its own.
    StroyTutorial,  ///< Lines of tutorialStory.csv, for a `UITutorialStory`.
    StroyPopup,     ///< A page of tutorialPage.csv, for a `UITutorialPopupStory`.
};

/// The window of a lesson: it walks through the steps of its row, and closes after the last. Each step but a scene
/// shows the next object of `mObjectArray`; step 0 does no more than that. A subclass says when a step is over.
class TutorialStepBase : public UIBaseWindow {
    COMPONENT(TutorialStepBase, UIBaseWindow);

public:
    /// `closeCallback` gets the lesson's id, once, however `Close` comes about.
    void Play(RowRef<TutorialTable> lesson, std::function<void(int)> closeCallback);
    void RunNextStep();
    void OnSkipClick();

    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

protected:
    const TutorialTable& Lesson() const { return *mTable; }
    /// Runs before the step at this place of the list is shown, and once more after the last. It may `Close`.
    virtual void PreRunNextStepAction(int /*position*/) {}
    /// The step that is about to be shown ends by itself, after so many seconds of game time.
    void RunNextInvoke(float seconds);

    /// What happens when the last line of a dialogue is tapped away, or a page is confirmed.
    enum class AtBoxEnd { Wait, NextStep };
    AtBoxEnd mAtBoxEnd = AtBoxEnd::Wait;

private:
    Routine RunNextStepAfter(float seconds);
    /// False if there is nothing to show.
    bool ShowStep(int stepId);
    template <class Box> bool ShowBox(int dialogue);
    bool StroyLobby(int group);
    SceneObject* ShowObjectArray();

    std::vector<Link<SceneObject>> mObjectArray;
    Link<SceneObject> mSkip;

    RowRef<TutorialTable> mTable;
    std::function<void(int)> mCloseCallback;
    size_t mStartIndex = 0;       ///< Of the next step.
    size_t mObjectArrayIndex = 0; ///< Of the next object.
    RoutineHandle mDelayedStep;
    Ref<UIWindowStoryLobby> mScene; ///< While it plays.
};

} // namespace game
