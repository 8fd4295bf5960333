/*
 * Shows or hides a page by switching its whole scene object on or off.
 */
#include "game/social/guild/UIGuildPageBase.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UIGuildPageBase) {}

void UIGuildPageBase::ShowPage(bool isShow) {
    Object().SetActive(isShow);
}

} // namespace game
