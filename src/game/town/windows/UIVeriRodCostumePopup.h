#pragma once

#include "game/town/windows/TownInfoData.h"
#include "game/ui/windows/UIWindowCache.h"

namespace game {

class PimWrappingData;
class UIListView;
struct CostumeChoice;

/// The wardrobe of a resident, three costumes in a row.
class UIVeriRodCostumePopup : public UIWindowCache {
    COMPONENT(UIVeriRodCostumePopup, UIWindowCache);

public:
    using Data = UIPimInfoData;

    UIVeriRodCostumePopup();
    ~UIVeriRodCostumePopup() override;
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnCreated() override;

private:
    void RefreshCostume();
    void SelectItem(const CostumeChoice& choice);
    void OnTicketShop();
    PimWrappingData* GetPim() const;

    Link<UIListView> mList;

    int64_t mPimId = 0;
    int mPreCostumeIndex = 0; ///< What it wore when the popup opened.
    std::vector<CostumeChoice> mCostumes;
};

} // namespace game
