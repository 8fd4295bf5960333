#pragma once

// A command that changes the player's state is a message: a plain record that names its handler.
//
//     bool OnShopBuyMessage(const struct ShopBuyMsg&);
//     struct ShopBuyMsg {
//         int shopTableIndex = 0;
//         static constexpr auto kHandler = OnShopBuyMessage;
//     };
//     ... if (Send(ShopBuyMsg{index})) ...
//
// Both stand in one small file, in the feature whose state they change. The handler checks, and then changes. `Send`
// has the save written afterwards, before the next picture is drawn. What else a handler sends is part of the same
// command.

#include <functional>
#include <typeinfo>

namespace game {

/// A record whose `kHandler` is a function, or `nullptr` to say that it has none.
template <class T>
concept IMessage = requires { T::kHandler; };

inline namespace MessageExtention {
namespace delivery {

/// Runs the handler unless the current scene takes the message, and answers what `Send` does.
bool Deliver(const std::type_info& message, const std::function<bool()>& handler);
void Enqueue(std::function<void()> deliver);

} // namespace delivery

/// The handler has run when this returns. It answers the handler's result, or true for one without a result;
/// false if there is no handler, or no `GameSceneManager`.
template <IMessage Message> bool Send(const Message& message) {
    return delivery::Deliver(typeid(Message), [&]() -> bool {
        if constexpr (std::is_null_pointer_v<decltype(Message::kHandler)>) {
            return false;
        } else if constexpr (std::is_void_v<decltype(Message::kHandler(message))>) {
            Message::kHandler(message);
            return true;
        } else {
            return Message::kHandler(message);
        }
    });
}

/// Sends it in the next tick in which no scene is loading.
template <IMessage Message> void Post(Message message) {
    delivery::Enqueue([message = std::move(message)] { Send(message); });
}

} // namespace MessageExtention
} // namespace game
