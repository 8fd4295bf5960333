/*
 * Keeps the one installed store, and lends a store that does nothing until `Install` has provided
 * one, so callers need no null check.
 */
#include "game/shop/purchase/Store.h"

#include "game/frame/Singleton.h"

namespace game {
namespace {

struct InstalledStore : Singleton<InstalledStore> {
    std::unique_ptr<Store> store;
};

} // namespace

Store& Store::Current() {
    static Store none;
    return InstalledStore::IsInstance() ? *InstalledStore::Instance()->store : none;
}

void Store::Install(std::unique_ptr<Store> store) {
    ASSERT(store);
    InstalledStore::Instance()->store = std::move(store);
}

} // namespace game
