/*
 * Opens the shop window for a building with the shop function, once the server's time is known.
 * Without that time it only checks the session, and the player has to press again.
 */
#include "engine/core/Describe.h"
#include "game/account/SendLoginScene.h"
#include "game/frame/TimeManager.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/windows/UIWindowShopBuild.h"
#include "game/town/world/buildings/FunctionalBuilding.h"
#include "game/ui/windows/UIManager.h"

namespace game {

/// The toy shop. Its shelf is renewed by the server's clock.
class ShopBuilding final : public FunctionalBuilding {
    COMPONENT(ShopBuilding, FunctionalBuilding);

public:
    bool IsActiveFunctionButton() const override { return Data() != nullptr; }

    Done OnFunction(Callback onSuccess) override {
        // Passing this also means there is a record, which the id below relies on.
        if (!Does(BuildingFunctionType::Shop)) return {};
        if (!TimeManager::Instance()->IsResponseServerTime()) {
            CheckSession();
            return {};
        }
        if (onSuccess) onSuccess();
        UIManager::Instance()->OpenModalWindow<UIWindowShopBuild>({Data()->id()});
        return {.worked = true, .closesWindow = true};
    }

private:
    // It is active whenever it has a record, so the effect would never go off. Being empty, this
    // also silences the calls from the base class.
    void ShowActiveFx(bool, Force) override {}
};

DESCRIBE(ShopBuilding) {}

} // namespace game
