/*
 * Covers the screen while the game waits, with an overlay that is built from a prefab when first
 * needed. StartIndicator shows the overlay and starts Play, which brings up the spinner after a
 * delay and stops everything at the time-out. Starting and stopping both cancel the routine
 * before, so an old countdown can't end a newer wait.
 */
#include "game/ui/windows/UIIndicator.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "game/frame/GameConfiguration.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {

DESCRIBE(UIIndicator) {}

void UIIndicator::SetIndicator(bool isShow) {
    if (!IsInstance()) return;
    // The -1 makes StartIndicator use UsualSeconds.
    if (isShow) Instance()->StartIndicator(false, -1, TextId::PleaseWait);
    else Instance()->StopIndicator();
}

float UIIndicator::UsualSeconds() {
    return static_cast<float>(GameTableManager::Instance()->PlatformWebRequestTimeOut()) + 0.1f;
}

Deadline UIIndicator::StartMoment(float seconds) {
    Instance()->StartIndicator(false, seconds, TextId::PleaseWait);
    return Clock::Get().After(seconds, Time::Real);
}

void UIIndicator::EndMoment(const Deadline& moment) {
    if (!Clock::Get().Reached(moment)) Instance()->StopIndicator();
}

bool UIIndicator::IsIndicate() {
    return IsInstance() && Instance()->mIndicator && Instance()->mIndicator->IsActiveSelf();
}

int UIIndicator::WaitSec() {
    const RowRef<ContentsConfiguration>& contents = GameTableManager::Instance()->ContentsConf();
    return contents ? contents->comIndicator : GameConfiguration::Current().IndicatorSec();
}

void UIIndicator::StartIndicator(bool isImmediate, float timeoutSec, WindowText words) {
    if (!mIndicator) Build();
    // The search includes inactive objects, because the spinner may still be hidden from an
    // earlier wait.
    if (Label* label = mIndicatorAni ? mIndicatorAni->FindBelow<Label>(Inactive::Include) : nullptr)
        label->SetText(words.words);
    // StopIndicator hides only the overlay, so a spinner shown in the last wait would otherwise
    // appear at once.
    if (mIndicatorAni && !isImmediate) mIndicatorAni->SetActive(false);
    if (mIndicator) mIndicator->SetActive(true);

    if (timeoutSec <= 0) timeoutSec = UsualSeconds();
    StopAllRoutines();
    // With a wait of 3 seconds and a time-out of 10, the spinner is hidden for 3 seconds and shown
    // for 7. With a time-out of 1, the minimum is 1, so Play skips the spinner and just stops
    // after that second.
    StartRoutine(Play(isImmediate ? 0 : std::min(static_cast<float>(WaitSec()), timeoutSec), timeoutSec));
}

void UIIndicator::Build() {
    const Asset<Prefab> prefab = ResourcesManager::LoadResource<Prefab>("ui/prefabs/indicator.prefab");
    // Both references then stay empty, which is why their users test them; the countdown still
    // runs, and the next start tries to build again.
    if (!prefab) return;
    mIndicator = Instantiate(*prefab, &UIRoot::Get().Object());
    mIndicatorAni = mIndicator->FindChild("ani", Depth::Children);
}

Routine UIIndicator::Play(float secondsUnseen, float timeout) {
    if (secondsUnseen > 0) co_await Seconds(secondsUnseen, Time::Real);
    if (secondsUnseen < timeout) {
        ActiveIndicator();
        co_await Seconds(timeout - secondsUnseen, Time::Real);
    }
    // This also stops the routine it is called from, so it has to remain the last step.
    StopIndicator();
}

void UIIndicator::ActiveIndicator() {
    if (mIndicatorAni) mIndicatorAni->SetActive(true);
}

void UIIndicator::StopIndicator() {
    StopAllRoutines();
    if (mIndicator) mIndicator->SetActive(false);
}

void UIIndicator::ForgetTemplate() {
    StopAllRoutines();
    if (mIndicator) mIndicator->Destroy();
}

} // namespace game
