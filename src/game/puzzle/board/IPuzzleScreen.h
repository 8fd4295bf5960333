#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <functional>
#include <vector>

namespace game {

class GameState;
class Tile;
struct CollectBlockGoal;
struct StageMapTable;
struct StageTableBase;

/// What shows one goal.
class IGoalElement {
public:
    virtual void UpdateGoal(const GameState& state) = 0;
    /// For a goal that grows during the round: how many it asks for now.
    virtual void SetCollectAmount(int /*count*/) {}

protected:
    ~IGoalElement() = default;
};

/// What shows moves, score and goals around the board. Each call does nothing unless it is overridden.
class IPuzzleScreen {
public:
    virtual void InitLevel(const StageTableBase&, const StageMapTable&, const std::vector<CollectBlockGoal*>&) {}
    virtual void SetLimit(int /*amount*/) {}
    virtual void SetPhase(int /*phaseNum*/) {}
    virtual void SetScore(int /*total*/) {}
    virtual void SetBonusScore(int /*total*/, int /*remainTurn*/) {}
    /// The tile is about to go. True if an icon has set off from it to its goal.
    virtual bool SetGoalElement(const Tile&) { return false; }
    virtual void SetCompliment(int /*consecutiveCount*/) {}
    virtual void UpdateGoals(const GameState&) {}
    /// The element of the goal which collects this block id.
    virtual IGoalElement* GetGoalElement(int /*collect*/) { return nullptr; }
    virtual void ShowAwardSpecialSkipBtn(bool /*isShow*/) {}
    virtual void ShowStageFinishFrame(bool /*isShow*/, const std::function<void()>& /*whenShown*/) {}
    /// Where Lumi stands, in the board's world: what monsters aim at.
    virtual Vec2 GetCharacterWorldPosition() const { return {}; }

protected:
    ~IPuzzleScreen() = default;
};

} // namespace game
