#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct BuildingConstructData;
struct BuildingTable;

/// The card of a building that can be built: its picture, its price, and what it needs or does.
class UIScrollItemBuilding : public Component {
    COMPONENT(UIScrollItemBuilding, Component);

public:
    void SetInfo(const BuildingConstructData& data, std::function<void()> onClick);

private:
    void ShowPrice(const BuildingConstructData& data);
    void ShowUse(const BuildingTable& building);
    void ShowCondition(const BuildingTable& building);
    void OnClickItem();

    Link<Label> mNameLabel;
    Link<Picture> mIcon;
    Link<Picture> mPriceButton;
    std::vector<Link<SceneObject>> mPriceGroup; ///< In stars, and in diamonds.
    std::vector<Link<Label>> mPriceLabel;
    std::vector<Link<SceneObject>> mUseNumIcon; ///< A house, and food.
    Link<SceneObject> mUseNumObj;
    Link<Label> mUseNumLabel;
    Link<Label> mBuildConditionLabel;

    std::function<void()> mOnclik;
};

} // namespace game
