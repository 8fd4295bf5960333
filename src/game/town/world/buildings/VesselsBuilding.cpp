/*
 * Moves the ships between dock and sea to match the production state of the record. Going out
 * leads through Sailling to SaillingFinish, coming back through SailBack to Anchor. Update notices
 * when state and record disagree and starts a voyage; Sail plays the clip, and Arrive sets the
 * final state, at once or after the sailing time. The field and the lobby are told whether the
 * ships are away.
 */
#include "game/town/world/buildings/VesselsBuilding.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/ProgressGate.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/BuildingField.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"

namespace game {
namespace {

/// As long as the clips "In" and "Out".
constexpr float kSailingSeconds = 3;

} // namespace

DESCRIBE(VesselsBuilding) {
    FIELD(mOutSoundIndex);
}

void VesselsBuilding::SetInfo(BuildingWrappingData& building) {
    FunctionalBuilding::SetInfo(building);
    // None means that no voyage has begun. When a town is loaded, OnWorldLoadFirst follows and
    // picks a side straight away.
    mState = VesselsState::None;
}

void VesselsBuilding::OnWorldLoadFirst() {
    FunctionalBuilding::OnWorldLoadFirst();
    // With the lobby closed the state can't be COMPLETE, so the ships are shown as away. With it
    // open, a dock without a state starts producing, and a finished one keeps its reward and has
    // its ships in.
    if (!UIUtils::IsNoticeLobbyOpen()) Data()->SetProduceState(ProduceStateType::NONE);
    else if (Data()->ProduceState() == ProduceStateType::NONE) Data()->SetProduceState(ProduceStateType::PRODUCE);
    if (IsActiveFunctionButton()) PlayInAnimation(Speed::Immediate);
    else PlayOutAnimation(Speed::Immediate);
}

void VesselsBuilding::OnRestore() {
    FunctionalBuilding::OnRestore();
    // Its animations have begun anew, and a voyage that was under way has ended.
    if (mState == VesselsState::SailBack || mState == VesselsState::Anchor) PlayInAnimation(Speed::Immediate);
    else if (mState != VesselsState::None) PlayOutAnimation(Speed::Immediate);
}

void VesselsBuilding::Update() {
    if (!GetField() || !Data()) return;
    ShowActiveFx(IsActiveFunctionButton());
    // Ships return only after they have fully left. If the reward is ready in the middle of the
    // way out, this waits for SaillingFinish.
    if (mState == VesselsState::SaillingFinish && IsActiveFunctionButton()) PlayInAnimation(Speed::Sailing);
    else CheckSailling();
}

// From None they leave once production runs, and from Anchor once the reward is no longer ready.
// In the other states nothing happens.
void VesselsBuilding::CheckSailling() {
    // A new dock waits for the beginning of its first voyage.
    const bool leaves = mState == VesselsState::None ? Data()->ProduceState() == ProduceStateType::PRODUCE
                                                     : mState == VesselsState::Anchor && !IsActiveFunctionButton();
    if (leaves) PlayOutAnimation(Speed::Sailing);
}

FunctionalBuilding::Done VesselsBuilding::OnFunction(Callback) {
    if (!Does(BuildingFunctionType::Vessels) || !IsActiveFunctionButton()) return {};
    UIServices::Current().OpenShortcut(Shortcuts::VESSELS);
    return {.worked = true};
}

void VesselsBuilding::PlayInAnimation(Speed speed) {
    // Said as the way back begins, while Arrive reports the ships as away only at the end of the
    // way out.
    TellLobby(false);
    Sail("In", speed, VesselsState::SailBack, VesselsState::Anchor);
}

void VesselsBuilding::PlayOutAnimation(Speed speed) {
    // An immediate change only restores a picture, so it makes no sound.
    if (speed == Speed::Sailing) SoundManager::PlaySound(mOutSoundIndex);
    Sail("Out", speed, VesselsState::Sailling, VesselsState::SaillingFinish);
}

void VesselsBuilding::Sail(std::string_view clip, Speed speed, VesselsState onTheWay, VesselsState there) {
    // Otherwise the earlier voyage could still arrive later and overwrite the new state.
    mVoyage.Stop();
    mState = onTheWay;
    if (GetAnimator()) {
        // SetInfo and OnRestore ask for Idle, and a trigger still waiting could replace the clip
        // started here.
        GetAnimator()->ResetTrigger(EnumName(BuildingAniType::Idle));
        // Starts at 1, the end of the clip, to show the ships already there, or at 0 to show the
        // whole way.
        GetAnimator()->Play(clip, speed == Speed::Immediate ? 1 : 0);
    }
    if (speed == Speed::Immediate) Arrive(there);
    else mVoyage = StartRoutine(ArriveLater(there));
}

Routine VesselsBuilding::ArriveLater(VesselsState there) {
    co_await Seconds(kSailingSeconds);
    Arrive(there);
}

void VesselsBuilding::Arrive(VesselsState there) {
    mState = there;
    if (there == VesselsState::SaillingFinish) TellLobby(true);
}

void VesselsBuilding::TellLobby(bool areAway) {
    if (!GetField()) return;
    GetField()->SetActiveFieldFx(areAway);
    UIEvent::Invoke<EventVesselsButtonChanage>({.target = GetField()->Object(), .isActive = areAway});
}

} // namespace game
