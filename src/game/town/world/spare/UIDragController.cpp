/*
 * Connects two bars to the drag settings of the current world's town. Opening the window fills the
 * bars, and each change of a bar arrives as a share, which is written to the town and shown again
 * in hundredths. The town is looked up anew each time, so nothing is held when the world changes.
 */
#include "engine/core/Describe.h"
#include "game/town/world/DragObject.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/widgets/UIProgressBarWithCount.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// For developers: tries how quickly the town follows the finger, and how far it glides. It has no template so far.
class UIDragController final : public UIBaseWindow {
    COMPONENT(UIDragController, UIBaseWindow);

public:
    void OnActivated() override {
        UIBaseWindow::OnActivated();
        if (DragObject* town = Town()) {
            // Opening sets the dampening to its top value, which is why its bar starts full, at
            // 100 of 100. The inertia is left as it is and read into its bar.
            town->Dampening = kMostDampening;
            mDampeningBar->Init(kSteps, kSteps);
            mInertiaBar->Init(static_cast<int>(std::ceil(town->Inertia * kSteps)), kSteps);
        }
    }

private:
    static constexpr float kMostDampening = 10;
    static constexpr int kSteps = 100;

    static DragObject* Town() {
        const World* world = WorldController::GetCurrentWorld();
        return world ? world->Object().Find<DragObject>() : nullptr;
    }

    void OnChangeDampening(float share) {
        // A share of 0.5 gives a dampening of 5 and a bar at 50. Without a town the bar still
        // moves.
        if (DragObject* town = Town()) town->Dampening = share * kMostDampening;
        // The bar is set without notice, as this already answers its change.
        mDampeningBar->Set(static_cast<int>(std::ceil(share * kSteps)), Notify::No);
    }

    void OnChangeInertia(float share) {
        if (DragObject* town = Town()) town->Inertia = share;
        mInertiaBar->Set(static_cast<int>(std::ceil(share * kSteps)), Notify::No);
    }

    Link<UIProgressBarWithCount> mDampeningBar;
    Link<UIProgressBarWithCount> mInertiaBar;
};

DESCRIBE(UIDragController) {
    FIELD(mDampeningBar);
    FIELD(mInertiaBar);
    OPERATION(OnChangeDampening);
    OPERATION(OnChangeInertia);
}

} // namespace game
