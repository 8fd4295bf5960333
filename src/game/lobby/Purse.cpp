/*
 * Runs the shown number towards what the save holds. Count only sets mIsDue; LateUpdate then
 * starts the tween, unless mWait is still running. ShowAtOnce, which activation calls, stops both
 * tweens and fills mShown, which LateUpdate reads as its start.
 */
#include "game/lobby/Purse.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/Motion.h"
#include "game/save/CachingManager.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

float GetTextTime(int64_t difference) {
    const int64_t steps = std::abs(difference);
    if (steps < 10) return 0.15f;
    return steps < 100 ? 0.25f : 0.3f;
}

} // namespace

DESCRIBE(Purse) {
    FIELD(mGoods);
    FIELD(mIcon);
    FIELD(mAmount);
    FIELD(mSound);
}

void Purse::Show(int64_t amount) {
    // An empty mShown differs from any amount, so the first call sets the text even for 0.
    if (std::exchange(mShown, amount) != amount) mAmount->SetText(UIUtils::GetCountComma(amount));
}

int64_t Purse::Amount() const {
    const int item = static_cast<int>(mGoods);
    // Goods still on their way are left out: 500 saved with 50 waiting shows 450.
    return std::max<int64_t>(0, CachingManager::Instance()->GetItemCount(item) - WaitingReward::CountOf(item));
}

void Purse::ShowAtOnce() {
    mIsDue = false;
    mWait.Kill();
    mCount.Kill();
    Show(Amount());
}

void Purse::LateUpdate() {
    // The wait is tested first, so mIsDue outlasts it.
    if (mWait.IsActive() || !std::exchange(mIsDue, false)) return;
    const int64_t to = Amount();
    const int64_t from = *mShown;
    const bool counts = LoginState::Current().hasSession && Clock::Get().TimeScale() > 0;
    if (!counts || from == to) return ShowAtOnce();

    if (mSound != 0) SoundManager::PlaySound(mSound);
    const auto step = [this, from, to](float share) {
        // Floor also rounds falling counts down: from 100 to 90, a share of 0.25 shows 97.
        Show(from + static_cast<int64_t>(std::floor(double{share} * static_cast<double>(to - from))));
    };
    mCount.Kill();
    mCount = Tween::Start(*this, GetTextTime(to - from), step).With(Ease::Linear).In(Time::Real).Then([this] {
        motion::Swell(mAmount->Object()).In(Time::Real);
    });
}

void Purse::WaitForReward(float seconds) {
    mCount.Kill(); // It may have heard of the reward already.
    mWait.Kill();
    mWait = Sequence(*this).Wait(seconds).In(Time::Real).Then([this] {
        mWait = {};
        Count();
    });
}

} // namespace game
