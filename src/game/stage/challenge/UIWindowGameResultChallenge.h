#pragma once

#include "game/stage/result/UIWindowGameResultNormal.h"

namespace game {

/// The same after a stage of the weekly challenge: its steps follow each other, and none can be played again.
class UIWindowGameResultChallenge : public UIWindowGameResultNormal {
    COMPONENT(UIWindowGameResultChallenge, UIWindowGameResultNormal);

private:
    std::string Title() const override;
    Ways WaysOn() const override;
    int NextStage() const override;
};

} // namespace game
