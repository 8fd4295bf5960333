#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

class BuildingField;

/// Marks a field that a building can move to, and is tapped to choose it.
class UIBuildMoveSpotButton : public Component {
    COMPONENT(UIBuildMoveSpotButton, Component);

public:
    void SetInfo(BuildingField& field, std::function<void(int fieldId)> onClick);

private:
    void OnClickButton();
    void LateUpdate() override;

    std::vector<Link<SceneObject>> mGroups; ///< For an empty field, and for one whose building would change places.
    Link<SceneObject> mRing;

    Ref<BuildingField> mField;
    std::function<void(int fieldId)> mOnClick;
};

} // namespace game
