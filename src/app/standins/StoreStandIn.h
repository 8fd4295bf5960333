#pragma once

#include "game/shop/purchase/Store.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class UIStandardItem;
struct ShopTable;

/// A desktop has no store. In this dialog the player buys without money, cancels, or defers the payment until the
/// next connection. What is bought stays in `StoreLedger` until the game confirms it.
class UIStoreStandIn : public UIBasePopup {
    COMPONENT(UIStoreStandIn, UIBasePopup);

public:
    enum class Choice { Buy, Defer, Cancel };
    using ChoiceCallback = std::function<void(Choice)>;

    /// From now on it is the `Store`.
    static void Install();
    /// `onChoice` runs once, also if the dialog is taken away.
    static void Open(const ShopTable& product, ChoiceCallback onChoice);

    void Close() override { Choose(Choice::Cancel); }
    void OnDeactivated() override;

private:
    void Buy() { Choose(Choice::Buy); }
    void Defer() { Choose(Choice::Defer); }
    void Choose(Choice choice);

    Link<UIStandardItem> mItem;
    Link<Label> mName;
    Link<Label> mPrice;
    ChoiceCallback mOnChoice;
};

} // namespace game
