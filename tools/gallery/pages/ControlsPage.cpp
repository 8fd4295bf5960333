#include "engine/core/Describe.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Typewriter.h"

namespace gallery {

using namespace engine;

/// Tabs, toggles, sliders and a text field; the sliders move a bar, and Lumi answers what is typed.
class ControlsPage : public Component {
    COMPONENT(ControlsPage, Component);

private:
    void ShowShare(float share) {
        mBar->SetValue(share);
        mShare->SetText(fmt::format("{:.0f} %", share * 100));
    }

    void Greet() {
        const std::string& name = mName->Text();
        mGreeting->SetText(name.empty() ? "Don't be shy!" : fmt::format("Welcome to my loft, {}!", name));
        mTypewriter->Restart();
    }

    Link<ProgressBar> mBar;
    Link<Label> mShare;
    Link<TextField> mName;
    Link<Label> mGreeting;
    Link<Typewriter> mTypewriter;
};

DESCRIBE(ControlsPage) {
    FIELD(mBar);
    FIELD(mShare);
    FIELD(mName);
    FIELD(mGreeting);
    FIELD(mTypewriter);
    OPERATION(ShowShare);
    OPERATION(Greet);
}

} // namespace gallery
