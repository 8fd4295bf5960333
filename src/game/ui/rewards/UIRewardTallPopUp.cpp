/*
 * Lists several rewards in a scrolling view whose frame grows with their number. SetInfo copies
 * the rewards, registers a waiting entry for each, and starts the list, which asks for its rows
 * through OnUpdateItem. Close then sends the entries flying, from their rows where these exist.
 * The rewards and the waiting entries share their indices, so both must be filled together.
 */
#include "game/ui/rewards/UIRewardTallPopUp.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Anchor.h"
#include "game/assets/SoundManager.h"
#include "game/frame/ObjectExtensions.h"
#include "game/ui/list/UIListView.h"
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
    // The handler has to be in place before SetInfo starts the list.
    mRewardScroll->OnUpdateItem = [this](int index, SceneObject& row) { OnScrollUpdateItem(index, row); };
    UIBasePopup::OnCreated();
}

void UIRewardTallPopUp::SetInfo(const IUIInfoData& data) {
    const auto* record = data.As<UIRewardPopUpData>();
    mRewardDataList = record ? record->mRewards : std::vector<RewardItem>();
    mWaiting.clear();
    // The record may be null, but then the list is empty and the body, which reads it, doesn't
    // run.
    for (const RewardItem& item : mRewardDataList)
        mWaiting.emplace_back(item.itemId, item.byMail || record->mIsPackage ? 0 : item.quantity);
    SetActiveSelf(mSendMaillExplainObject, record && record->mIsPackage);
    // At most one of the two notes is shown: a package hides the text that all was received.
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
    // Two rows give 480 + 2 * 182 = 844. Five are cut to 3.6 rows, which gives 1135.2, and an
    // empty list still gets the room of one.
    mFrame->SetHeight(kAroundRows +
                      kRowPitch * std::clamp(static_cast<float>(mRewardDataList.size()), 1.0f, kMostRows));
    // What is anchored below the frame has to follow its new height.
    mFrame->Object().ForEachBelow<Anchor>(Inactive::Skip, [](Anchor& anchor) { anchor.UpdateAnchors(); });
}

void UIRewardTallPopUp::OnScrollUpdateItem(int index, SceneObject& row) const {
    // Rows past the end of the rewards are left as they are.
    if (index >= std::ssize(mRewardDataList)) return;
    row.Get<UIScrollItemReward>().SetInfo(mRewardDataList[index].itemId, mRewardDataList[index].quantity);
}

void UIRewardTallPopUp::Close() {
    // Once the window is closed the loop doesn't start, so a second call sends nothing off.
    for (int index = 0; !IsClose() && index < std::ssize(mWaiting); ++index) {
        const SceneObject* row = mRewardScroll->GetItemObject(index); // Only those in sight have one.
        mWaiting[index].FlyFrom(row ? row->Get<UIScrollItemReward>().IconWorldPosition()
                                    : mRewardScroll->Object().WorldPosition());
    }
    UIBasePopup::Close();
}

} // namespace game
