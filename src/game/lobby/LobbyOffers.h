#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

/// The lobby's two tiles that lead to an offer while it can be bought: the welcome basket, and the quiet month.
class LobbyOffers : public Component {
    COMPONENT(LobbyOffers, Component);

protected:
    void OnCreated() override;
    void OnActivated() override { Refresh(); }
    void Update() override;

private:
    void Refresh();
    void OnBegginerPackageClick();
    void OnClickAdRemoveButton();

    Link<SceneObject> mBeginnerPackageGroup;
    Link<Label> mBeginnerPackageReamin;
    Link<SceneObject> mAdRemoveButton;

    int64_t mRefreshedAt = 0; ///< Unix seconds.
};

} // namespace game
