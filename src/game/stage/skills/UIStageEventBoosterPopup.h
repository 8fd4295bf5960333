#pragma once

#include "game/puzzle/board/boosters/ReplaceBoosterEvent.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

/// Announces a winning streak, while some colour blocks turn into its bombs. It closes by itself once they have;
/// if the back key comes first, they turn all the same.
class UIStageEventBoosterPopup final : public UIBasePopup {
    COMPONENT(UIStageEventBoosterPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `onClose` may be empty. It runs at once if the window can't open, or this step of the streak brings nothing.
    static void OpenPopup(int step, Callback onClose);

    void ShowStep(int step);
    void Close() override;

private:
    enum class Replacement { Waiting, Running, Over };

    void Open(int step, Callback onClose);
    Routine Play();
    void ReplaceBoosterInvoke();
    void OnReplaceTileEvent(const Ref<Tile>& made);
    void OnDeactivated() override;

    Link<Label> mStep;

    Ref<PuzzleBoard> mBoard;
    ReplaceBoosterEvent mReplaceBoosterEvent;
    Replacement mReplacement = Replacement::Over;
};

} // namespace game
