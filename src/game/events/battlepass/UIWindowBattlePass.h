#pragma once

#include "game/events/battlepass/BattlePass.h"
#include "game/shop/UIWindowShopBase.h"

namespace game {

class PassMeter;
class UIListView;

/// The levels of this month's pass, and their rewards. It closes when the month can't be told, as without a session.
class UIWindowBattlePass : public UIWindowShopBase {
    COMPONENT(UIWindowBattlePass, UIWindowShopBase);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

protected:
    void Refresh() override;
    int64_t GoodsEnd() const override;
    void ShopGoodsBuyCallback(const StoreAnswer& answer) override;
    void Update() override;

private:
    void SetSeasonInfo();
    /// With which the list begins: no reward that waits lies above.
    int FirstRow() const;
    void ShowRemainTime(int64_t now);
    void OnReciveItem(int16_t index, PassTrack track);
    void OnBuyPaidClick();
    void OnHelpClick();

    Link<Label> mTitle;
    Link<UIListView> mScrolll;
    Link<PassMeter> mMeter;
    Link<Label> mRemainTime;
    std::vector<Link<SceneObject>> mPaidBuyButtons; ///< For sale, bought.

    RowList<PlayPassTable> mSesonPlayPassTable;
    int mSeasonIndex = 0; ///< The season that it shows: 202703.
    int64_t mShownAt = 0;
};

} // namespace game
