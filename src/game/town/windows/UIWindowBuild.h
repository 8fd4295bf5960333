#pragma once

#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/TownEditWindow.h"

namespace engine {
class Animator;
class Picture;
class Toggle;
} // namespace engine

namespace game {

class UIListView;
class UIWindowBuildButton;

/// What can be built on an open field: a card for each building, behind up to four tabs. The chosen one stands on the
/// field as a preview, and `UIWindowBuildButton` asks whether to build it.
class UIWindowBuild : public TownEditWindow {
    COMPONENT(UIWindowBuild, TownEditWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;

    /// Chooses this card, as a tap on it does. Nothing if it can't be built here.
    void OnClickBuild(int listIndex);
    /// For whoever has more to show of the new building: the town stays near it until somebody closes the window.
    void StayAtBuilding();
    /// The first card; null while the list is empty.
    SceneObject* GetFirstListItem() const;

private:
    void ShowTabs();
    void OnChangeToggle(int tab);
    void ShowCategory(BuildingUICategory category);
    void ShowChoice(std::optional<int> listIndex);
    void OnConfirmBuild(int buildingIndex, bool isFlip);
    void OnConstructCallback(BuildingWrappingData* built);
    void CloseButtons();
    void LateUpdate() override;

    Link<Animator> mSheet;
    Link<UIListView> mListView;
    std::vector<Link<Toggle>> mToggls; ///< By `kTabs`.
    Link<SceneObject> mBuildSpaceObj;  ///< Points at the field.
    Link<SceneObject> mEmptyListObj;   ///< Says that the field is too small.
    Link<SceneObject> mPlan;           ///< Bram's. It stands beside a lone card.
    Link<Picture> mPlannedBuilding;

    std::map<BuildingUICategory, std::vector<BuildingConstructData>> mConstructTable;
    std::vector<BuildingConstructData> mConstructList; ///< Of the chosen tab.
    Ref<UIWindowBuildButton> mBuildButton;
};

} // namespace game
