#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Grid;
class ScrollView;
} // namespace engine

namespace game {

/// Lines of a log on the screen, for a developer's scene. View 0 is the folded panel, view 1 the open one.
class WindowDebugLog : public Component {
    COMPONENT(WindowDebugLog, Component);

public:
    /// To the panel that was created last, if that is still there.
    static void AddLogText(std::string_view text);

    void AddText(std::string_view text);
    void ShowGroup(int index);
    void OnOpen();
    void OnClose();

private:
    void OnCreated() override;
    Routine ScrollToEnd();

    Link<ScrollView> mScroll;
    Link<Grid> mTable;
    std::vector<Link<SceneObject>> mGroups;
    Link<SceneObject> mItem;
};

} // namespace game
