#pragma once

namespace game {

/// What the tables ask about the player. Whoever knows derives from it; the newest object that lives answers.
class PlayerFacts {
public:
    /// Without anyone who knows: a player who has done nothing yet.
    static const PlayerFacts& Current();

    PlayerFacts();
    virtual ~PlayerFacts();
    PlayerFacts(const PlayerFacts&) = delete;
    PlayerFacts& operator=(const PlayerFacts&) = delete;

    /// The stage of the last reward box that was claimed.
    virtual int GetClearGachaStage() const { return 0; }
    /// In the shop row's present limit period.
    virtual int PurchaseCount(int /*shopIndex*/) const { return 0; }
    virtual bool IsTutorialComplete(int /*tutorialIndex*/) const { return false; }
};

} // namespace game
