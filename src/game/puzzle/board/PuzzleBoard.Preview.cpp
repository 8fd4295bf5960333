#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/puzzle/board/view/DarkScreenGuard.h"

namespace game {
namespace {

constexpr float kSecondsBetweenLooks = 1;

/// Lifts what a bomb would hit out of the dark, for as long as it lives.
class ShownRange {
public:
    explicit ShownRange(const SpecialBomb& bomb) : mTiles(bomb.Foresee()) {
        for (const Ref<Tile> tile : mTiles) tile->SetHighlight(true);
    }
    ~ShownRange() {
        for (const Ref<Tile> tile : mTiles) {
            if (tile && !tile->HasFlag(TileFlags::ExplodeLocked)) tile->SetHighlight(false);
        }
    }

private:
    TileList mTiles;
};

} // namespace

void PuzzleBoard::ShowExplodeRange(Ref<Tile> pressed) {
    if (auto* bomb = dynamic_cast<SpecialBomb*>(GetAvailableTile(pressed))) StartRoutine(ExplodeRangePreview(bomb));
}

Routine PuzzleBoard::ExplodeRangePreview(Ref<SpecialBomb> bomb) {
    const DarkScreenGuard dark(*this);
    DrawDarkScreen(true);
    StopSuggesting();
    const Ref<SceneObject> band =
        PlayTileEffect(bomb->PreviewFx(), {.position = bomb->GetPosition(), .autoKill = false});

    // A release may never arrive: the stage can pause, end or hand the finger to a booster.
    const auto isHeld = [&] { return bomb && mFingerRestedAt == Clock::Get().Frame(); };
    while (isHeld()) {
        const ShownRange range(*bomb);
        const Deadline nextLook = Clock::Get().After(kSecondsBetweenLooks, Time::Game);
        while (isHeld() && !Clock::Get().Reached(nextLook)) {
            if (band) band->SetWorldPosition(bomb->GetPosition());
            mNextSuggestion = Clock::Get().After(kSecondsBetweenLooks, Time::Game);
            co_await NextFrame();
        }
    }
    PuzzlePoolExtension::ReturnOrDestroy(band);
    mNextSuggestion = {};
}

} // namespace game
