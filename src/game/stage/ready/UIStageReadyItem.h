#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Component.h"
#include "game/tables/rows/ItemRows.h"

#include <optional>

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

/// A helper that a stage can begin with, and how many of it the player has. A tap ticks it, or opens its shop.
class UIStageReadyItem : public Component {
    COMPONENT(UIStageReadyItem, Component);

public:
    enum class Usable { No, Yes };

    /// One that isn't usable yet shows a lock in the place of its count. It begins without a tick.
    void Set(const ItemTable& skill, Usable usable);
    /// Its item, while it is ticked.
    std::optional<int> GetUseItemIndex() const;

private:
    void OnCreated() override;
    int64_t Count() const;
    void SkillCountRefresh();
    void OnClickButton();
    void OnItemBuySuccess();

    Link<Button> mButton;
    Link<Picture> mIcon;
    Link<SceneObject> mCountBgObj;
    Link<Label> mlabelCnt;
    Link<SceneObject> mBuyObject;
    Link<SceneObject> mAdObject;
    Link<SceneObject> mObjCheck;
    Link<SceneObject> mLock;
    Color mNotHaveColor{164 / 255.f, 164 / 255.f, 164 / 255.f, 132 / 255.f};

    ItemTable mSkill;
    Usable mUsable = Usable::No;
};

} // namespace game
