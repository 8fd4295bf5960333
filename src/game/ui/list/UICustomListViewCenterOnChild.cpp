/*
 * Finds the next or previous page by adding the step to the number in a clone's name and asking
 * the list for that index. Without a list or a numeric name, the base class decides.
 */
#include "game/ui/list/UICustomListViewCenterOnChild.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/list/UIListView.h"

namespace game {

using namespace engine;

DESCRIBE(UICustomListViewCenterOnChild) {
    type.Field("listView", &UICustomListViewCenterOnChild::mListView).Optional();
}

SceneObject* UICustomListViewCenterOnChild::Neighbour(const SceneObject& child, int step) const {
    const std::optional<int> index = ParseNumber<int>(child.Name());
    if (!mListView || !index) return CenterOnChild::Neighbour(child, step);
    SceneObject* page = mListView->GetItemObject(*index + step);
    // Clones past the item count are inactive, so they are no pages to turn to.
    return page && page->IsActiveSelf() ? page : nullptr;
}

} // namespace game
