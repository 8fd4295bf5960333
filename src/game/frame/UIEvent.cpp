/*
 * Keeps the one bus inside a singleton, and turns a missing instance into a null bus that callers
 * must test.
 */
#include "game/frame/UIEvent.h"

#include "game/frame/Singleton.h"

namespace game::UIEvent {
namespace {

struct TheBus : Singleton<TheBus> {
    EventBus<UIAmbitEventBase> bus;
};

} // namespace

EventBus<UIAmbitEventBase>* Bus() {
    TheBus* instance = TheBus::Instance();
    return instance ? &instance->bus : nullptr;
}

void RemoveAllEvents() {
    if (auto* bus = Bus()) bus->RemoveAll();
}

} // namespace game::UIEvent
