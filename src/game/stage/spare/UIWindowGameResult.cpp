/*
 * Fills one result window for both modes. SetInfo stores the result before anything else, because
 * the mode test behind Title, WaysOn and NextStage reads it, as does the score. It then sets up
 * the advertisement offer, starts the count from zero to the full points, and leaves the rest to
 * the base. OnShowAd reports the gold and withdraws the offer once the advertisement calls back.
 */
#include "game/stage/spare/UIWindowGameResult.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/ads/AdManager.h"
#include "game/ads/spare/StageGoldAd.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

constexpr int kStarPiece = 950702;
constexpr float kSecondsBeforeCount = 0.1f;
constexpr float kCountSeconds = 0.75f;

// Serves both the label and the message, so the gold offered and the gold sent come from one
// setting. Zero without a configuration row.
int GoldForAd() {
    const RowRef<SystemConfiguration>& system = GameTableManager::Instance()->SystemConf();
    return system ? system->clearADGold : 0;
}

void OnRewardedAdCallBack() {
    const AdRecord* record = AdManager::Instance()->GetAdRecord(AdApiType::STAGE_GOLD);
    // The number is one past the uses on record: after 2 uses it sends 3. Without a record nothing
    // is sent.
    if (record) Send(AdGoldDoneMsg{.no = static_cast<int16_t>(record->UsedCount() + 1), .gold = GoldForAd()});
}

} // namespace

DESCRIBE(UIWindowGameResult) {
    FIELD(mObjScore);
    FIELD(mScoreText);
    FIELD(mEventScoreText);
    FIELD(mScorEventGroup);
    FIELD(mScoreAdd);
    FIELD(mAdGroup);
    FIELD(mAdViewAddGoldLabel);
    OPERATION(OnShowAd);
}

void UIWindowGameResult::SetInfo(const IUIInfoData& data) {
    const auto* result = data.As<UIGameReultData>();
    // Data of another kind goes to the base alone, and `mResult` keeps what it had.
    if (!result) return UIWindowGameResultNormal::SetInfo(data);
    mResult = *result;
    mAdGroup->SetActive(mResult.mFirstClear && AdManager::Instance()->GetRemainCount(AdApiType::STAGE_GOLD) > 0);
    SetText(mAdViewAddGoldLabel, fmt::format("+{}", GoldForAd()));
    ShowScore();
    UIWindowGameResultNormal::SetInfo(mResult);
}

std::string UIWindowGameResult::Title() const {
    if (!IsChallenge()) return UIWindowGameResultNormal::Title();
    return FilledText(TextId::ChallengeStep, CachingManager::Instance()->GetStageGrade());
}

UIWindowGameResult::Ways UIWindowGameResult::WaysOn() const {
    CachingManager& save = *CachingManager::Instance();
    const Ways normal = UIWindowGameResultNormal::WaysOn();
    const bool canDraw = UIUtils::IsNoticeLobbyOpen() && save.IsUseItem(kStarPiece, Settings().starRewardCount);
    // A challenge offers the next step only below the last one: with a maximum of 10, step 9 has a
    // next and step 10 has none.
    return {.home = true,
            .next = IsChallenge() ? save.GetChallengeStep() < Settings().maxChallengeStep : normal.next,
            .hasChestBadge = normal.hasChestBadge || canDraw};
}

int UIWindowGameResult::NextStage() const {
    return IsChallenge() ? CachingManager::Instance()->GetStageGrade() : UIWindowGameResultNormal::NextStage();
}

void UIWindowGameResult::ShowScore() {
    mObjScore->SetActive(IsChallenge());
    mScorEventGroup->SetActive(mResult.mEventRate > 0);
    SetText(mScoreAdd, fmt::format("+{}%", mResult.mEventRate));
    mEventScoreText->Object().SetActive(mResult.mEvnetScore != 0);
    // Shows zeros at once, so that no earlier text stands there during the short wait before the
    // count.
    ShowPoints(0);
    Sequence(*mObjScore)
        .Wait(kSecondsBeforeCount)
        .Append(TweenValue(*mObjScore, 0.0f, 1.0f, kCountSeconds, [this](float share) { ShowPoints(share); }));
}

void UIWindowGameResult::ShowPoints(float share) {
    const auto part = [share](int points) {
        // Multiplied as double, since a float can't hold every whole number above 16,777,216. The
        // cast drops the fraction: half of 1,001 points shows as 500.
        return UIUtils::GetCountComma(static_cast<int64_t>(double{share} * points));
    };
    SetText(mScoreText, part(mResult.mScore));
    SetText(mEventScoreText, fmt::format("(+{})", part(mResult.mEvnetScore)));
}

void UIWindowGameResult::OnShowAd() {
    // The window may be gone when the advertisement calls back. The gold is reported even so, and
    // only the hiding of the offer needs the window.
    AdManager::Instance()->ShowRewardedAd(AdApiType::STAGE_GOLD, [window = Ref(*this)] {
        OnRewardedAdCallBack();
        if (window) window->mAdGroup->SetActive(false);
    });
}

} // namespace game
