#pragma once

#include "game/frame/Game.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// The phone's store, which takes real money. `app` installs it; the one given here never connects.
/// All its calls back come on the main thread, at once or much later.
class Store {
public:
    /// It can be bought again and again.
    struct Product {
        std::string id; ///< Ours: the index of its shop row.
        std::string androidId;
        std::string iosId;
    };

    /// It is paid for. The store reports it again at each connection, until it is confirmed.
    struct Purchase {
        std::string productId;
        std::string transactionId;
        std::string token; ///< The proof of payment, for our server.
        std::string owner; ///< What `StartPurchase` was given; empty for one that was begun outside the game.
    };

    enum class Failure {
        Cancelled,
        DuplicateTransaction, ///< An earlier purchase of this product is not confirmed yet.
        Other,
    };

    struct Listener {
        std::function<void(bool success)> onConnected;
        std::function<void(const Purchase&)> onPurchase;
        std::function<void(Failure)> onFailure;
        /// The payment waits for something, such as a parent's consent. Should it come, `onPurchase` follows.
        std::function<void()> onDeferred;
    };

    static Store& Current();
    /// It serves until another is installed, or the engine ends.
    static void Install(std::unique_ptr<Store> store);

    virtual ~Store() = default;

    /// The listener takes the place of that of an earlier connection.
    virtual void Connect(std::vector<Product> /*products*/, Listener listener) { listener.onConnected(false); }
    /// As the player's country writes it. Empty for what can't be bought.
    virtual std::optional<std::string> PriceOf(std::string_view /*productId*/) const { return std::nullopt; }
    /// Ends in `onPurchase`, `onFailure` or `onDeferred`.
    virtual void StartPurchase(const std::string& /*productId*/, const std::string& /*owner*/) {}
    virtual void ConfirmPendingPurchase(std::string_view /*transactionId*/) {}
};

} // namespace game
