#pragma once

#include <memory>

namespace game {

/// What the tables ask about the player. The save installs its answers; those given here are a new player's.
class PlayerFacts {
public:
    static const PlayerFacts& Current();
    /// They answer until others are installed, or the engine ends.
    static void Install(std::unique_ptr<PlayerFacts> facts);

    virtual ~PlayerFacts() = default;

    /// The stage of the last reward box that was claimed.
    virtual int GetClearGachaStage() const { return 0; }
    /// How often the player has bought that shop row in its present limit period.
    virtual int PurchaseCount(int /*shopIndex*/) const { return 0; }
    virtual bool IsTutorialComplete(int /*tutorialIndex*/) const { return false; }
};

} // namespace game
