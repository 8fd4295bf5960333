#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/florist/Florist.h"

namespace engine {
class Picture;
}

namespace game {

class UIListView;

/// The florist's offers. Her bouquet grows fuller with the player's flowers.
class UIEventFloristPopup : public UIEventBasePopup {
    COMPONENT(UIEventFloristPopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;

protected:
    void Refresh() override;

private:
    void Buy(RowRef<EventFloristTable> offer);
    Routine Arrange();

    Link<UIListView> mFloristScrollList;
    Link<Picture> mFlower;
    Link<Label> mFloristCount;

    int mFullness = 0; ///< Of the bouquet that is shown.
    RoutineHandle mArranging;
};

} // namespace game
