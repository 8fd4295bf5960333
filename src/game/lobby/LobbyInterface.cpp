#include "game/lobby/LobbyInterface.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"

namespace game {

DESCRIBE(LobbyInterface) {
    FIELD(mInterface);
}

void LobbyInterface::SetInterfaceAlpha(float alpha) {
    SetAlpha(*mInterface, alpha);
}

void LobbyInterface::SetAlpha(Panel& panel, float alpha) {
    panel.SetAlpha(alpha);
    panel.Object().SetActive(alpha > 0);
}

} // namespace game
