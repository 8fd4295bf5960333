/*
 * Shows one help page within a lesson and reports when the player is done with it. A missing page
 * takes the same way out as the button, so the lesson goes on.
 */
#include "game/tutorial/help/UITutorialPopupStory.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/help/HelpPage.h"

namespace game {
namespace {

constexpr int kNewPageSound = 24000;

} // namespace

DESCRIBE(UITutorialPopupStory) {
    FIELD(mPage);
    OPERATION(OnConfirmClick);
}

void UITutorialPopupStory::SetStoryIndex(int index, std::function<void()> endCallback) {
    mEndCallback = std::move(endCallback);
    const RowRef<TutorialPageTable> page = TableStore::GetNullableData<TutorialPageTable>(index);
    if (!page) return OnConfirmClick();
    SoundManager::PlaySound(kNewPageSound);
    mPage->Show(*page);
}

void UITutorialPopupStory::OnConfirmClick() {
    // The callback is taken out before it runs. A second click finds nothing to call, and the
    // callback may itself set the next page.
    if (const auto callback = std::exchange(mEndCallback, {})) callback();
}

} // namespace game
