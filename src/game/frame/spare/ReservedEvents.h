/*
 * Declares event kinds and the data that they carry, with no behaviour of its own. Most of the
 * events are empty structs over one common base, so only their type tells them apart. The two
 * listener lists instead fix the signature that a listener must have.
 */
#pragma once

// Kinds of event that are set aside for later: nothing raises them or listens to them.

#include "engine/core/Math.h"
#include "game/frame/ListenerList.h"
#include "game/frame/UIEventCatalogue.h"

namespace game {

struct EventSkillProgress : UIAmbitEventBase<> {};
struct EventSkillProgressRefresh : UIAmbitEventBase<> {};
struct EventSkillCharge : UIAmbitEventBase<> {};
struct EventSkillInput : UIAmbitEventBase<> {};
struct EventStageHandleInputPress : UIAmbitEventBase<> {};
struct EventStageHandleInputDrag : UIAmbitEventBase<> {};
struct EventInternet : UIAmbitEventBase<> {};
struct EventGameCenterLogin : UIAmbitEventBase<> {};
struct EventLogin : UIAmbitEventBase<> {};
struct EventRemovePimDebuff : UIAmbitEventBase<> {};
// Unlike its neighbours, it names a payload type for its base.
struct EventBuildingMoveMode : UIAmbitEventBase<BoolEventData> {};
struct EventPimGoldGagudeNotice : UIAmbitEventBase<> {};

using FloatEventData = ValueEventData<float>;
using StringEventData = ValueEventData<std::string>;

struct CameraShakeEventData {
    int numOfShakes = 0;
    float distance = 0;
    float speed = 0;
    Vec2 shakeAmount;
};
using CameraShakeEvent = ListenerList<void (*)(const CameraShakeEventData&)>;

// Declared without their members, which is enough to pass them by value: a scoped enum has int
// beneath it unless told otherwise, and the full definitions must agree.
enum class PlayStateType;  // See GameScene.h.
enum class PlayStateParam; // See SceneMessages.h.
using PlayStateBrodCast = ListenerList<void (*)(PlayStateType, PlayStateParam)>;

// Starts as `None`, so one that was never filled in reports no connection.
struct InternetData {
    enum class Reachability { None, Carrier, LocalNetwork };
    Reachability mInternet = Reachability::None;
};

struct UIPimGoldGagueNoticeData {
    int64_t id = 0;
};

} // namespace game
