#pragma once

#include "game/ui/windows/UIWindowCache.h"

namespace game {

class PimWrappingData;
class UIListView;

struct UIPimInfoData {
    int64_t pimId = 0;
};

/// The wardrobe of a resident.
class UIVeriRodCostumePopup : public UIWindowCache {
    COMPONENT(UIVeriRodCostumePopup, UIWindowCache);

public:
    using Data = UIPimInfoData;

    enum class PimCostumeState {
        HAVE,
        USE, ///< Another resident wears it.
        NONE,
    };
    struct Choice {
        int itemIndex = 0;
        PimCostumeState state{};
    };

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;

private:
    void RefreshCostume();
    void SelectItem(int index);
    void OnTicketShop();
    PimWrappingData* GetPim() const;

    Link<UIListView> mList;

    int64_t mPimId = 0;
    int mPreCostumeIndex = 0; ///< What it wore when the popup opened.
    std::vector<Choice> mCostumes;
};

} // namespace game
