/*
 * Describes the fields of the rows that say where a window's template lies and how the top bar
 * looks while it is open.
 */
#include "game/tables/rows/WindowRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(iUIPrefab) {
    FIELD(index);
    FIELD(bundle).Means("1: in a package, otherwise built in");
    FIELD(preloadstate).Means("0 never, 1 always, 2 for the lobby, 3 for a stage");
    FIELD(path).Means(means::Template(""));
}

// No fields of its own; the header names `iUIPrefab` as the base that holds them.
DESCRIBE(UIPrefabTable) {}

DESCRIBE(ResourceUIPrefabTable) {}

DESCRIBE(GoodsShowWidgetTable) {
    FIELD(index);
    FIELD(prefabName).Means("name of the window's object");
    FIELD(lobbyUi).Means("1: the bar takes its lobby form");
    FIELD(widgetList).Means("1 shows, 0 hides {hearts, gold, diamonds, stars, diamonds on a stage's roof}");
}

} // namespace game
