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

DESCRIBE(UIPrefabTable) {}

DESCRIBE(ResourceUIPrefabTable) {}

DESCRIBE(GoodsShowWidgetTable) {
    FIELD(index);
    FIELD(prefabName).Means("name of the window's object");
    FIELD(lobbyUi);
    FIELD(widgetList);
}

} // namespace game
