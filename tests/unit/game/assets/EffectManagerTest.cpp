/*
 * These tests cover how the effect manager creates effects, pools them, gives them sound and ends
 * them. The fixture writes small tables and templates and reloads the content, so the rows are
 * known. An effect with a pool stays under the pool's object and goes back there when its time is
 * over; one without is made anew and hangs on the parent it was given. References turn empty at
 * the end of a life, even if the object itself is used again.
 */
#include "game/assets/EffectManager.h"

#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Assets.h"
#include "game/assets/AniEvent.h"
#include "game/assets/pools/PooledObject.h"
#include "game/frame/UIEvent.h"
#include "support/GameTest.h"

namespace game {
namespace {

// The values are the row indexes in the fixture's effect table. kSpark lasts 1.5 seconds, has a
// sound and a pool of 2; kLasting has no lifetime and no pool; kNoTemplate names a resource that
// does not exist.
enum Effect { kSpark = 1, kLasting, kNoTemplate, kForLobbyAndStage };

class EffectManagerTest : public GameTest {
protected:
    EffectManagerTest() {
        AddContent("templates/effects/spark.prefab", "<Object/>");
        AddContent("templates/characters/scene.prefab", R"(<Object active="false"/>)");
        AddContent("tables/effect.csv", "index,fxResource,bundle,lifeTime,fxSound,attach,animEvent,poolCount,fe,be\n"
                                        "1,spark,1,1.5,20006,0,0,2,0,0\n2,spark,1,0,0,0,0,0,0,0\n"
                                        "3,nothing,1,1,20006,0,0,1,0,0\n4,spark,1,0,0,0,0,0,1,1\n");
        AddContent("tables/skill_directing.csv",
                   "index,backgroundIndex,intervalTime,nextActionTime,closeTime,resourcePath\n7,0,0,0,0,scene\n");
        ReloadContent();
    }

    static EffectManager& Effects() { return *EffectManager::Instance(); }

    SceneObject& mWindow = SceneObject::Create("window");
};

TEST_F(EffectManagerTest, AnEffectSoundsAndLastsItsTimeInEachLife) {
    Effects().AddPool(kSpark);
    const Ref<SceneObject> lasting = Effects().GetPoolOrInstanceObject(kLasting, &mWindow);
    for (int life = 1; life <= 2; ++life) {
        const Ref<SceneObject> spark = Effects().GetPoolOrInstanceObject(kSpark, &mWindow);
        // The window was passed as parent, yet a pooled effect stays with its pool; the unpooled
        // one below does go under the window.
        EXPECT_EQ(spark->Parent(), &Effects().GetPool(kSpark)->Object());
        EXPECT_EQ(SilentSpeaker::Get().Count("ui/coin"), life);
        // 1.5 seconds are 90 ticks, so the effect must live through 89 and end with the next.
        Tick(89);
        EXPECT_TRUE(spark);
        Tick();
        EXPECT_FALSE(spark);
    }
    EXPECT_EQ(Effects().GetPool(kSpark)->GetPoolCount(), 2);
    EXPECT_EQ(lasting->Parent(), &mWindow);
}

TEST_F(EffectManagerTest, NothingIsReadWhenAnEffectIsFirstShown) {
    // Both files are spoiled after the fixture has loaded them, and Forget drops what the assets
    // keep. An effect that was read only when shown would now fail.
    AddContent("templates/effects/spark.prefab", "<Broken");
    AddContent("sound/ui/coin.ogg", "broken");
    Assets::Get().Forget();
    Effects().Clear(); // The lobby is entered.
    for (const int index : {kSpark, kForLobbyAndStage}) EXPECT_NE(Effects().GetPoolOrInstanceObject(index), nullptr);
    EXPECT_EQ(SilentSpeaker::Get().Count("ui/coin"), 1);
}

TEST_F(EffectManagerTest, WhatIsMissingGivesNothingAndNoSound) {
    Effects().AddPool(kNoTemplate);
    // The plus turns the enumerator into an int, as the list needs a single type. Rows 0 and 99 do
    // not exist; row 3 does and names a sound, which must stay silent without its effect.
    for (const int index : {0, +kNoTemplate, 99}) EXPECT_EQ(Effects().GetPoolOrInstanceObject(index), nullptr);
    EXPECT_TRUE(SilentSpeaker::Get().Starts().empty());
}

TEST_F(EffectManagerTest, APoolIsMadeOnceButAgainAfterItsWindowIsGone) {
    Effects().AddPool(mWindow, 3, kSpark);
    // The second request is ignored, size included: the pool keeps its 3 copies.
    Effects().AddPool(mWindow, 9, kSpark);
    EXPECT_EQ(Effects().GetPool(kSpark)->GetPoolCount(), 3);
    // The pool dies with the window it was added to, so the manager must notice that and make a
    // new one instead of using the old.
    mWindow.Destroy();
    Effects().AddPool(kSpark);
    const Ref<SceneObject> spark = Effects().GetPoolOrInstanceObject(kSpark);
    EXPECT_TRUE(PuzzlePoolExtension::IsPoolObject(spark));

    Effects().Clear();
    EXPECT_FALSE(spark);
    EXPECT_EQ(Effects().Object().Children().Count(), 0);
}

TEST_F(EffectManagerTest, AnEffectWithoutAPoolDoesNotComeBackWithItsBearer) {
    ObjectPool& pieces = mWindow.Add<ObjectPool>();
    pieces.Initialize(1, Prefab::FromText("<AniEvent/>"));
    SceneObject& piece = *pieces.GetObject();
    piece.Send("ShowEffectAttachParent", +kLasting);
    EXPECT_EQ(piece.Children().Count(), 1);
    pieces.ReturnObject(piece);
    // The pool holds one piece, so this is the same piece again. An effect left on it would show
    // up in its next life.
    EXPECT_EQ(pieces.GetObject()->Children().Count(), 0);
}

TEST_F(EffectManagerTest, ASkillSceneUndoesItsParentsScale) {
    mWindow.SetScale(2);
    const SceneObject* scene = Effects().CreateSkillEffectPrefab(7, &mWindow);
    ASSERT_TRUE(scene && scene->IsActive());
    // The parent's scale of 2 times 0.5 gives 1, so the scene appears in its own size. Its
    // template is inactive, so it must also have been switched on.
    EXPECT_EQ(scene->Scale(), Vec2(0.5f, 0.5f));
}

TEST_F(EffectManagerTest, AnimationsPlaceEffectsAndAskForShakes) {
    struct Board : Referable {
        void Shake(int index) { shaken = index; }
        int shaken = 0;
    } board;
    UIEvent::AddEvent<EventCameraShake, &Board::Shake>(board);
    Effects().AddPool(kSpark);
    mWindow.SetPosition({3, 4});
    mWindow.Add<EffectAniEvent>();
    mWindow.Send("CreateEffect", +kSpark);
    mWindow.Send("OnCameraShakeEvent", 2);

    // The effect lies under the manager's pool, not under the window, so only its world position
    // can match the window's.
    EXPECT_EQ(Effects().Object().FindBelow<PooledObject>(Inactive::Skip)->Object().WorldPosition(), Vec2(3, 4));
    EXPECT_EQ(board.shaken, 2);
}

} // namespace
} // namespace game
