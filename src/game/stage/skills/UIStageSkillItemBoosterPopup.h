#pragma once

#include "game/stage/skills/StartHelpers.h"
#include "game/ui/windows/UIBasePopup.h"

#include <optional>

namespace game {

class DirectingEffect;

/// The helpers that were chosen before the stage fly onto the board. It closes by itself; if the back key comes
/// first, those that are still in the air arrive at once.
class UIStageSkillItemBoosterPopup final : public UIBasePopup {
    COMPONENT(UIStageSkillItemBoosterPopup, UIBasePopup);

public:
    /// The items are paid for, and take effect even if the window can't open. `onClose` follows in either case.
    static void Open(PuzzleBoard& board, std::span<const int> items, Callback onClose);

    void Show(Ref<PuzzleBoard> board, const StartGifts& gifts);
    void Close() override;

private:
    Routine Fly(size_t number);
    void Deliver(std::optional<BlockGift>& flying);
    Routine CloseLater();

    Link<DirectingEffect> mTurnFxObjects;
    Link<SceneObject> mFlyerModel;
    Link<SceneObject> mFlyers; ///< The middle of the row in which they appear.

    Ref<PuzzleBoard> mBoard;
    std::vector<std::optional<BlockGift>> mFlying; ///< Each is emptied when it arrives.
};

} // namespace game
