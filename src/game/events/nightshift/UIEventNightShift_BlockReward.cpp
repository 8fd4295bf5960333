/*
 * Fills one lantern card from a quest: the block and its colour, the count, the reward and the
 * state of the button. The card keeps no copy of the quest; a tap just goes on to OnClaim, and
 * whoever set that knows which lantern it was.
 */
#include "game/events/nightshift/UIEventNightShift_BlockReward.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/events/nightshift/Nightshift.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/BlockRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {
namespace {

/// By `BlockColor`. What has none of these stays white.
constexpr std::array kBoxColors{
    Color::Rgb(0x889abc), Color::Rgb(0x70a358), Color::Rgb(0xd37541), Color::Rgb(0xcd6e6f), Color::Rgb(0xcd6e6f),
    Color::Rgb(0xbe8b21), Color::Rgb(0xbe8b21), Color::Rgb(0xbe8b21), Color::Rgb(0xbe8b21),
};

} // namespace

DESCRIBE(UIEventNightShift_BlockReward) {
    FIELD(mBaseBackGround);
    FIELD(mLantern);
    FIELD(mBlockSprite);
    FIELD(mBlockNameLabel);
    FIELD(mCount);
    FIELD(mReward);
    FIELD(mRewarded);
    FIELD(mStateButton);
    OPERATION(OnRewardClick);
}

void UIEventNightShift_BlockReward::Show(const NightshiftQuest& quest) {
    const RowRef<BlockData> block = TableStore::GetData<BlockData>(quest.target);
    // As an unsigned number, a colour below zero becomes very large and falls to white like one
    // past the end of the table.
    const auto color = static_cast<size_t>(block->color);
    mBaseBackGround->SetColor(color < kBoxColors.size() ? kBoxColors[color] : kWhite);
    ShowOnly(mLantern, quest.IsLit() ? 1 : 0);
    mBlockSprite->SetSprite(block->icon);
    mBlockNameLabel->SetText(TextTables::GetText(block->name));
    // Pops go on counting after the lantern is lit, so the shown number is capped: 57 of 50 reads
    // "50/50".
    mCount->SetText(fmt::format("{}/{}", std::min(quest.popped, quest.need), quest.need));
    mReward->Show(quest.rewardId, quest.rewardCount);
    mRewarded->SetActive(quest.isTaken);
    // IsReady is false for a taken reward too, so taken has to be asked first to tell it from not
    // yet.
    ShowOnly(mStateButton, quest.isTaken ? 2 : quest.IsReady() ? 1 : 0);
}

void UIEventNightShift_BlockReward::OnRewardClick() {
    if (OnClaim) OnClaim();
}

} // namespace game
