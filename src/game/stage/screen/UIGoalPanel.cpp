#include "game/stage/screen/UIGoalPanel.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/PooledObject.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/stage/popups/GoalCounts.h"
#include "game/stage/screen/UIGoalElement.h"
#include "game/stage/screen/UIGoalMovement.h"

namespace game {
namespace {

constexpr std::string_view kIconTemplate = "tiles/prefabs/puzzle_goal_element.prefab";
/// Enough for a rainbow's harvest, so that none is made during a move.
constexpr int kIconsKeptReady = 32;
/// A boss leaves only this for the goal, since he himself goes elsewhere.
constexpr std::string_view kBossBadge = "boss_badge";
constexpr float kSecondsApart = 0.035f;
constexpr float kLongestQueue = 0.35f;
constexpr int kArrivalSound = 700;
constexpr float kSecondsOfOneRun = 0.6f;
/// An octave and a third up; more would be shrill.
constexpr int kHighestNote = 7;

} // namespace

DESCRIBE(UIGoalPanel) {
    FIELD(mObjectPool);
}

void UIGoalPanel::Initialize() {
    if (mObjectPool->InvalidPoolTemplate())
        mObjectPool->Initialize(kIconsKeptReady, ResourcesManager::LoadBundle<Prefab>(kIconTemplate));
    mObjectPool->Reset();
}

bool UIGoalPanel::AttachGoalElement(const Tile& tile, UIGoalElement& goal) {
    const Ref<SceneObject> icon = goal.WantsIcon() && IsRunning() ? mObjectPool->GetObject() : nullptr;
    if (!icon) return false;
    const BlockData& block = tile.TileData();
    icon->FindBelow<Picture>(Inactive::Include)->SetSprite(IsBossBlock(block) ? kBossBadge : GoalIconOf(block));
    icon->SetWorldPosition(PuzzleBoardToUIScreenPoint(tile.Object().WorldPosition()));
    icon->Get<UIGoalMovement>().Movement({
        .goalPosition = goal.GetGoalPosition(),
        .extraSeconds = std::min(kSecondsApart * static_cast<float>(goal.IconsInFlight()), kLongestQueue),
        .whenArrived =
            [this, goal = Ref<UIGoalElement>(goal)] {
                if (!goal) return;
                goal->OnIconArrives();
                PlayArrival();
            },
        .whenOver = [icon] { PuzzlePoolExtension::ReturnOrDestroy(icon); },
    });
    goal.OnIconSetsOff();
    return true;
}

/// Icons that land soon after one another climb the scale. Those that land together share a note, since neighbours
/// on the scale clash.
void UIGoalPanel::PlayArrival() {
    const Clock& clock = Clock::Get();
    if (std::exchange(mLastArrival, clock.Frame()) == clock.Frame()) return;
    if (clock.Reached(mRunEnds)) mNote = 0;
    mRunEnds = clock.After(kSecondsOfOneRun, Time::Game);
    if (SoundManager::PlaySound(kArrivalSound, PopPitch(mNote))) mNote = std::min(mNote + 1, kHighestNote);
}

} // namespace game
