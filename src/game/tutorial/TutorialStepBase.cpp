/*
 * Walks through a lesson's steps, and reports its end through one callback. Play resets the state
 * and starts the first step; from then on RunNextStep is called by a timer, a finished dialogue, a
 * finished scene or a button. Steps and objects have separate counters, since a scene takes a step
 * but no object. Each way out passes through Close, which clears up, tells the caller and then
 * closes the window.
 */
#include "game/tutorial/TutorialStepBase.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/frame/LoginState.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/UITutorialStory.h"
#include "game/tutorial/help/UITutorialPopupStory.h"
#include "game/tutorial/story/UIWindowStoryLobby.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kNoObject = -1;

} // namespace

DESCRIBE(TutorialStepBase) {
    FIELD(mObjectArray);
    FIELD(mSkip).Optional();
    OPERATION(RunNextStep);
    OPERATION(OnSkipClick);
}

void TutorialStepBase::Play(RowRef<TutorialTable> lesson, std::function<void(int)> closeCallback) {
    mTable = std::move(lesson);
    mCloseCallback = std::move(closeCallback);
    mStartIndex = 0;
    mObjectArrayIndex = 0;
    mAtBoxEnd = AtBoxEnd::Wait;
    if (mSkip) mSkip->SetActive(mTable->skip == 1);

    // A lesson without steps, or one that needs a login the player lacks, closes at once. The
    // callback is already set, so the caller still hears of the end.
    const bool needsLogin = mTable->skipOffline == 1 && !LoginState::Current().loggedIn;
    if (mTable->step.empty() || needsLogin) Close();
    else RunNextStep();
}

void TutorialStepBase::RunNextStep() {
    // Goes round again when a step has nothing to show, so a missing row or object doesn't hold up
    // the lesson.
    while (mTable && !IsClose()) {
        // A tap may come before the timer, which would then skip a further step. This has to
        // precede the hook below, as that may start the timer for the new step.
        mDelayedStep.Stop();
        // With three steps the hook gets 0, 1 and 2, then 3 just before the window closes.
        PreRunNextStepAction(static_cast<int>(mStartIndex));
        if (IsClose()) return;
        ShowOnly(mObjectArray, kNoObject);
        if (mStartIndex == mTable->step.size()) return Close();
        if (ShowStep(mTable->step[mStartIndex++])) return;
    }
}

void TutorialStepBase::RunNextInvoke(float seconds) {
    mDelayedStep = StartRoutine(RunNextStepAfter(seconds));
}

Routine TutorialStepBase::RunNextStepAfter(float seconds) {
    co_await Seconds(seconds);
    RunNextStep();
}

bool TutorialStepBase::ShowStep(int stepId) {
    if (stepId == 0) return ShowObjectArray() != nullptr;
    const RowRef<TutorialStepTable> step = TableStore::GetNullableData<TutorialStepTable>(stepId);
    if (!step) return false;
    switch (static_cast<TutorialStepType>(step->type)) {
    // A scene without a dialogue counts as shown, so the lesson stays here until something else
    // calls RunNextStep.
    case TutorialStepType::StroyLobby: return step->dialogue == 0 || StroyLobby(step->dialogue);
    case TutorialStepType::StroyTutorial: return ShowBox<UITutorialStory>(step->dialogue);
    case TutorialStepType::StroyPopup: return ShowBox<UITutorialPopupStory>(step->dialogue);
    }
    // A step of any other type shows nothing, and lasts until the window ends it.
    return true;
}

SceneObject* TutorialStepBase::ShowObjectArray() {
    // The counter moves on even if the place is empty, so later steps keep their own objects.
    const size_t index = mObjectArrayIndex++;
    SceneObject* object = index < mObjectArray.size() ? mObjectArray[index].Get() : nullptr;
    if (object) object->SetActive(true);
    return object;
}

template <class Box> bool TutorialStepBase::ShowBox(int dialogue) {
    const SceneObject* object = ShowObjectArray();
    Box* box = object ? object->Find<Box>() : nullptr;
    if (!box) return false;
    box->SetStoryIndex(dialogue, [self = Ref(*this)] {
        // The mode is read when the box ends, not when it is shown, and the window may be gone by
        // then.
        if (self && self->mAtBoxEnd == AtBoxEnd::NextStep) self->RunNextStep();
    });
    return true;
}

bool TutorialStepBase::StroyLobby(int group) {
    mScene = UIManager::Instance()->OpenModalWindow<UIWindowStoryLobby>();
    if (!mScene) return false;
    // The scene has a skip button of its own in the same place.
    if (mSkip) mSkip->SetActive(false);
    mScene->SetStoryIndex(group, [self = Ref(*this)] {
        // Close empties mScene before it closes the scene, so an end reported from there doesn't
        // start another step.
        if (!self || !std::exchange(self->mScene, nullptr)) return;
        if (self->mSkip) self->mSkip->SetActive(self->mTable->skip == 1);
        self->RunNextStep();
    });
    return true;
}

void TutorialStepBase::OnSkipClick() {
    if (mTable && mTable->skip == 1) Close();
}

bool TutorialStepBase::OnKeyEscapeExcute() {
    // Escape obeys the same condition as the skip button: where the lesson can't be skipped,
    // nothing closes.
    OnSkipClick();
    return true;
}

void TutorialStepBase::Close() {
    if (const Ref<UIWindowStoryLobby> scene = std::exchange(mScene, nullptr)) scene->OnClose();
    ShowOnly(mObjectArray, kNoObject);
    if (mSkip) mSkip->SetActive(false);
    const int opening = Opening();
    // The callback is taken out before it runs, so a nested or second Close can't report the same
    // lesson twice.
    if (const auto callback = std::exchange(mCloseCallback, {})) callback(mTable->index);
    // The callback may have opened this very window again, for the next lesson.
    if (Opening() == opening) UIBaseWindow::Close();
}

} // namespace game
