/*
 * Keeps a button over a dock's field and opens the vessels shortcut when it is clicked. The target
 * has two sources: OnActivated looks for it among the docks, and EventVesselsButtonChanage sets or
 * clears it afterwards. LateUpdate follows whatever target is set.
 */
#include "game/town/windows/VesselsShortcut.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/town/world/buildings/VesselsBuilding.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"

namespace game {

DESCRIBE(VesselsShortcut) {
    FIELD(mButton);
    OPERATION(OnClick);
}

void VesselsShortcut::OnCreated() {
    UIEvent::AddEvent<EventVesselsButtonChanage, &Self::OnChange>(*this);
}

void VesselsShortcut::OnActivated() {
    // The dock stood there before this button, and has told already.
    mTarget = nullptr;
    const World* world = WorldController::GetCurrentWorld();
    if (!world) return;
    // If several docks are in that state, the last one in the list gets the button.
    for (const BuildingWrappingData* each : WorldManager::Instance()->GetBuildingList(BuildingFunctionType::Vessels)) {
        const auto* dock = dynamic_cast<const VesselsBuilding*>(world->GetBuilding(each->fieldId()));
        if (dock && dock->Sailing() == VesselsBuilding::VesselsState::SaillingFinish)
            mTarget = dock->GetField()->Object();
    }
}

void VesselsShortcut::LateUpdate() {
    // Without a target the button is hidden, and its position stays as it was.
    mButton->SetActive(mTarget && mTarget->IsActive());
    if (mTarget) mButton->SetWorldPosition(World::WorldToUIPosition(mTarget->WorldPosition()));
}

void VesselsShortcut::OnClick() {
    UIServices::Current().OpenShortcut(Shortcuts::VESSELS);
}

} // namespace game
