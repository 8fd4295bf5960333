#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowBuild.h"
#include "game/town/windows/UIWindowBuildButton.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

bool HasBuilt() {
    return std::ranges::any_of(WorldManager::Instance()->GetMyBuildingList(), [](const BuildingWrappingData* each) {
        return each->mainTable()->functionType > BuildingFunctionType::Hall;
    });
}

} // namespace

/// The first building: the player taps the field, the Cottage's card, and the tick below it. For each there is a hand,
/// and only what that points at can be tapped.
class TutorialStep2 final : public TutorialStepBase {
    COMPONENT(TutorialStep2, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override;
    void LateUpdate() override;
    void OnDeactivated() override;

    void OnClickField();
    void OnClickFirstBuilding();
    void OnClickConstructConfirm();

    BuildingField* GetField() const;
    template <class Window> static Window* Shown() {
        return UIManager::Instance()->FindUIWindow<Window>(Inactive::Skip);
    }

    int mFieldId = 1001;
    Link<SceneObject> mFieldClickObj;
    Link<SceneObject> mFieldRing;
    Link<SceneObject> mBuildingItemClickObj;
    Link<SceneObject> mConstructConfirmObj;
};

DESCRIBE(TutorialStep2) {
    FIELD(mFieldId);
    FIELD(mFieldClickObj);
    FIELD(mFieldRing);
    FIELD(mBuildingItemClickObj);
    FIELD(mConstructConfirmObj);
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
    mAtBoxEnd = position == 1 || position == 8 ? AtBoxEnd::NextStep : AtBoxEnd::Wait;
    switch (position) {
    case 0: UIEvent::Invoke<EventStoryShow>({false}); [[fallthrough]];
    case 7: return RunNextInvoke(kSecondsToLook);
    case 2:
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
    if (const BuildingField* field = GetField()) {
        mFieldClickObj->SetWorldPosition(World::WorldToUIPosition(field->Object().WorldPosition()));
        mFieldRing->SetScale(WorldController::Instance()->GetArtScale());
    }
    const auto* build = Shown<UIWindowBuild>();
    if (const SceneObject* card = build ? build->GetFirstListItem() : nullptr)
        mBuildingItemClickObj->SetWorldPosition(card->WorldPosition());
    if (const auto* buttons = Shown<UIWindowBuildButton>())
        mConstructConfirmObj->SetWorldPosition(buttons->GetConfirmButton().WorldPosition());
}

void TutorialStep2::OnDeactivated() {
    UIEvent::Invoke<EventStoryShow>({true});
    TutorialStepBase::OnDeactivated();
}

void TutorialStep2::OnClickField() {
    if (BuildingField* field = GetField()) WorldController::GetCurrentWorld()->OnClickField(*field);
    RunNextStep();
}

void TutorialStep2::OnClickFirstBuilding() {
    if (auto* build = Shown<UIWindowBuild>()) build->OnClickBuild(0);
    RunNextStep();
}

void TutorialStep2::OnClickConstructConfirm() {
    if (auto* buttons = Shown<UIWindowBuildButton>()) buttons->OnConfirm();
    RunNextStep();
}

} // namespace game
