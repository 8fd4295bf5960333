/*
 * Covers how PoolController takes objects back, destroys them and looks up originals by number.
 * The first test holds Links, which turn empty once their object is destroyed.
 */
#include "game/frame/spare/PoolController.h"

#include "support/EngineTest.h"

namespace game {
namespace {

class PoolControllerTest : public EngineTest {
protected:
    PoolController mPools{SceneObject::Create("effects")};
};

TEST_F(PoolControllerTest, TakesBackWhatIsNamedLikeAPoolAndDestroysFreeAndUsedAlike) {
    const Link<SceneObject> used = SceneObject::Create("12a");
    const Link<SceneObject> free = SceneObject::Create("12");
    mPools.AddPool(12, *used);
    EXPECT_EQ(used, mPools.GetPoolUse(12));
    // An object goes back by its name: 12a is no pool number, so it stays active though it came
    // from pool 12.
    mPools.Collect(*used);
    mPools.Collect(*free);
    EXPECT_TRUE(used->IsActive());
    EXPECT_FALSE(free->IsActive());

    mPools.AllDestoryObject();
    EXPECT_FALSE(used || free);
}

TEST_F(PoolControllerTest, ForgetsAnOriginalThatWasDestroyed) {
    SceneObject& first = SceneObject::Create("first");
    SceneObject& second = SceneObject::Create("second");
    mPools.AddResource(1, &first);
    // The number is taken, so second is not kept and doesn't step in when first is destroyed.
    mPools.AddResource(1, &second);
    first.Destroy();
    EXPECT_EQ(mPools.GetResource(1), nullptr);
    mPools.AddResource(1, &second);
    EXPECT_EQ(mPools.GetResource(1), &second);
}

} // namespace
} // namespace game
