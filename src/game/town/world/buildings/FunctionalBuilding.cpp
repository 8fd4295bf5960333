/*
 * Adds a ready state to a building and shows it through an effect object and the animator's
 * "IsGet" flag. Subclasses decide what ready means in IsActiveFunctionButton; the virtual
 * ShowActiveFx puts it on screen.
 */
#include "game/town/world/buildings/FunctionalBuilding.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/tables/rows/TownRows.h"

namespace game {

DESCRIBE(FunctionalBuilding) {
    FIELD(mActiveFx).Optional();
}

void FunctionalBuilding::Initialize(Zone& zone) {
    BuildingBase::Initialize(zone);
    // mIsShowFx already starts as false, so without force this would return early and leave the
    // effect as the template has it.
    ShowActiveFx(false, Force::Yes);
}

void FunctionalBuilding::SetInfo(BuildingWrappingData& building) {
    BuildingBase::SetInfo(building);
    ShowActiveFx(IsActiveFunctionButton(), Force::Yes);
}

void FunctionalBuilding::OnRestore() {
    BuildingBase::OnRestore();
    PlayAnimation(BuildingAniType::Idle);
    ShowActiveFx(IsActiveFunctionButton(), Force::Yes);
}

bool FunctionalBuilding::IsActiveFunctionButton() const {
    return Data() && Data()->ProduceState() == ProduceStateType::COMPLETE;
}

FunctionalBuilding::Done FunctionalBuilding::OnFunction(Callback onSuccess) {
    // Only keeps the callback and reports that nothing was done; running it is up to the subclass.
    mOnFunctionSuccess = std::move(onSuccess);
    return {};
}

void FunctionalBuilding::ShowActiveFx(bool isShow, Force force) {
    if (std::exchange(mIsShowFx, isShow) == isShow && force == Force::No) return;
    if (mActiveFx) mActiveFx->SetActive(isShow);
    if (GetAnimator()) GetAnimator()->SetBool("IsGet", isShow);
}

bool FunctionalBuilding::Does(BuildingFunctionType functionType) const {
    return Data() && Data()->mainTable() && Data()->mainTable()->functionType == functionType;
}

} // namespace game
