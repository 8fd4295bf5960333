#pragma once

#include "game/tutorial/TutorialStepBase.h"

namespace game {

/// A lesson during which the board takes no taps, and whose steps follow each other as the player confirms them.
/// By itself it shows a help page or a scene.
class TutorialInGame : public TutorialStepBase {
    COMPONENT(TutorialInGame, TutorialStepBase);

public:
    void Close() override;
    void OnDeactivated() override;

protected:
    void PreRunNextStepAction(int position) override;
    /// Gives the stage back as it was, however the window goes. It may run more than once.
    virtual void ReleaseStage();

private:
    bool mBlocksInput = false;
};

} // namespace game
