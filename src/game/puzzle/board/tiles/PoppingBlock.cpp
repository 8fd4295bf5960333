/*
 * Shows a block's picture swelling away after a delay, then swaps it for a burst of crumbs.
 */
#include "game/puzzle/board/tiles/PoppingBlock.h"

#include "engine/core/Describe.h"
#include "engine/render/ParticleSystem.h"
#include "game/frame/Motion.h"

namespace game {

DESCRIBE(PoppingBlock) {
    FIELD(mPicture);
    FIELD(mBurst);
}

void PoppingBlock::Begin(const Look& look) {
    // The burst is switched off first, so that it starts only when the picture has finished its
    // pop.
    mBurst->Object().SetActive(false);
    mBurst->SetColor(look.crumbs);
    mPicture->SetSprite(look.sprite);
    mPicture->SetOrder(look.order + 1);

    SceneObject& picture = mPicture->Object();
    picture.SetActive(true);
    picture.SetScale(look.scale);
    motion::Pop(picture).After(look.delay).Then([this] {
        mPicture->Object().SetActive(false);
        mBurst->Object().SetActive(true);
    });
}

} // namespace game
