#include "game/ui/rewards/UIRewardTallPopUp.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Anchor.h"
#include "game/assets/SoundManager.h"
#include "game/frame/ObjectExtensions.h"
#include "game/frame/UIEvent.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/rewards/UIScrollItemReward.h"

namespace game {
namespace {

/// A single reward rings with it, too.
constexpr int kRewardSound = 23000;

} // namespace

DESCRIBE(UIRewardTallPopUp) {
    FIELD(mFrame);
    FIELD(mRewardScroll);
    FIELD(mRewardAllText);
    FIELD(mSendMaillExplainObject);
}

void UIRewardTallPopUp::OnCreated() {
    mRewardScroll->OnUpdateItem = [this](int index, SceneObject& row) { OnScrollUpdateItem(index, row); };
    UIBasePopup::OnCreated();
}

void UIRewardTallPopUp::SetInfo(const IUIInfoData& data) {
    const auto* record = data.As<UIRewardPopUpData>();
    mRewardDataList = record ? record->mRewards : std::vector<RewardItem>();
    SetActiveSelf(mSendMaillExplainObject, record && record->mIsPackage);
    SetActiveSelf(mRewardAllText, record && !record->mIsPackage && record->mReciveAllItem);
    FitFrameToRows();
    mRewardScroll->Init(static_cast<int>(mRewardDataList.size()));
    UIBasePopup::SetInfo(data);
    SoundManager::PlaySound(kRewardSound);
}

void UIRewardTallPopUp::FitFrameToRows() {
    constexpr float kRowPitch = 182;
    constexpr float kAroundRows = 480;
    constexpr float kMostRows = 3.6f; // A list that goes on ends on a cut row.
    mFrame->SetHeight(kAroundRows +
                      kRowPitch * std::clamp(static_cast<float>(mRewardDataList.size()), 1.0f, kMostRows));
    mFrame->Object().ForEachBelow<Anchor>(Inactive::Skip, [](Anchor& anchor) { anchor.UpdateAnchors(); });
}

void UIRewardTallPopUp::OnScrollUpdateItem(int index, SceneObject& row) const {
    if (index >= std::ssize(mRewardDataList)) return;
    row.Get<UIScrollItemReward>().SetInfo(mRewardDataList[index].itemId, mRewardDataList[index].quantity);
}

void UIRewardTallPopUp::Close() {
    const bool handsOver = !IsClose() && !mSendMaillExplainObject->IsActiveSelf();
    for (int index = 0; handsOver && index < std::ssize(mRewardDataList); ++index) {
        const RewardItem& item = mRewardDataList[index];
        const SceneObject* row = mRewardScroll->GetItemObject(index);
        if (!row || item.byMail) continue;
        const Vec2 from = row->Get<UIScrollItemReward>().IconWorldPosition();
        UIEvent::Invoke<EventRewardFlies>({item.itemId, item.quantity, from});
    }
    UIBasePopup::Close();
}

} // namespace game
