/*
 * Keeps a list of subtitles and, in each frame, puts the one for the player's position on the top
 * or the bottom label. SetTitleWidth hands over the player and the list, and a missing list counts
 * as an empty one.
 */
#include "game/video/UIMovieSubtitles.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"

namespace game {

DESCRIBE(UIMovieSubtitles) {
    FIELD(mSubTitleBottomLabel);
    FIELD(mSubTitleTopLabel);
}

void UIMovieSubtitles::SetTitleWidth(float width, VideoPlayer& player, std::optional<Subtitles> list) {
    for (Label* label : {mSubTitleBottomLabel.Get(), mSubTitleTopLabel.Get()}) {
        label->Object().SetActive(false);
        label->SetWidth(width);
    }
    mVideoClip = player;
    mSubtitleList = std::move(list).value_or(Subtitles());
}

// Searches from the back, so of several entries that have started the latest in the list wins. The
// comparison is strict: with entries at 1000 and 4000, the moment 4000 still gives the first and
// 4001 the second. The pointer leads into the list and is void once SetTitleWidth replaces it.
const SubtitleSMI* UIMovieSubtitles::GetSubTitle(int64_t milliseconds) const {
    const auto hasStarted = [milliseconds](const SubtitleSMI& entry) { return entry.mFrame < milliseconds; };
    const auto found = std::find_if(mSubtitleList.rbegin(), mSubtitleList.rend(), hasStarted);
    return found == mSubtitleList.rend() ? nullptr : &*found;
}

void UIMovieSubtitles::Update() {
    const SubtitleSMI* entry = mVideoClip ? GetSubTitle(static_cast<int64_t>(mVideoClip->Position() * 1000)) : nullptr;
    if (!entry) return;
    const bool isTop = entry->mPosType == SubtitlePlace::Top;
    // Both labels are switched each time, so a change of place hides the other one.
    mSubTitleTopLabel->Object().SetActive(isTop);
    mSubTitleBottomLabel->Object().SetActive(!isTop);
    (isTop ? mSubTitleTopLabel : mSubTitleBottomLabel)->SetText(entry->mContext);
}

} // namespace game
