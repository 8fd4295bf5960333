/*
 * Plays a store in which a dialog takes the place of payment. StartPurchase opens it, and OnChoice
 * enters a purchase in the ledger before the listener hears of it. The entry stays until
 * ConfirmPendingPurchase strikes it out. Connect reports whatever is still there, so deferred
 * purchases, and those cut off before they were confirmed, arrive at the next connection.
 */
#include "app/standins/StoreStandIn.h"

#include "app/standins/StoreLedger.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/widgets/UIStandardItem.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using app::LedgerEntry;
using app::StoreLedger;

/// A real store has prices of its own. Ours are those of the shop's table, in cents.
std::string PriceText(const ShopTable& product) {
    // The cents are padded to two digits: 1005 becomes $10.05.
    return fmt::format("${}.{:02}", product.price / 100, product.price % 100);
}

class DialogStore : public Store {
    void Connect(std::vector<Product> products, Listener listener) override {
        mProducts = std::move(products);
        mListener = listener;
        listener.onConnected(true);
        // Goes over a copy, because a listener that confirms a purchase at once changes the
        // ledger's own list during the loop.
        for (const LedgerEntry& entry : std::vector(mLedger.Unconfirmed())) Report(entry);
    }

    std::optional<std::string> PriceOf(std::string_view productId) const override {
        const RowRef<ShopTable> row = RowOf(productId);
        return row ? std::optional(PriceText(*row)) : std::nullopt;
    }

    void StartPurchase(const std::string& productId, const std::string& owner) override {
        const RowRef<ShopTable> row = RowOf(productId);
        if (!row) return mListener.onFailure(Failure::Other);
        // A purchase that waits for its confirmation, a deferred one included, blocks another of
        // the same product.
        if (mLedger.Holds(productId)) return mListener.onFailure(Failure::DuplicateTransaction);
        // Product and owner are captured by value, since the choice comes after this call has
        // returned.
        UIStoreStandIn::Open(*row, [=, this](UIStoreStandIn::Choice choice) { OnChoice(choice, productId, owner); });
    }

    void ConfirmPendingPurchase(std::string_view transactionId) override {
        if (const Result<> struck = mLedger.Strike(transactionId); !struck) LogWarning("{}", struck.Reason());
    }

    RowRef<ShopTable> RowOf(std::string_view productId) const {
        // Only products named in Connect are sold, even if the table has more. Their ids are row
        // numbers as text: "12" means row 12, and an id that isn't a number looks up row 0.
        if (std::ranges::find(mProducts, productId, &Product::id) == mProducts.end()) return nullptr;
        return TableStore::GetNullableData<ShopTable>(ParseNumber<int>(productId).value_or(0));
    }

    void OnChoice(UIStoreStandIn::Choice choice, const std::string& productId, const std::string& owner) {
        if (choice == UIStoreStandIn::Choice::Cancel) return mListener.onFailure(Failure::Cancelled);
        // Deferring enters the purchase just as buying does; the two differ only in what the
        // listener is told now. If the entry can't be written, there is no purchase.
        const Result<LedgerEntry> entry = mLedger.Add(productId, owner);
        if (!entry) {
            LogWarning("{}", entry.Reason());
            return mListener.onFailure(Failure::Other);
        }
        if (choice == UIStoreStandIn::Choice::Defer) mListener.onDeferred();
        else Report(*entry);
    }

    void Report(const LedgerEntry& entry) const {
        mListener.onPurchase({.productId = entry.productId,
                              .transactionId = entry.transactionId,
                              .token = entry.transactionId,
                              .owner = entry.owner});
    }

    StoreLedger mLedger{Engine::Get().PlayerFolder()};
    std::vector<Product> mProducts;
    Listener mListener;
};

} // namespace

DESCRIBE(UIStoreStandIn) {
    FIELD(mItem);
    FIELD(mName);
    FIELD(mPrice);
    OPERATION(Buy);
    OPERATION(Defer);
}

void UIStoreStandIn::Install() {
    Store::Install(std::make_unique<DialogStore>());
}

void UIStoreStandIn::Open(const ShopTable& product, ChoiceCallback onChoice) {
    auto* dialog = UIManager::Instance()->OpenModalWindow<UIStoreStandIn>();
    // Without a dialog the caller still gets its answer, as if the player had cancelled.
    if (!dialog) return onChoice(Choice::Cancel);
    // A real store covers the game with its own screen. This one lies beneath the indicator, which takes all taps.
    UIIndicator::SetIndicator(false);
    dialog->mOnChoice = std::move(onChoice);
    const auto item = TableStore::GetNullableData<ItemTable>(product.itemId);
    dialog->mItem->SetItem(product.itemId);
    // The bonus counts into the shown quantity: 10 items and a bonus of 2 show as 12. An item
    // without a row leaves the name blank.
    dialog->mName->SetText(item ? UIUtils::GetQuantityForX(item->name, product.itemCount + product.bonus) : "");
    dialog->mPrice->SetText(PriceText(product));
}

void UIStoreStandIn::Choose(Choice choice) {
    // Taken out before closing, so that OnDeactivated finds no callback and can't add a Cancel to
    // the choice made. The listener is told after the dialog has closed.
    const ChoiceCallback onChoice = std::exchange(mOnChoice, {});
    UIBasePopup::Close();
    if (onChoice) onChoice(choice);
}

// A dialog that goes away without a choice counts as cancelled, so the purchase doesn't stay open.
// Once managers may no longer be made, the callback is dropped unheard.
void UIStoreStandIn::OnDeactivated() {
    UIBasePopup::OnDeactivated();
    const ChoiceCallback onChoice = std::exchange(mOnChoice, {});
    if (onChoice && MayMakeManagers()) onChoice(Choice::Cancel);
}

} // namespace game
