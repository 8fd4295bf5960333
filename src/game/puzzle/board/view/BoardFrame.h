#pragma once

#include "engine/render/ClipArea.h"
#include "engine/render/SpriteRenderer.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

class HouseWing;
class Onlookers;

/// The house around a board: back wall, posts and roof, which fit the level, and what hides the phases that are not
/// played: clouds below, a veil above. Its origin is the board's middle, its units are UI units.
class BoardFrame final : public Component {
    COMPONENT(BoardFrame, Component);

public:
    void Fit(const Level& level);
    /// Clouds and veil keep to the camera; they take so long to stand around this phase's rows.
    void ShowPhase(const Level& level, int phaseNum, float seconds);
    /// The blocks can only be guessed from then on, until the next `Fit`.
    void LetNightFall();

private:
    void BeforeDraw() override;
    void LetDayBreak();
    /// Colours all that stands here by day.
    void ShineOnHouse(Color light);

    Link<SpriteRenderer> mBack;
    std::array<Link<SpriteRenderer>, 2> mPosts;
    std::array<Link<HouseWing>, 2> mWings;
    Link<SpriteRenderer> mRoofMiddle;
    std::array<Link<SceneObject>, 2> mRoofEnds;
    Link<SceneObject> mRoof;
    Link<SpriteRenderer> mVeil;
    Link<SpriteRenderer> mDusk;
    Link<SceneObject> mClouds;
    Link<SceneObject> mNight; ///< Keeps to the camera.
    Link<ClipArea> mIndoors;  ///< Keeps the light of the words in the house.
    Link<Onlookers> mOnlookers;

    Vec2 mSize;  ///< Of all cells.
    Vec2 mReach; ///< Of the phase, from the camera's height: x downwards, y upwards.
};

} // namespace game
