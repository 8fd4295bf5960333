/*
 * Stretches wall and post to a given size and spreads the windows over the height below the
 * bunting. Positions count from the top edge, so what lies lower has a negative y.
 */
#include "game/puzzle/board/view/HouseWing.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

/// The width for which bunting and windows are drawn; on a narrower wall they shrink.
constexpr float kDrawnWidth = 238;
constexpr float kBuntingHeight = 84;
constexpr float kLeastStorey = 224;
/// Post and plaster reach up behind the roof.
constexpr float kTuckedUp = 12;

} // namespace

DESCRIBE(HouseWing) {
    FIELD(mWall);
    FIELD(mPost);
    FIELD(mBunting);
    FIELD(mWindows);
}

void HouseWing::Fit(Vec2 size, float tuckedDown, float inwards) {
    const float height = kTuckedUp + size.y + tuckedDown;
    const float middle = kTuckedUp - height / 2;
    const float postWidth = mPost->Size().x;
    mWall->SetSize({size.x, height});
    mWall->Object().SetPosition({0, middle});
    mPost->SetSize({postWidth, height});
    mPost->Object().SetPosition({inwards * (size.x - postWidth) / 2, middle});

    const float scale = std::min(size.x / kDrawnWidth, 1.0f);
    // Moves the middle away from the inner post by a quarter of its width. That is the centre of
    // the clear wall if a post as wide covers half its width at the outer edge.
    const float betweenPosts = -inwards * postWidth / 4;
    mBunting->SetScale(scale);
    mBunting->SetPosition({betweenPosts, 0});

    const float room = size.y - kBuntingHeight * scale;
    // A room of 500 gives floor(500 / 224) = 2 storeys, if there are that many windows.
    const float storeys = std::clamp(std::floor(room / kLeastStorey), 1.0f, static_cast<float>(mWindows.size()));
    float storey = 0;
    for (const Link<SceneObject>& window : mWindows) {
        window->SetActive(storey < storeys);
        window->SetScale(scale);
        // `room - size.y` is the lower edge of the bunting. With a height of 584 at scale 1, two
        // storeys put the windows at -189 and -439.
        window->SetPosition({betweenPosts, room - size.y - room * (storey + 0.42f) / storeys});
        ++storey;
    }
}

} // namespace game
