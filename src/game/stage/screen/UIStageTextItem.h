#pragma once

#include "engine/ui/Label.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

/// One floating text. It hides itself when its time is up, and is used again.
class UIStageTextItem final : public Component {
    COMPONENT(UIStageTextItem, Component);

public:
    /// The label keeps its own alpha. `whenOver` also runs if the text is hidden before its time.
    void SetText(std::string_view text, Color color, std::function<void()> whenOver);

private:
    void OnDeactivated() override;
    Routine Live();

    Link<Label> mTextLabel;
    float mLife = 1; ///< Seconds.
    std::function<void()> mAniEnd;
};

} // namespace game
