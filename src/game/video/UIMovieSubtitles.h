#pragma once

#include "engine/scene/Component.h"
#include "game/video/SmiLoader.h"

namespace engine {
class Label;
class VideoPlayer;
} // namespace engine

namespace game {

/// Shows the subtitle that belongs to a player's position, on one of two labels.
class UIMovieSubtitles : public Component {
    COMPONENT(UIMovieSubtitles, Component);

public:
    /// Both labels are hidden until the first entry starts.
    void SetTitleWidth(float width, VideoPlayer& player, std::optional<Subtitles> list);
    /// The last in the list that has started before this moment; null if none has.
    const SubtitleSMI* GetSubTitle(int64_t milliseconds) const;

    void Update() override;

protected:
    Link<Label> mSubTitleBottomLabel;
    Link<Label> mSubTitleTopLabel;
    Ref<VideoPlayer> mVideoClip;

private:
    Subtitles mSubtitleList;
};

} // namespace game
