/*
 * Lets the windows' camera draw the board while at least one guard lives. The constructor adds the
 * board's layers and moves the windows' root to the board camera; the last destructor undoes both.
 * The count and the old position are shared by all guards.
 */
#include "game/stage/screen/BoardAmongWindows.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRoot.h"
#include "game/frame/Layers.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {
namespace {

int gLiving = 0;
/// Where the windows' root has stood before.
Vec2 gHome;

LayerMask BoardLayers() {
    LayerMask layers;
    for (const Layer layer :
         {kPuzzleBlockLayer, kPuzzleTileLayer, kPuzzleFxLayer, kPuzzleChainLayer, kPuzzleBoardLayer})
        layers = layers.With(layer);
    return layers;
}

} // namespace

BoardAmongWindows::BoardAmongWindows() {
    const UIRoot& root = UIRoot::Get();
    // Only the first guard notes the position: a later one would note the place to which the root
    // has already been moved.
    if (gLiving++ == 0) gHome = root.Object().WorldPosition();
    root.GetCamera().SetLayers(root.GetCamera().Layers().With(BoardLayers()));
    if (PuzzleCamera::Instance()) root.Object().SetWorldPosition(PuzzleCamera::GetPosition());
}

BoardAmongWindows::~BoardAmongWindows() {
    const UIRoot* root = UIRoot::Find();
    // The count goes down even if the root is gone, so that the next guard starts from 0.
    if (--gLiving > 0 || !root) return;
    root->GetCamera().SetLayers(root->GetCamera().Layers().Without(BoardLayers()));
    root->Object().SetWorldPosition(gHome);
}

} // namespace game
