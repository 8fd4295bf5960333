#pragma once

#include "game/events/UIEventWidget.h"

namespace game {

/// The lobby's column of running events: a button for each, the earliest on top.
class UILobbyEventGroup : public Component {
    COMPONENT(UILobbyEventGroup, Component);

public:
    /// Builds the column anew.
    void ShowEventData();
    /// Looks at all badges again.
    void OnAllBadge();

protected:
    void OnCreated() override;

private:
    Link<UIEventWidget> mEvnetWidget; ///< The model of the others. It stays hidden.

    std::vector<Ref<UIEventWidget>> mEventWidgetList;
};

} // namespace game
