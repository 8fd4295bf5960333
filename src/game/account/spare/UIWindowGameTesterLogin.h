#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
class TextField;
} // namespace engine

namespace game {

/// Where a tester would type their id.
class UIWindowGameTesterLogin : public UIBaseWindow {
    COMPONENT(UIWindowGameTesterLogin, UIBaseWindow);

public:
    /// The id that was last submitted; none while the window has never been made.
    static std::optional<std::string> PlayerPIN();

    void OnCreated() override;

private:
    void OnChangeLoginID();
    void OnKeySubmitLogin();

    Link<Label> mVersion;
    Link<TextField> mInput;
    std::string mPreID;
    std::string mUid;
};

} // namespace game
