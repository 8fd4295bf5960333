#pragma once

// Kinds of event that are set aside for later: nothing raises them or listens to them.

#include "engine/core/Math.h"
#include "game/frame/ListenerList.h"

namespace game {

struct CameraShakeEventData {
    int numOfShakes = 0;
    float distance = 0;
    float speed = 0;
    Vec2 shakeAmount;
};
using CameraShakeEvent = ListenerList<void (*)(const CameraShakeEventData&)>;

enum class PlayStateType { Idle, Pause, Resume, Suspend, End };
enum class PlayStateParam { Default };
using PlayStateBrodCast = ListenerList<void (*)(PlayStateType, PlayStateParam)>;

struct InternetData {
    enum class Reachability { None, Carrier, LocalNetwork };
    Reachability mInternet = Reachability::None;
};

struct UIPimGoldGagueNoticeData {
    int64_t id = 0;
};

} // namespace game
