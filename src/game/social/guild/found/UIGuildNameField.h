#pragma once

#include "engine/ui/TextField.h"
#include "game/frame/Game.h"

namespace game {

/// The line for a guild's name, in which ideographic spaces can't be typed.
class UIGuildNameField : public TextField {
    COMPONENT(UIGuildNameField, TextField);

public:
    void Clear();
    /// What a guild would be called: no blanks stand around it.
    std::string Name() const;

protected:
    void OnCreated() override;

private:
    void OnChangeInputGuildName();

    std::string mTempGuildName; ///< What has been accepted last.
};

/// Why a guild can't have this name, as a toast says it. Empty if it can.
std::string ComplainAboutGuildName(std::string_view name);

} // namespace game
