#pragma once

#include "game/stage/popups/TimeStoppingPopup.h"

namespace engine {
class Widget;
}

namespace game {

enum class AfterLoss;

/// What the continue and the failed popup share: a low sheet, which leaves the upper rows in sight. The player has to
/// choose, so the back key does nothing.
class LossPopup : public TimeStoppingPopup {
    COMPONENT(LossPopup, TimeStoppingPopup);

public:
    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override { return true; }

protected:
    /// Closes, and ends the try as lost.
    void OpenFailResultPopup(AfterLoss afterLoss);

private:
    virtual void OnGoHome();

    Link<Widget> mFrame;
};

} // namespace game
