#pragma once

#include "game/frame/UIEventCatalogue.h"

/// The bus from rules, save and server link to whatever shows their results. EventBus.h tells how it behaves.
///
///     UIEvent::AddEvent<EventGoodsChange, &UIWindowTopWidget::RefreshGoods>(*this);
///     UIEvent::Invoke<EventStoryShow>({true});
namespace game::UIEvent {

/// It begins and ends with the engine, like a manager. From then on it is null, and all below does nothing.
EventBus<UIAmbitEventBase>* Bus();

template <class E, auto Method> void AddEvent(auto& target) {
    if (auto* bus = Bus()) bus->Add<E, Method>(target);
}

template <class E, auto Method> void RemoveEvent(const Referable& target) {
    if (auto* bus = Bus()) bus->Remove<E, Method>(target);
}

template <class E> void Invoke(const typename E::Payload& payload = {}) {
    if (auto* bus = Bus()) bus->Invoke<E>(payload);
}

template <class E> void RemoveTypeEvents() {
    if (auto* bus = Bus()) bus->RemoveAllOf<E>();
}

void RemoveAllEvents();

} // namespace game::UIEvent
