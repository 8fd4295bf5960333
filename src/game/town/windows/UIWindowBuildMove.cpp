/*
 * Lets the player pick a new field for a building and pay for the move. SetInfo puts a button on
 * each field the building can go to; a tap leads to OnClickSpot, which asks about the price if
 * there is one, and then to OnConfirmMoveSpot, which checks the goods, sends the move and tells
 * the town. Only the building's id is kept, and each step looks the building up again, so one that
 * has gone in the meantime ends the move quietly.
 */
#include "game/town/windows/UIWindowBuildMove.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/commands/BuildingMove.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIBuildMoveSpotButton.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/widgets/UIDragReceiver.h"
#include "game/ui/windows/UICommonGoodsPopup.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIWindowBuildMove) {
    FIELD(mSpotRoot);
    FIELD(mSoptButtonPrefab);
    FIELD(mDrgReceiver);
}

void UIWindowBuildMove::OnCreated() {
    TownEditWindow::OnCreated();
    // The prefab is only a pattern for the clones. It is hidden here, and SetInfo switches each
    // clone on.
    mSoptButtonPrefab->Object().SetActive(false);
    mDrgReceiver->SetOnDrag([](Vec2 step) {
        if (WorldController* controller = WorldController::Instance()) controller->OnDragFromUI(step);
    });
}

void UIWindowBuildMove::SetInfo(const IUIInfoData& data) {
    TownEditWindow::SetInfo(data);
    // Spots from an earlier showing must go first, or they would stand among the new ones.
    mSpotRoot->DestroyChildren();
    BuildingField* field = GetField();
    const BuildingWrappingData* building = WorldManager::Instance()->GetConstrutedBuilding(FieldId());
    if (!field || !building) return Close();

    mBuildingId = building->id();
    field->PlayBuildingAnimation(BuildingAniType::Move);
    for (BuildingField* target : WorldController::GetCurrentWorld()->GetMoveableField(FieldId())) {
        Clone(mSoptButtonPrefab->Object(), mSpotRoot.Get(), [&](SceneObject& spot) {
            spot.SetActive(true);
            spot.Get<UIBuildMoveSpotButton>().SetInfo(*target, [this](int fieldId) { OnClickSpot(fieldId); });
        });
    }
}

void UIWindowBuildMove::OnClickSpot(int targetFieldId) {
    const BuildingWrappingData* building = WorldManager::Instance()->GetBuilding(mBuildingId);
    const auto cost = building ? TownTables::GetMoveBuildingCost(building->type()) : std::nullopt;
    if (!cost) return;
    // A free move skips the question. A cost of 0 goes straight on, while a cost of 50 opens the
    // popup first.
    if (cost->amount < 1) return OnConfirmMoveSpot(targetFieldId);

    // The goods type doubles as the row index in the item table, which gives the name for the
    // question.
    const auto goods = TableStore::GetNullableData<ItemTable>(static_cast<int>(cost->type));
    if (!goods) return;
    const UICommonGoodsPopup::Amount price{cost->type, cost->amount};
    const std::string question =
        FilledText(TextId::MoveQuestion, TextTables::GetText(goods->name), UIUtils::GetCountComma(cost->amount));
    UICommonGoodsPopup::Open(TextId::MoveTitle, question, {&price, 1},
                             [window = Ref(*this), targetFieldId](int answer) {
                                 if (window && answer == UICommonGoodsPopup::kConfirmed)
                                     window->OnConfirmMoveSpot(targetFieldId);
                             });
}

void UIWindowBuildMove::OnConfirmMoveSpot(int targetFieldId) {
    const BuildingWrappingData* building = WorldManager::Instance()->GetBuilding(mBuildingId);
    const auto cost = building ? TownTables::GetMoveBuildingCost(building->type()) : std::nullopt;
    if (IsClose() || !cost) return;
    // The player may have spent the goods while the question was open. The check stays silent
    // because the toast below does the telling.
    if (cost->amount > 0 && !UIUtils::GoodsCheck(cost->type, cost->amount, WhenLacking::StaySilent)) {
        UIWindowToast::Open(TextId::MoveTooDear);
        return;
    }
    // Kept in a local because it is needed again after Close, when the controller is told of the
    // move.
    const int startFieldId = FieldId();
    if (!Send(BuildingMoveMsg{mBuildingId, startFieldId, targetFieldId})) return;
    Close();
    if (WorldController* controller = WorldController::Instance())
        controller->OnMoveBuilding(startFieldId, targetFieldId);
}

void UIWindowBuildMove::Close() {
    // Ends the animation that SetInfo started. It must come before the base Close, since
    // afterwards IsClose would be true; the same test keeps a second Close from touching the
    // field.
    if (BuildingField* field = GetField(); field && !IsClose()) field->PlayBuildingAnimation(BuildingAniType::Idle);
    TownEditWindow::Close();
}

} // namespace game
