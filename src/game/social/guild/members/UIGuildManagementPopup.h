#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Picture;
class ToggleGroup;
} // namespace engine

namespace game {

class UIGuildPageBase;

/// Where a guild's leader hands it over, expels members and decides about applicants. It closes by itself once the
/// player leads no guild any more.
class UIGuildManagementPopup : public UIBasePopup {
    COMPONENT(UIGuildManagementPopup, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

private:
    void OnTab(int tab);
    void Redraw();

    Link<Picture> mGuildBadge;
    Link<ToggleGroup> mTabToggles;
    std::vector<Link<UIGuildPageBase>> mTabPage;
    Link<SceneObject> mTabBadge; ///< On the applicants' tab.
};

} // namespace game
