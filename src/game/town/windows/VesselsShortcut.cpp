#include "game/town/windows/VesselsShortcut.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/town/world/World.h"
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

void VesselsShortcut::LateUpdate() {
    mButton->SetActive(mTarget && mTarget->IsActive());
    if (mTarget) mButton->SetWorldPosition(World::WorldToUIPosition(mTarget->WorldPosition()));
}

void VesselsShortcut::OnClick() {
    UIServices::Current().OpenShortcut(Shortcuts::VESSELS);
}

} // namespace game
