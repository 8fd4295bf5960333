#include "engine/core/Describe.h"
#include "engine/ui/Button.h"

namespace gallery {

using namespace engine;

/// Says which of the kit's buttons was tapped, and counts along.
class ButtonsPage : public Component {
    COMPONENT(ButtonsPage, Component);

private:
    void Tapped(const std::string& name) { mLastTap->SetText(fmt::format("Tap {}: {}", ++mTaps, name)); }
    void SwitchLock() { mLocked->SetInteractable(!mLocked->IsInteractable()); }

    Link<Label> mLastTap;
    Link<Button> mLocked;
    int mTaps = 0;
};

DESCRIBE(ButtonsPage) {
    FIELD(mLastTap);
    FIELD(mLocked);
    OPERATION(Tapped);
    OPERATION(SwitchLock);
}

} // namespace gallery
