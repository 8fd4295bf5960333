#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class VideoPlayer;
class Widget;
} // namespace engine

namespace game {

class HelpSlide;
struct TutorialPageTable;

/// Shows a row of tutorialPage.csv: its sentence, and its slides or film again and again, also in a pause.
class HelpPage : public Component {
    COMPONENT(HelpPage, Component);

public:
    /// Begins with the first slide.
    void Show(const TutorialPageTable& page);

private:
    Routine Slideshow(std::vector<Ref<HelpSlide>> slides);

    Link<Label> mDesc;
    Link<Widget> mStage; ///< The slides are made below it, and fitted into it.
    Link<VideoPlayer> mSkillVideo;
};

} // namespace game
