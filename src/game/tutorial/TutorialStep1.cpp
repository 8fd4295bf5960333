#include "engine/core/Describe.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tutorial/TutorialStepBase.h"

namespace game {

/// The lesson over a stage's result that leads to the lobby: it lets the stars land, plays a scene, and points home.
class TutorialStep1 final : public TutorialStepBase {
    COMPONENT(TutorialStep1, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override {
        constexpr float kSecondsForStars = 1.35f;
        constexpr float kSecondsForRewards = 2;
        if (position == 0) RunNextInvoke(kSecondsForStars);
        if (position == 1) RunNextInvoke(kSecondsForRewards);
        mAtBoxEnd = position == 2 ? AtBoxEnd::NextStep : AtBoxEnd::Wait;
    }

    void OnClickHome() {
        RunNextStep();
        GameSceneManager::Instance()->GamePlayEnd();
    }
};

DESCRIBE(TutorialStep1) {
    OPERATION(OnClickHome);
}

} // namespace game
