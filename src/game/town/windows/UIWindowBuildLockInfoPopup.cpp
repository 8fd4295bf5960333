/*
 * Shows the price of opening a locked field and opens it when the player agrees. SetInfo looks the
 * price up by the field's size, OnClickConfirm checks the goods and sends the message, and
 * OnOpenFieldComplete puts the result on the field, plays the effect and closes the popup.
 */
#include "game/town/windows/UIWindowBuildLockInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/lookups/TownTables.h"
#include "game/town/commands/OpenField.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIWindowBuildLockInfoPopup) {
    FIELD(mMoneyCountLabel);
    OPERATION(OnClickConfirm);
}

void UIWindowBuildLockInfoPopup::SetInfo(const IUIInfoData& data) {
    TownEditWindow::SetInfo(data);
    const BuildingField* field = GetField();
    const BuildingCost cost = field ? TownTables::GetOpenFieldCost(field->Size()) : std::nullopt;
    // A missing field, an unknown size and an empty cost list all end here, which keeps front()
    // below valid.
    if (!cost || cost->empty()) return Close();
    mMoneyCountLabel->SetText(UIUtils::GetCountComma(cost->front().amount));
}

void UIWindowBuildLockInfoPopup::OnClickConfirm() {
    const BuildingField* field = GetField();
    if (!field) return;
    const auto close = [window = Ref(*this)] {
        if (window) window->Close();
    };
    if (!WorldManager::Instance()->OpenFieldGoodsCostCheck(FieldId(), WhenLacking::ShowDialog, close)) return;
    Send(OpenFieldMsg{FieldId(), field->Size(),
                      [this](BuildingWrappingData* openField) { OnOpenFieldComplete(openField); }});
}

void UIWindowBuildLockInfoPopup::OnOpenFieldComplete(BuildingWrappingData* openField) {
    BuildingField* field = GetField();
    // A null result leaves the popup open, so the player can try again.
    if (!openField || !field) return;
    // The field must take its new data before GetBuilding is asked, so that the effect plays on
    // what stands there now.
    field->SetInfo(openField);
    if (BuildingBase* shown = field->GetBuilding())
        WorldController::GetCurrentWorld()->PlayBuildingEffect(field->Size(), World::ROCK_DESTORY_FX, *shown);
    UIWindowToast::Open(TextId::PlotOpened);
    Close();
}

} // namespace game
