/*
 * Fills a popup that offers two ways to cure one resident: the item that its ailment's table row
 * names, or a rewarded advertisement. SetInfo copies the request, closes at once if there is
 * nothing to cure, and otherwise draws the labels, the icons and both buttons. Update redraws the
 * advertisement part whenever the clock's second changes. Both click handlers lead to a
 * PimDebuffRemoveMsg, whose first field tells the advertisement from the item.
 */
#include "game/town/windows/UIWindowVerirodDebuff.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdRewards.h"
#include "game/frame/Ratio.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/PimDebuffRemove.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/CostumeIcon.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"

namespace game {
namespace {

constexpr AdApiType kAd = AdApiType::ITEM_RECOVER_DEBUFF;

// Zero or less means that an advertisement may be asked for. SetAdButton and
// OnClickRecoverDebuffAd both read it that way, so what is shown and what a click does agree.
int64_t SecondsToNextAd() {
    return TimeManager::Instance()->SecondsLeft(CachingManager::Instance()->GetAdCoolTime(static_cast<int>(kAd)),
                                                Settings().recoveryDelay);
}

} // namespace

DESCRIBE(UIWindowVerirodDebuff) {
    FIELD(mLabelPimState);
    FIELD(mLabelDesc);
    FIELD(mPimIcon);
    FIELD(mDebuffIcon);
    FIELD(mRecoverButton);
    FIELD(mSpriteRecoverIcon);
    FIELD(mLabelRecoverTotalAmount);
    FIELD(mButtonAdActiveGroup);
    FIELD(mButtonAdRefreshGroup);
    FIELD(mAdCoolTimeSlider);
    FIELD(mAdCoolTimeLabel);
    OPERATION(OnClickRecoverDebuff);
    OPERATION(OnClickRecoverDebuffAd);
}

void UIWindowVerirodDebuff::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* record = data.As<Data>();
    mData = record ? *record : Data();
    const PimWrappingData* resident = WorldManager::Instance()->GetPim(mData.pimId);
    if (!resident || !resident->IsAiling()) return Close();
    const RowRef<VeriRodDebuffTable> ailment = resident->Ailment();
    const auto cure = TableStore::GetNullableData<ItemTable>(ailment ? ailment->recoveryItem : 0);
    if (!cure) return Close();

    mPimIcon->SetSprite(AilingPicture(*resident, ailment->typeDebuff));
    mDebuffIcon->SetSprite(ailment->iconResouce);
    mLabelPimState->SetText(FilledText(TextId::Ailment, TextTables::GetText(ailment->name)));
    mLabelDesc->SetText(FilledText(TextId::CureNeeds, TextTables::GetText(cure->name)));
    const int64_t held = CachingManager::Instance()->GetItemCount(cure->index);
    mSpriteRecoverIcon->SetSprite(cure->icon);
    mLabelRecoverTotalAmount->SetText(UIUtils::GetCountComma(held));
    mRecoverButton->SetInteractable(held > 0);
    SetAdButton();
}

void UIWindowVerirodDebuff::SetAdButton() {
    const int64_t left = SecondsToNextAd();
    const int whole = Settings().recoveryDelay;
    // Remembers the second that was drawn, so that Update leaves the widgets alone until it
    // changes.
    mShownSecond = TimeManager::Now();
    mButtonAdActiveGroup->SetActive(left <= 0);
    mButtonAdRefreshGroup->SetActive(left > 0);
    // The bar fills as the wait runs out: with a delay of 600 and 150 seconds left, it gets
    // Ratio(450, 600).
    mAdCoolTimeSlider->SetValue(Ratio(whole - left, whole));
    mAdCoolTimeLabel->SetText(UIUtils::GetTimeString(left, TimeStringType::LongTimePattern2));
}

void UIWindowVerirodDebuff::Update() {
    UIBasePopup::Update();
    if (mShownSecond != TimeManager::Now()) SetAdButton();
}

void UIWindowVerirodDebuff::OnClickRecoverDebuff() {
    Send(PimDebuffRemoveMsg{false, mData.pimId, mData.onCured});
    Close();
}

void UIWindowVerirodDebuff::OnClickRecoverDebuffAd() {
    if (SecondsToNextAd() > 0) return;
    // It begins with the wish: an advertisement that doesn't come isn't asked for again at once.
    Send(AdRestMsg{kAd, Settings().recoveryDelay});
    // The callback may run when this window has gone or shows another resident, so it carries its
    // own copy of the data. The cure goes to the resident it was asked for, and the window closes
    // only if it still shows that one.
    AdManager::Instance()->ShowRewardedAd(kAd, [window = Ref(*this), data = mData] {
        Send(PimDebuffRemoveMsg{true, data.pimId, data.onCured});
        if (window && window->mData.pimId == data.pimId) window->Close();
    });
}

} // namespace game
