#pragma once

#include "game/events/UIEventWidget.h"

namespace game {

/// The lobby's column of what comes back: the monthly pass, and a button for each running event, the earliest on top.
/// If there are more than fit, the rest stands in the other column.
class UILobbyEventGroup : public Component {
    COMPONENT(UILobbyEventGroup, Component);

public:
    /// Builds the column anew.
    void ShowEventData();
    /// Looks at all badges again.
    void OnAllBadge();

protected:
    void OnCreated() override;
    /// Events come and go while the player looks on.
    void Update() override;

private:
    void OnLocalMode();
    void OnBattlePassBadge();
    void OnBattlePassClick();

    Link<UICustomBadgeButton> mBattlePassBtn;
    Link<UIEventWidget> mEvnetWidget; ///< The model of the others. It stays hidden.
    Link<SceneObject> mOtherColumn;

    std::vector<Ref<UIEventWidget>> mEventWidgetList;
    int64_t mNextChange = std::numeric_limits<int64_t>::max();
};

} // namespace game
