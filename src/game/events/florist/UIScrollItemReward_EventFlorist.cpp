/*
 * Shows one offer with its price and what is left of its limit, and passes a click on to the
 * callback it was given. The row keeps no offer, so each SetInfo has to set every widget and the
 * callback anew, and a row can then serve for another offer.
 */
#include "game/events/florist/UIScrollItemReward_EventFlorist.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/events/florist/Florist.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

constexpr Color kForToday = Color::Rgb(0xffe0ea);
constexpr Color kOnlyOnce = Color::Rgb(0xfff0b8);

std::string LimitWords(const EventFloristTable& offer, int64_t left) {
    const auto words = [&](TextId text) { return FilledText(text, left, offer.limitCount); };
    if (offer.limitType == LimitDayType::Once) return words(TextId::LimitOnce);
    if (offer.limitType == LimitDayType::Day) return words(TextId::LimitDaily);
    // Other kinds of limit get no words, though SetInfo still gives them the colour of the daily
    // ones.
    return {};
}

} // namespace

DESCRIBE(UIScrollItemReward_EventFlorist) {
    FIELD(mTypeBackGround);
    FIELD(mItem);
    FIELD(mRewardItemExplain);
    FIELD(mLimitExplain);
    FIELD(mBuy);
    FIELD(mBuyNeedCount);
    FIELD(mSoldOut);
    OPERATION(OnClickRecive);
}

void UIScrollItemReward_EventFlorist::SetInfo(const EventFloristTable& offer, const EventApiData& progress,
                                              std::function<void()> buy) {
    mRecivedClickCallBack = std::move(buy);
    // Two bought of three leave 1. Four bought of three give 0 and not -1, so the row still counts
    // as sold out below.
    const int64_t left = std::max<int64_t>(0, offer.limitCount - TimesBought(offer, progress));
    mTypeBackGround->SetColor(offer.limitType == LimitDayType::Once ? kOnlyOnce : kForToday);
    mItem->Show(offer.itemId, offer.itemCount);
    mRewardItemExplain->SetText(UIUtils::GetItemNameQuantity(offer.itemId, offer.itemCount));
    mLimitExplain->SetText(LimitWords(offer, left));
    mBuyNeedCount->SetText(UIUtils::GetCountComma(offer.price));
    mBuy->Object().SetActive(left > 0);
    // Too few flowers only keep the button from being pressed; it goes away when the limit is used
    // up.
    mBuy->SetInteractable(CanBuy(offer, progress));
    mSoldOut->SetActive(left == 0);
}

void UIScrollItemReward_EventFlorist::OnClickRecive() {
    // Calling an empty std::function throws, so SetInfo must have come before the first click.
    mRecivedClickCallBack();
}

} // namespace game
