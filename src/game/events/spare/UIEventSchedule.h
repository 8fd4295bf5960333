#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

enum class LimitedEvent;
struct EventMasterData;

/// Shows an object only while an event of one kind runs.
class UIEventSchedule : public Component {
    COMPONENT(UIEventSchedule, Component);

public:
    /// With null while there is none.
    virtual void Refresh(const EventMasterData* event);

protected:
    void OnCreated() override;
    void Update() override;

private:
    LimitedEvent mType{};
    Link<SceneObject> mObject;
    int64_t mShownEvent = 0; ///< 0 while it is hidden.
};

/// Also says by how much the event multiplies: "x2".
class UIEventScheduleGold : public UIEventSchedule {
    COMPONENT(UIEventScheduleGold, UIEventSchedule);

public:
    void Refresh(const EventMasterData* event) override;

private:
    Link<Label> mEventParm;
};

} // namespace game
