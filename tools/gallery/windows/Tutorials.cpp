/*
 * Fills the gallery's "Tutorials" group with samples, each of which opens a window through a
 * function of its own. Lessons start from the id of a TutorialTable row, whose className decides
 * which window is made; story scenes start from a group number instead. One sample shows only the
 * end of a lesson, for which it builds a shortened row.
 */
#include "gallery/WindowSamples.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/tutorial/help/UITutorialList.h"
#include "game/tutorial/story/UIWindowStoryLobby.h"

namespace gallery {
namespace {

using namespace game;

constexpr float kUntilTyped = 3.5f;

void Lesson(int index) {
    // An id given here has to name a row of TutorialTable, and its className a class that
    // CreateStepClass can make, as both results are used at once.
    const RowRef<TutorialTable> lesson = TableStore::GetData<TutorialTable>(index);
    TutorialManager::CreateStepClass(lesson->className)->Play(lesson, {});
}

void Scene(int group) {
    Open<UIWindowStoryLobby>()->SetStoryIndex(group, {});
}

/// The last step of the lesson after stage 3, without the scene before it.
void WayHome() {
    // This is a copy, so that cutting the steps below leaves the row in the store as it was for
    // whoever opens the lesson next.
    TutorialTable lesson = *TableStore::GetData<TutorialTable>(600301);
    // Steps of {7, 8, 9} become {0, 0, 9}: the last one keeps third place, and the two calls of
    // RunNextStep below move on by two. The row needs at least one step for back().
    lesson.step = {0, 0, lesson.step.back()};
    TutorialStepBase* window = TutorialManager::CreateStepClass(lesson.className);
    window->Play(MakeRow<TutorialTable>(lesson), {});
    window->RunNextStep();
    window->RunNextStep();
}

// clang-format off
const WindowSamples kSamples("Tutorials", {
    {"TutorialInGame", "a help page", BackKey::Closes, [] { Lesson(600603); }},
    {"IngameTutorial1", "", BackKey::Closes, [] { Lesson(600100); }, kUntilTyped},
    {"IngameTutorial2", "", BackKey::Closes, [] { Lesson(600300); }, kUntilTyped},
    {"IngameTutorial3", "", BackKey::Closes, [] { Lesson(600500); }, kUntilTyped},
    {"IngameTutorial4", "", BackKey::Closes, [] { Lesson(600600); }, kUntilTyped},
    {"IngameTutorial5", "", BackKey::Closes, [] { Lesson(601100); }, kUntilTyped},
    {"IngameTutorial6", "", BackKey::Closes, [] { Lesson(600900); }, kUntilTyped},
    {"TutorialStep1", "", BackKey::Stays, WayHome, kUntilTyped},
    {"UIWindowStoryLobby", "a caption", BackKey::Closes, [] { Scene(6001011); }, kUntilTyped},
    {"UIWindowStoryLobby", "Bram", BackKey::Closes, [] { Scene(6020011); }, kUntilTyped},
    {"UIWindowStoryLobby", "a resident", BackKey::Closes, [] { Scene(6012011); }, kUntilTyped},
    {"UITutorialList", "", BackKey::Closes, [] { Open<UITutorialList>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
