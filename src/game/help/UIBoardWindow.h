#pragma once

#include "game/protocol/PlayerRecords.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIListView;

/// The notice board: the banners that run now, each leading to a page or a screen.
class UIBoardWindow : public UIBasePopup {
    COMPONENT(UIBoardWindow, UIBasePopup);

public:
    /// Stays shut, and answers null, while no banner runs.
    static UIBoardWindow* Open();

    void SetInfo(const IUIInfoData& data) override;
    void InActive() override;
    bool HasBanner() const override { return true; }

private:
    void OnClickAcion(const BannerData& banner);

    Link<UIListView> mBoardList;

    std::vector<BannerData> mBannerData;
    /// Where the player goes once the board has closed.
    std::optional<Shortcuts> mChosenScreen;
};

} // namespace game
