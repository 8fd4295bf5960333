#pragma once

#include "game/puzzle/board/IPuzzleScreen.h"
#include "simulator/Round.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace app {

using namespace simulator;

class BoosterButtons;
class GoalCounter;
class PointingHand;
class ResultCard;
class StarBar;

/// What stands around the board: moves, goals, score, and in the end the result. Its round ends when it is hidden.
class RoundScreen final : public Component, public IPuzzleScreen {
    COMPONENT(RoundScreen, Component);

public:
    /// Ends the round that runs. After a failure there is none.
    Result<> Play(RoundPlan plan);
    /// Null while it is hidden.
    Round* CurrentRound() const { return mRound.Get(); }

    void ShowStuckNote();
    void ShowResult();

    void InitLevel(const StageTableBase& stage, const StageMapTable&,
                   const std::vector<CollectBlockGoal*>& goals) override;
    void SetLimit(int amount) override;
    void SetScore(int total) override;
    bool SetGoalElement(const Tile& tile) override;
    void UpdateGoals(const GameState& state) override;
    IGoalElement* GetGoalElement(int collect) override;

private:
    void LateUpdate() override;
    void OnDeactivated() override { EndRound(); }
    void EndRound();
    void Retry();
    GoalCounter* CounterOf(int collect) const;

    Link<Label> mTitle;
    Link<Label> mMovesWord;
    Link<Label> mMoves;
    Link<Grid> mGoals;
    Link<StarBar> mScore;
    Link<BoosterButtons> mBoosters;
    Link<SceneObject> mFlights;
    Link<PointingHand> mHand;
    Link<class Note> mNote;
    Link<ResultCard> mResult;

    Ref<Round> mRound;
    int mShownRegens = 0;
    bool mShowsResult = false;
};

/// A point of the board's world in the world of the UI camera.
Vec2 FromBoardToScreen(Vec2 point);

} // namespace app
