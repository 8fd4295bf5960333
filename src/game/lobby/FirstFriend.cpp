/*
 * Runs one tutorial step as a routine: it zooms to a Pim, fades the lobby away, greets him, then
 * undoes both and goes on to the next step. `PreRunNextStepAction` finds him and starts `Visit`,
 * while `LateUpdate` keeps `mPlace` at his feet on the screen. `mIsNear` and `mLobbyAway` record
 * what is still to be undone, so the normal end and an early one can share the same way back.
 */
#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/assets/SoundManager.h"
#include "game/lobby/LobbyAway.h"
#include "game/save/Settings.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialStepBase.h"

namespace game {

/// The first visit to Pip, who wears his own pyjamas and wishes for nothing: the camera goes to him and his gold, he
/// hops, and it comes back. A tap ends it sooner.
class FirstFriend final : public TutorialStepBase {
    COMPONENT(FirstFriend, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override;
    void LateUpdate() override;
    void OnDeactivated() override;

    Routine Visit();
    void GoBack();

    Link<SceneObject> mPlace; ///< His feet.
    Link<SceneObject> mWelcome;
    Link<Label> mName;

    // Can turn null while the visit waits, so it is checked again after a wait before he is used.
    Ref<Pim> mFriend;
    bool mIsNear = false; ///< The camera is.
    // While it holds a value the lobby stays away; `reset` brings it back.
    std::optional<LobbyAway> mLobbyAway;
    RoutineHandle mVisit;
};

DESCRIBE(FirstFriend) {
    FIELD(mPlace);
    FIELD(mWelcome);
    FIELD(mName);
}

void FirstFriend::PreRunNextStepAction(int position) {
    if (position != 0) return;
    const int kind = Settings().baseVerirodIndex;
    const PimWrappingData* pip = WorldManager::Instance()->GetPimWithOwnLook(kind);
    const World* town = WorldController::GetCurrentWorld();
    mFriend = town && pip ? town->GetPim(pip->id()) : nullptr;
    // Without him in the town, or while its input is off, the step closes before anything has been
    // changed.
    if (!mFriend || !WorldController::Instance()->IsInputEnabled()) return Close();
    mWelcome->SetActive(false);
    mName->SetText(TextTables::GetText(TableStore::GetData<ItemTable>(kind)->name));
    mVisit = StartRoutine(Visit());
}

Routine FirstFriend::Visit() {
    constexpr int kVoice = 24003;
    constexpr Vec2 kPlace{0, -0.1f};
    constexpr float kScale = 4.6f;
    constexpr float kSecondsToBrighten = 0.45f;
    constexpr float kComeSeconds = 0.8f;
    constexpr float kLookSeconds = 1.8f;
    co_await Seconds(kSecondsToBrighten, Time::Real); // The lobby has just opened, and is still dark.
    if (!mFriend) co_return RunNextStep();

    mIsNear = true;
    mLobbyAway.emplace();
    WorldController& town = *WorldController::Instance();
    // Never zooms out on the way to him: from a scale of 3 it goes to 4.6, but from 6 it stays at
    // 6. Touches stay unlocked, since a tap may end the visit.
    town.ZoomIn(mFriend->Object(), kPlace, std::max(kScale, town.GetZoomScale()), {},
                {.seconds = kComeSeconds, .locksTouches = false});
    // As long as the zoom takes, so that he hops when the camera has arrived.
    co_await Seconds(kComeSeconds);

    SoundManager::PlaySound(kVoice);
    if (mFriend) mFriend->PlayAnimation("press");
    mWelcome->SetActive(true);
    co_await Seconds(kLookSeconds);

    mWelcome->SetActive(false);
    GoBack();
    mLobbyAway.reset();
    // Waits for the lobby's fade of 0.25 seconds, not for the camera's way back of 0.4.
    co_await Seconds(LobbyAway::kFadeSeconds, Time::Real);
    RunNextStep();
}

void FirstFriend::GoBack() {
    constexpr float kGoSeconds = 0.4f;
    WorldController* town = WorldController::Instance();
    // The flag is cleared as it is read, so the call from `OnDeactivated` after a full visit
    // doesn't zoom out a second time.
    if (std::exchange(mIsNear, false) && town) town->ZoomOut({}, {.seconds = kGoSeconds, .locksTouches = false});
}

void FirstFriend::LateUpdate() {
    TutorialStepBase::LateUpdate();
    // Worked out anew each time, since the camera moves under the window.
    if (mFriend) mPlace->SetWorldPosition(World::WorldToUIPosition(mFriend->Object().WorldPosition()));
}

void FirstFriend::OnDeactivated() {
    // Stopped before the rest, so that the routine can't go on once the camera and the lobby have
    // been given back.
    mVisit.Stop();
    GoBack();
    mLobbyAway.reset();
    TutorialStepBase::OnDeactivated();
}

} // namespace game
