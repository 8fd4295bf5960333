/*
 * These tests follow copies out of an object pool and back. A pool hands out more copies than its
 * size when asked and later shrinks to that size. A returned copy is reset and its old references
 * turn empty, so a former user cannot touch its next life. Pools, copies and the objects hanging
 * on them may go in different orders, and the last tests check that nothing is lost or handed out
 * dead.
 */
#include "game/assets/pools/ObjectPool.h"

#include "game/assets/pools/PooledObject.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using PuzzlePoolExtension::ReturnOrDestroy;

class ObjectPoolTest : public EngineTest {
protected:
    static ObjectPool& MakePool(int size) {
        ObjectPool& pool = SceneObject::Create("pool").Add<ObjectPool>();
        pool.Initialize(size, Prefab::FromText(R"(<Object><Object name="hand"/></Object>)"));
        return pool;
    }
};

TEST_F(ObjectPoolTest, GrowsInABurstAndShrinksBack) {
    ObjectPool& pool = MakePool(3);
    std::vector<Ref<SceneObject>> taken;
    for (int count = 0; count < 5; ++count) taken.emplace_back(pool.GetObject());
    EXPECT_EQ(pool.Object().Children().Count(), 5);

    for (const Ref<SceneObject> copy : taken) ReturnOrDestroy(copy);
    // The references are empty at once, while the two surplus copies only have to be gone after
    // the ticks below.
    for (const Ref<SceneObject> copy : taken) EXPECT_FALSE(copy);
    TickFor(0.2f);
    EXPECT_EQ(pool.GetPoolCount(), 3);
    EXPECT_EQ(pool.Object().Children().Count(), 3);
}

TEST_F(ObjectPoolTest, ACopyGoesHomeOnceAndComesOutAsNew) {
    ObjectPool& home = MakePool(1);
    ObjectPool& other = MakePool(1);
    SceneObject& copy = *home.GetObject();
    const Ref<SceneObject> firstLife = copy;
    copy.SetParent(&other.Object(), Placement::Reset);
    copy.SetPosition({3, 4});
    copy.SetScale(2);
    other.ReturnObject(copy);
    // The copy is returned twice, first through a pool it does not belong to. If that listed it
    // twice, the last line of this test would get the same object again.
    home.ReturnObject(copy);

    EXPECT_EQ(home.GetObject(), &copy);
    EXPECT_EQ(copy.Parent(), &home.Object());
    EXPECT_EQ(copy.Position(), Vec2());
    EXPECT_EQ(copy.Scale(), Vec2(1, 1));
    ReturnOrDestroy(firstLife);
    EXPECT_TRUE(copy.IsActive()) << "its former user has no say any more";
    EXPECT_NE(home.GetObject(), &copy);
}

TEST_F(ObjectPoolTest, WhatLeavesFirstGivesBackWhatHangsOnIt) {
    ObjectPool& pieces = MakePool(1);
    ObjectPool& sparks = MakePool(1);
    SceneObject& piece = *pieces.GetObject();
    SceneObject* hand = piece.FindChild("hand", Depth::Children);
    for (int count = 0; count < 2; ++count) sparks.GetObject()->SetParent(hand, Placement::Reset);
    // This one comes from no pool, so it is destroyed. It is still meant to be on its way out when
    // the reset below goes through the hand's children.
    ReturnOrDestroy(SceneObject::Create("about to be destroyed", hand));

    pieces.Reset();
    EXPECT_EQ(pieces.GetPoolCount(), 1);
    // Two sparks were out, but the pool's size is 1, so only one is kept.
    EXPECT_EQ(sparks.GetPoolCount(), 1);
    EXPECT_EQ(hand->Children().Count(), 0);
}

TEST_F(ObjectPoolTest, OutlivesItsCopiesAndTheyOutliveIt) {
    ObjectPool& pool = MakePool(2);
    // The pool's copies are destroyed behind its back; it must hand out a living one all the same.
    pool.Object().DestroyChildren();
    SceneObject* copy = pool.GetObject();
    ASSERT_TRUE(copy && !copy->IsDestroyed());

    // Moved out from under the pool, so that it survives the pool's destruction.
    copy->SetParent(nullptr, Placement::Reset);
    const Link<SceneObject> stray = copy;
    pool.Clear(ObjectPool::Template::Drop);
    // With the template dropped and no copies left, the pool has nothing to make a new one from.
    EXPECT_EQ(pool.GetObject(), nullptr);
    pool.Object().Destroy();
    // There is no pool to go home to any more, so the copy must be destroyed instead.
    ReturnOrDestroy(copy);
    TickFor(0.2f);
    EXPECT_FALSE(stray);
}

} // namespace
} // namespace game
