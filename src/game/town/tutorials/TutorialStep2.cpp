/*
 * Leads the player through the first building and the evening that follows it.
 * PreRunNextStepAction decides for each position whether time, the end of the text or a tap moves
 * the lesson on; the OnClick methods pass the tap to the real town or window and then call
 * RunNextStep. Once something is built, LightWindow plays beside the remaining positions, and
 * InActive and OnDeactivated put the town back.
 */
#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Panel.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowBuild.h"
#include "game/town/windows/UIWindowBuildButton.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// Counts what comes after Hall in BuildingFunctionType, so the order of that enum matters here: a
// type placed before Hall wouldn't count as built.
bool HasBuilt() {
    return std::ranges::any_of(WorldManager::Instance()->GetMyBuildingList(), [](const BuildingWrappingData* each) {
        return each->mainTable()->functionType > BuildingFunctionType::Hall;
    });
}

} // namespace

/// The first building: the player taps the field, the Cottage's card, and the tick below it. For each there is a hand,
/// and only what that points at can be tapped. Then dusk falls, and the first window lights up, which is what the whole
/// story is about.
class TutorialStep2 final : public TutorialStepBase {
    COMPONENT(TutorialStep2, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override;
    void LateUpdate() override;
    void InActive() override;
    void OnDeactivated() override;

    void OnClickField();
    void OnClickFirstBuilding();
    void OnClickConstructConfirm();
    Routine LightWindow();

    BuildingField* GetField() const;
    template <class Window> static Window* Shown() {
        return UIManager::Instance()->FindUIWindow<Window>(Inactive::Skip);
    }

    int mFieldId = 1001;
    Link<SceneObject> mFieldClickObj;
    Link<SceneObject> mFieldRing;
    Link<SceneObject> mBuildingItemClickObj;
    Link<SceneObject> mConstructConfirmObj;
    Link<Panel> mDusk;
    Link<SceneObject> mLight;

    RoutineHandle mEvening;
    bool mIsEvening = false;
};

DESCRIBE(TutorialStep2) {
    FIELD(mFieldId);
    FIELD(mFieldClickObj);
    FIELD(mFieldRing);
    FIELD(mBuildingItemClickObj);
    FIELD(mConstructConfirmObj);
    FIELD(mDusk);
    FIELD(mLight);
    OPERATION(OnClickField);
    OPERATION(OnClickFirstBuilding);
    OPERATION(OnClickConstructConfirm);
}

BuildingField* TutorialStep2::GetField() const {
    const World* world = WorldController::GetCurrentWorld();
    return world ? world->GetField(mFieldId) : nullptr;
}

void TutorialStep2::PreRunNextStepAction(int position) {
    constexpr float kSecondsToLook = 2;
    constexpr float kSecondsToZoomIn = 0.9f;
    constexpr float kSecondsWithoutTarget = 0.2f;
    // At 1 and 8 the end of the text moves the lesson on; at the positions between, a timer or a
    // tap must do it.
    mAtBoxEnd = position == 1 || position == 8 ? AtBoxEnd::NextStep : AtBoxEnd::Wait;
    switch (position) {
    case 0: UIEvent::Invoke<EventStoryShow>({false}); [[fallthrough]];
    case 7: return RunNextInvoke(kSecondsToLook);
    case 2:
        // Whoever has built already needs no lesson. Where a target is missing, here and at 4 and
        // 5, the lesson moves on after 0.2 seconds, as there would be nothing to tap.
        if (HasBuilt()) return Close();
        if (!GetField()) RunNextInvoke(kSecondsWithoutTarget);
        return;
    case 3: return RunNextInvoke(kSecondsToZoomIn);
    case 4:
        if (!Shown<UIWindowBuild>()) RunNextInvoke(kSecondsWithoutTarget);
        return;
    case 5:
        if (!Shown<UIWindowBuildButton>()) RunNextInvoke(kSecondsWithoutTarget);
        return;
    case 6: return RunNextInvoke(kSecondsWithoutTarget);
    default: return;
    }
}

void TutorialStep2::LateUpdate() {
    TutorialStepBase::LateUpdate();
    // The camera may be moving, so the places are worked out anew each frame. Where a target is
    // missing, its hand stays where it was.
    if (const BuildingField* field = GetField()) {
        for (const Link<SceneObject>& there : {mFieldClickObj, mLight})
            there->SetWorldPosition(World::WorldToUIPosition(field->Object().WorldPosition()));
        for (const Link<SceneObject>& drawing : {mFieldRing, mLight})
            drawing->SetScale(WorldController::Instance()->GetArtScale());
    }
    const auto* build = Shown<UIWindowBuild>();
    if (const SceneObject* card = build ? build->GetFirstListItem() : nullptr)
        mBuildingItemClickObj->SetWorldPosition(card->WorldPosition());
    if (const auto* buttons = Shown<UIWindowBuildButton>())
        mConstructConfirmObj->SetWorldPosition(buttons->GetConfirmButton().WorldPosition());
}

/// However the evening ends, the camera goes back at once, and the light can be seen from afar before the day returns.
void TutorialStep2::InActive() {
    constexpr float kSecondsFromAfar = 0.35f;
    constexpr float kSecondsToDay = 0.4f;
    // The flag is cleared first, so that a second call goes straight to the base class.
    if (!std::exchange(mIsEvening, false)) return TutorialStepBase::InActive();
    // The routine and its tween must end before the fade begins, or they would go on darkening the
    // same panel.
    mEvening.Stop();
    KillTweens(*mDusk);
    if (auto* build = Shown<UIWindowBuild>()) build->Close();
    // Starts from the present alpha, so an evening cut short at 0.4 doesn't jump to full dark. The
    // base class has its turn after 0.35 + 0.4 = 0.75 seconds.
    TweenValue(*mDusk, mDusk->Alpha(), 0.0f, kSecondsToDay, [this](float alpha) { mDusk->SetAlpha(alpha); })
        .After(kSecondsFromAfar)
        .Then([this] { TutorialStepBase::InActive(); });
}

// The lesson may be switched off amid a fade, so the dusk is put away here too. The event answers
// the one sent at position 0.
void TutorialStep2::OnDeactivated() {
    mIsEvening = false;
    KillTweens(*mDusk);
    mDusk->Object().SetActive(false);
    UIEvent::Invoke<EventStoryShow>({true});
    TutorialStepBase::OnDeactivated();
}

void TutorialStep2::OnClickField() {
    // A field that was found proves that there is a world, so the second call needs no test.
    if (BuildingField* field = GetField()) WorldController::GetCurrentWorld()->OnClickField(*field);
    RunNextStep();
}

void TutorialStep2::OnClickFirstBuilding() {
    // 0 is the first card, where LateUpdate holds the hand.
    if (auto* build = Shown<UIWindowBuild>()) build->OnClickBuild(0);
    RunNextStep();
}

void TutorialStep2::OnClickConstructConfirm() {
    if (auto* buttons = Shown<UIWindowBuildButton>()) buttons->OnConfirm();
    // The model is asked whether the building stands. If not, the lesson closes before it is
    // marked as done.
    if (!HasBuilt()) return Close();
    TutorialManager::SaveTutorialEnd({{Lesson().index}}); // Now, in case that the game is closed during the evening.
    CachingManager::Instance()->WriteDirtyCaching();
    mIsEvening = true;
    // The routine and the positions run side by side. The window lights up after 0.5 + 0.6 + 0.2 =
    // 1.3 seconds, while positions 6 and 7 take 0.2 + 2 = 2.2, so the light comes before the text
    // at position 8.
    mEvening = StartRoutine(LightWindow());
    RunNextStep();
}

Routine TutorialStep2::LightWindow() {
    constexpr Vec2 kHousePlace{0, 0.09f};
    constexpr float kScale = 2.7f;
    constexpr float kSecondsOfStepBack = 0.9f;
    constexpr float kSecondsOfDay = 0.5f;
    constexpr float kSecondsOfDusk = 0.6f;
    constexpr float kSecondsOfDark = 0.2f;
    constexpr int kLitWindowSound = 25009;
    if (auto* build = Shown<UIWindowBuild>()) build->StayAtBuilding();
    if (const BuildingField* field = GetField())
        WorldController::Instance()->ZoomOn(field->Object(), kHousePlace, kScale,
                                            {.seconds = kSecondsOfStepBack, .locksTouches = false});
    // Dusk begins while the camera still has 0.4 of its 0.9 seconds to go.
    co_await Seconds(kSecondsOfDay);
    // The light is put out and the dusk made clear before the panel is switched on, so that its
    // first frame can't show an earlier state.
    mLight->SetActive(false);
    mDusk->SetAlpha(0);
    mDusk->Object().SetActive(true);
    co_await TweenValue(*mDusk, 0.0f, 1.0f, kSecondsOfDusk, [this](float alpha) { mDusk->SetAlpha(alpha); });
    co_await Seconds(kSecondsOfDark);
    SoundManager::PlaySound(kLitWindowSound);
    mLight->SetActive(true);
}

} // namespace game
