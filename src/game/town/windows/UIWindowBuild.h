#pragma once

#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/TownInfoData.h"
#include "game/ui/windows/UIWindowCache.h"

#include <array>

namespace engine {
class Toggle;
}

namespace game {

class BuildingField;
class UIListView;
class UIWindowBuildButton;

/// What can be built on an open field: a card for each building, behind up to four tabs. The chosen one stands on the
/// field as a preview, and `UIWindowBuildButton` asks whether to build it.
class UIWindowBuild : public UIWindowCache {
    COMPONENT(UIWindowBuild, UIWindowCache);

public:
    using Data = UIFieldInfoData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnCreated() override;

    /// Chooses this card, as a tap on it does. Nothing if it can't be built here.
    void OnClickBuild(int listIndex);
    /// The first card; null while the list is empty.
    SceneObject* GetFirstListItem() const;

private:
    void OnChangeToggle();
    void ShowCategory(BuildingUICategory category);
    void ShowChoice(std::optional<int> listIndex);
    void OnConfirmBuild();
    void OnBuildCancel() { ShowChoice({}); }
    void OnConstructCallback(BuildingWrappingData* built);
    BuildingField* GetField() const;
    void CloseButtons();
    void LateUpdate() override;

    Link<UIListView> mListView;
    std::vector<Link<Toggle>> mToggls; ///< Houses, farms, what is useful, and what is special.
    Link<SceneObject> mBuildSpaceObj;  ///< Points at the field.
    Link<SceneObject> mEmptyListObj;

    int mFieldId = 0;
    std::map<BuildingUICategory, std::vector<BuildingConstructData>> mConstructTable;
    BuildingUICategory mCurrentTab{};
    std::optional<int> mSelectedItem;
    Ref<UIWindowBuildButton> mBuildButton;
};

} // namespace game
