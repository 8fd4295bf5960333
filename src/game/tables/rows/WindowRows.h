#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// When a window is built ahead of time.
NAMED_ENUM(PreLoadType, None, Always, Lobby, Stage);

/// Where a window's template lies, whichever table says so.
struct iUIPrefab {
    int index = 0;
    int bundle = 0;
    int preloadstate = 0;
    std::string path;

    int GetIndex() const { return index; }
    /// Whether it lies in a package.
    bool GetBundle() const { return bundle == 1; }
    PreLoadType GetPreloadState() const { return static_cast<PreLoadType>(preloadstate); }
    const std::string& GetPath() const { return path; }

    DESCRIBED(iUIPrefab);
};

struct UIPrefabTable : iUIPrefab {
    DESCRIBED(UIPrefabTable, iUIPrefab);
};

struct ResourceUIPrefabTable : iUIPrefab {
    DESCRIBED(ResourceUIPrefabTable, iUIPrefab);
};

/// What the top bar shows while a window is the topmost.
struct GoodsShowWidgetTable {
    int index = 0;
    std::string prefabName;
    int16_t lobbyUi = 0;
    std::vector<int> widgetList;

    DESCRIBED(GoodsShowWidgetTable);
};

} // namespace game
