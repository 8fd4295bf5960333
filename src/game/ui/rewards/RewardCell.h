#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>
#include <span>

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

/// A thing, and how many of it: "common/reward_cell".
class RewardCell : public Component {
    COMPONENT(RewardCell, Component);

public:
    void Show(int itemId, int64_t count);
    /// For what isn't an item, and has its picture from the template.
    void ShowCount(int64_t count);

protected:
    Link<Picture> mIcon;

private:
    Link<Label> mCount;
};

// What a draw from this group can bring, a prize in each cell. Cells that are left over are hidden.
void ShowGachaPrizes(std::span<const Link<RewardCell>> cells, int gachaGroup);
/// For a group of the random shops' table.
void ShowRandomShopPrizes(std::span<const Link<RewardCell>> cells, int shopGroup);

enum class ClaimState { NotYet, Ready, Taken };

/// A reward that has to be earned, and is then taken by a tap on the whole cell: "common/claim_cell".
class ClaimSlot : public RewardCell {
    COMPONENT(ClaimSlot, RewardCell);

public:
    void Show(int itemId, int64_t count, ClaimState state);
    void ShowState(ClaimState state);

    /// Called by a tap while it is ready.
    std::function<void()> OnClaim;
    /// Called by a tap before that. Set it before `Show`.
    std::function<void()> OnTooEarly;

private:
    void Claim();

    Link<Button> mButton;
    std::vector<Link<SceneObject>> mLooks; ///< By state.
    Link<SceneObject> mTick;
    ClaimState mState = ClaimState::NotYet;
};

} // namespace game
