/*
 * Closes in on a resident who is ailing and tells of it. ZoomIn picks the figure and sends the
 * camera to it, LateUpdate keeps the mask over it, and OnDeactivated takes back what ZoomIn did.
 */
#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialStepBase.h"

namespace game {

/// The first ailment: the town comes near to the resident who has it, and Lumi tells of cocoa.
class TutorialStep3 final : public TutorialStepBase {
    COMPONENT(TutorialStep3, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override;
    void ZoomIn();
    void LateUpdate() override;
    void OnDeactivated() override;

    Link<SceneObject> mDebuffPimMask; ///< Lights up the resident.

    Ref<Pim> mPim;
    bool mIsZoomedIn = false;
};

DESCRIBE(TutorialStep3) {
    FIELD(mDebuffPimMask);
}

// The camera's arrival ends position 0, two seconds end position 1, and the end of the text ends
// position 2.
void TutorialStep3::PreRunNextStepAction(int position) {
    constexpr float kSecondsToLook = 2;
    mAtBoxEnd = position == 2 ? AtBoxEnd::NextStep : AtBoxEnd::Wait;
    if (position == 0) ZoomIn();
    if (position == 1) RunNextInvoke(kSecondsToLook);
}

void TutorialStep3::ZoomIn() {
    constexpr Vec2 kMargin{0, 0.1f};
    constexpr float kScale = 1.8f;
    WorldController* controller = WorldController::Instance();
    mPim = WorldManager::Instance()->GetDebuffPim();
    // Closing here leaves mIsZoomedIn false, so OnDeactivated doesn't move the camera or bring
    // back a story that this lesson never hid.
    if (!controller || !controller->IsInputEnabled() || !mPim) return Close();
    mIsZoomedIn = true;
    UIEvent::Invoke<EventStoryShow>({false});
    // Holds a Ref and not a bare pointer, as the lesson may be gone by the time the camera
    // arrives.
    controller->ZoomIn(mPim->Object(), kMargin, kScale, [lesson = Ref(*this)] {
        if (lesson) lesson->RunNextStep();
    });
}

void TutorialStep3::LateUpdate() {
    TutorialStepBase::LateUpdate();
    if (mPim) mDebuffPimMask->SetWorldPosition(World::WorldToUIPosition(mPim->Object().WorldPosition()));
}

void TutorialStep3::OnDeactivated() {
    WorldController* controller = WorldController::Instance();
    if (std::exchange(mIsZoomedIn, false) && controller) {
        controller->ZoomOut();
        UIEvent::Invoke<EventStoryShow>({true});
    }
    TutorialStepBase::OnDeactivated();
}

} // namespace game
