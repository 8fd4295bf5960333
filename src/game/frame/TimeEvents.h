#pragma once

#include "game/frame/EventBus.h"

namespace game {

template <class Payload = NoPayload> struct EventTimeBase : Event<EventTimeBase, Payload> {};
using TimeEventBus = EventBus<EventTimeBase>;

/// A local midnight has passed.
struct EventTimeDayChange : EventTimeBase<> {};

} // namespace game
