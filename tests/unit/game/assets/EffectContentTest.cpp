/*
 * Plays the effects of the real table one by one for their row's lifetime and checks that no
 * particle system without a loop is still alive then, as it would be cut off in view. Rows without
 * a lifetime or a template are passed over.
 */
#include "engine/core/Assets.h"
#include "engine/render/ParticleSystem.h"
#include "game/assets/EffectManager.h"
#include "game/tables/rows/EffectRows.h"
#include "support/GameTest.h"

namespace game {
namespace {

using EffectContentTest = GameTest;

TEST_F(EffectContentTest, NoRowEndsItsEffectWhileParticlesStillFly) {
    int shown = 0;
    for (const RowRef<EffectTable> row : TableStore::Rows<EffectTable>()) {
        if (row->lifeTime <= 0 || !Assets::Get().Has("templates/effects/" + row->fxResource + ".prefab")) continue;
        SceneObject* effect = EffectManager::Instance()->CreateInstance(row->index, nullptr);
        ASSERT_NE(effect, nullptr) << row->fxResource;
        TickFor(row->lifeTime);
        effect->ForEachBelow<ParticleSystem>(Inactive::Skip, [&row](const ParticleSystem& system) {
            EXPECT_TRUE(system.loop || !system.IsAlive(Subsystems::Skip))
                << row->fxResource << ": " << system.Object().Name();
        });
        effect->Destroy();
        ++shown;
    }
    // Without this the test would also pass if every row were skipped.
    EXPECT_GT(shown, 0);
}

} // namespace
} // namespace game
