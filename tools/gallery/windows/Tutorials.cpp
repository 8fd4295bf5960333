#include "gallery/WindowSamples.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/tutorial/help/UITutorialList.h"

namespace gallery {
namespace {

using namespace game;

void Lesson(int index) {
    const RowRef<TutorialTable> lesson = TableStore::GetData<TutorialTable>(index);
    TutorialManager::CreateStepClass(lesson->className)->Play(lesson, {});
}

// clang-format off
const WindowSamples kSamples("Tutorials", {
    {"TutorialInGame", "a help page", BackKey::Closes, [] { Lesson(600603); }},
    {"UITutorialList", "", BackKey::Closes, [] { Open<UITutorialList>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
