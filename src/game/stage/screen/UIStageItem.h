#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

/// A helper under the board, with how many of it the player owns, or a plus if none.
class UIStageItem final : public Component {
    COMPONENT(UIStageItem, Component);

public:
    void Set(const ItemTable& skill);

private:
    void OnCreated() override;
    void SkillCountRefresh();
    void OnClickButton();
    void ItemBuyAniStart();

    Link<Picture> mIcon;
    Link<SceneObject> mBuyObject;
    Link<SceneObject> mCountObject;
    Link<Label> mlabelCnt;
    ItemTable mSkill;
};

} // namespace game
