#pragma once

#include "engine/core/Random.h"
#include "simulator/Bots.h"

#include <string_view>

namespace game {

/// Someone who plays the game by its rules alone: taps what is on the screen, reads the lessons, answers whatever popup
/// comes, and gets no move and no coin for nothing. A window that they don't know ends the test.
class PatientPlayer {
public:
    /// Hears what lies before the player each time that they are about to act on it, but for moves.
    std::function<void(std::string_view)> onLook = [](std::string_view) {};

    /// Who chooses the moves.
    simulator::Bot bot = simulator::Bot::GoalSeeker;

    /// Deals with whatever is open until the lobby takes taps.
    void GoHome();
    /// The same, until a stage takes taps: the open one, or the next. False without a heart, and then at home.
    bool GoToStage();

    enum class Outcome { Won, Lost, NoHeart };
    /// One try at a stage, up to the first window after it.
    Outcome TryStage();

    /// One tap of a player who reads each line of a lesson, and then goes where its hand points.
    static void FollowTheHand();

private:
    enum class Where { Lobby, Stage };

    static void TapWhereTheHandPoints();
    static void TickHelpers();
    void UseHammer();

    void AnswerUntil(const std::function<bool()>& isThere, Where goal);
    bool AnswerTopWindow(Where goal);
    bool TakeLastChance();

    Random mWhim{1};
    int mLostStage = 0; ///< Where the last try has failed.
};

} // namespace game
