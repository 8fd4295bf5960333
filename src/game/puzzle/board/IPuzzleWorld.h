#pragma once

namespace game {

/// All that a board knows of the game around it: the player's save, events and quests.
/// The defaults answer 0 and do nothing.
class IPuzzleWorld {
public:
    virtual ~IPuzzleWorld() = default;

    /// How often in a row the player has lost this stage.
    virtual int GetConsDefeats() const { return 0; }
    /// The `EventBlockCollectTable` row of the collect event that is open to this player, or 0.
    virtual int GetOpenCollectEvent() const { return 0; }

    /// A piece has been destroyed. Those of the award are not reported.
    virtual void OnBlockDestroyed(int /*blockID*/) {}
    /// A block with the mark of the collect event has popped.
    virtual void OnEventMarkCompleted() {}
    /// A group has popped without making a special block.
    virtual void OnPlainMatch() {}

    static IPuzzleWorld& None() {
        static IPuzzleWorld none;
        return none;
    }
};

} // namespace game
