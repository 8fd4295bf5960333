#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "game/frame/Game.h"

namespace game {

/// Lets the listed parts of a window use the room that a wider or longer screen has. Panels are centred on their
/// objects by that, and scrolled back to where they began.
class UIRatioScreenStretch : public Component {
    COMPONENT(UIRatioScreenStretch, Component); // Fields: the eight lists. Operations: PlayStrech.

public:
    /// Always from the sizes and places that it found the first time, so call it again when the screen has changed.
    void PlayStrech();

protected:
    void OnCreated() override { PlayStrech(); }

private:
    /// Each part grows and moves by these multiples of the room that there is on one side of the reference screen.
    struct Part {
        Link<SceneObject> object;
        Link<Panel> panel;
        Link<Widget> widget;
        Vec2 growth;
        Vec2 shift;
        Vec2 size;
        Vec2 position;
    };

    void Record();

    std::vector<Link<Panel>> mStrechScroll;             ///< Grow on all sides.
    std::vector<Link<Panel>> mStrechScrollWidht;        ///< Grow in width, as do all below but the anchors.
    std::vector<Link<Panel>> mStrechScrollHalfBottom;   ///< Also grow downwards.
    std::vector<Link<Panel>> mStrechScrollAnchorBottom; ///< Also move down.
    std::vector<Link<Widget>> mStrechBottom;            ///< Also grow by the room below.
    std::vector<Link<Widget>> mStrechWidht;
    std::vector<Link<SceneObject>> mAnchorLeft;
    std::vector<Link<SceneObject>> mAnchorRight;

    std::vector<Part> mParts;
};

} // namespace game
