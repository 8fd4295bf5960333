/*
 * Shows the month's pass levels, hands out their rewards and sells the golden track. Opening,
 * claiming, a tap on buy and a new month all lead to Refresh, which compares mSeasonIndex with the
 * saved season and either redraws the rows or loads another season. Rows call back through the
 * actions they get, and Update runs the countdown.
 */
#include "game/events/battlepass/UIWindowBattlePass.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/events/battlepass/PassMeter.h"
#include "game/events/battlepass/UIGetMedalExplainPopup.h"
#include "game/events/battlepass/UIScrollItemBattlePass.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr Vec2 kRow{912, 234};
/// So many rows stand above the level that the player works on.
constexpr int kRowsAbove = 2;
constexpr float kRollStrength = 5;

} // namespace

DESCRIBE(UIWindowBattlePass) {
    FIELD(mTitle);
    FIELD(mScrolll);
    FIELD(mMeter);
    FIELD(mRemainTime);
    FIELD(mPaidBuyButtons);
    OPERATION(OnBuyPaidClick);
    OPERATION(OnHelpClick);
}

void UIWindowBattlePass::OnCreated() {
    UIWindowShopBase::OnCreated();
    // The list counts rows from 0, SetInfo counts levels from 1. Progress is read at each call, so
    // a row redrawn after a claim shows the present state.
    mScrolll->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemBattlePass>().SetInfo(
            *mSesonPlayPassTable[static_cast<size_t>(index)], index + 1, GetPassProgress().reached,
            {.take = [this](int16_t level, PassTrack track) { OnReciveItem(level, track); },
             .buyPaidPass = [this] { OnBuyPaidClick(); }});
    };
}

void UIWindowBattlePass::SetInfo(const IUIInfoData& data) {
    UIWindowShopBase::SetInfo(data);
    // No season is 0, so the next Refresh finds a change and loads table, title and scroll
    // position anew.
    mSeasonIndex = 0;
    Refresh();
}

void UIWindowBattlePass::Refresh() {
    CachingManager& save = *CachingManager::Instance();
    if (!save.PlayPassSeasonRefrsh()) return Close();
    const int shownSeason = std::exchange(mSeasonIndex, save.GetPlayPassSeasonTime());
    if (shownSeason == mSeasonIndex) mScrolll->Refresh(KeepInBounds::Yes);
    else SetSeasonInfo();
    mMeter->Refresh();
    ShowOnly(mPaidBuyButtons, save.HasPaidPass() ? 1 : 0);
}

void UIWindowBattlePass::SetSeasonInfo() {
    // The rows must come first: Init takes their number, and the row callback and FirstRow read
    // them.
    mSesonPlayPassTable = GetPassLevels();
    mTitle->SetText(FilledText(TextId::PassSeason, mSeasonIndex % 100));
    mScrolll->Init(kRow, static_cast<int>(mSesonPlayPassTable.size()), ItemSize::Forced, UIListView::kExtraLines);
    mScrolll->SetFocusImmediate(FirstRow(), CountFrom::Start);
    ShowRemainTime(TimeManager::ServerTimeWithoutLogin());
}

// Takes the upper of two rows: the first with a waiting reward, and the one two above the reached
// count. With 10 of 30 levels reached and row 3 waiting it gives 3; with none waiting, the search
// yields 30 and the answer is 8. With 1 reached, -1 becomes 0.
int UIWindowBattlePass::FirstRow() const {
    const auto waiting =
        std::ranges::find_if(mSesonPlayPassTable, [](const auto& level) { return HasPassRewardWaiting(*level); });
    const auto row = static_cast<int>(waiting - mSesonPlayPassTable.begin());
    return std::min(row, std::max(0, GetPassProgress().reached - kRowsAbove));
}

void UIWindowBattlePass::Update() {
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // The text changes once per second of server time, not in each frame.
    if (IsClose() || now == mShownAt) return;
    if (UIUtils::DateConvertIntMonthTime(now) != mSeasonIndex) Refresh();
    else ShowRemainTime(now);
}

void UIWindowBattlePass::ShowRemainTime(int64_t now) {
    mShownAt = now;
    mRemainTime->SetText(UIUtils::GetRemainTime(std::max<int64_t>(0, GoodsEnd() - now), true));
}

/// The next month's first moment.
int64_t UIWindowBattlePass::GoodsEnd() const {
    using namespace std::chrono;
    // 202703 splits into 2027 and 3, which leads to 1 April 2027, 00:00 UTC, in seconds since
    // 1970. The sum carries the year: 202712 leads to January 2028.
    const year_month month = year(mSeasonIndex / 100) / (mSeasonIndex % 100);
    return sys_days((month + months(1)) / 1).time_since_epoch() / seconds(1);
}

void UIWindowBattlePass::OnReciveItem(int16_t index, PassTrack track) {
    const auto level = TableStore::GetNullableData<PlayPassTable>(index);
    // The popup opens only if the message is accepted. A refusal still reaches the Refresh below,
    // which corrects outdated rows.
    if (level && Send(PlayPassRewardMsg{index, track})) {
        const bool isFree = track == PassTrack::Free;
        const RewardItem reward{.itemId = isFree ? level->rewardId : level->rewardId2,
                                .quantity = static_cast<int>(isFree ? level->rewardCount : level->rewardCount2)};
        UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>(
            {.mRewards = {reward}, .mCloseCallback = [] { UIEvent::Invoke<EventGoodsChange>(); }});
    }
    Refresh();
}

void UIWindowBattlePass::OnBuyPaidClick() {
    // Refresh may close the window when the season can't be told, so IsClose is asked after it.
    Refresh();
    const auto offer = TableStore::GetNullableData<ShopTable>(Settings().attendanceId);
    if (!IsClose() && offer && !CachingManager::Instance()->HasPaidPass()) OnBuytem(offer);
}

void UIWindowBattlePass::ShopGoodsBuyCallback(const StoreAnswer& answer) {
    UIWindowShopBase::ShopGoodsBuyCallback(answer);
    if (!answer.success) return;
    UIWindowToast::Open(TextId::PurchaseDone);
    mScrolll->SetFocus(FirstRow(), kRollStrength); // All golden rewards of the levels before wait now.
}

void UIWindowBattlePass::OnHelpClick() {
    UIManager::Instance()->OpenModalWindow<UIGetMedalExplainPopup>();
}

void UIWindowBattlePass::Close() {
    // Asked before the base class closes, so closing a closed window sends no further badge event.
    if (!IsClose()) UIEvent::Invoke<EventBattlePassBadge>();
    UIWindowShopBase::Close();
}

} // namespace game
