#pragma once

#include "game/events/UIEventWidget.h"

namespace game {

/// The lobby's column of what comes back: the monthly pass, and a button for each running event, the earliest on top.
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
    void OnBattlePassBadge();
    void OnBattlePassClick();

    Link<UICustomBadgeButton> mBattlePassBtn;
    Link<UIEventWidget> mEvnetWidget; ///< The model of the others. It stays hidden.

    std::vector<Ref<UIEventWidget>> mEventWidgetList;
};

} // namespace game
