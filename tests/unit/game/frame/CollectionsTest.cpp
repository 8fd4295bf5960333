/*
 * Checks the guarded list helpers, the random pickers and the object pool by their results. The
 * list cases change one list step by step, so each expected value builds on the one before. The
 * random cases use a fixed seed and therefore give the same outcome on each run.
 */
#include "game/frame/Collections.h"

#include "engine/core/Ref.h"
#include "game/frame/PoolList.h"
#include "game/frame/spare/CollectionExtras.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using Ints = std::vector<int>;

TEST(Collections, GuardedChangesTouchOnlyWhatTheyShould) {
    Ints list{2};
    // The 2 is already there, and the second 1 meets the first one just added, so 1 and 0 are
    // appended.
    AddRangeNotContains(list, Ints{1, 1, 2, 0});
    EXPECT_EQ(list, (Ints{2, 1, 0}));
    // Source and target are the same list, which becomes {2, 1, 0, 2, 1, 0}. The helper must not
    // trip over a source that grows while it is read.
    AddRangeIfNotNull(list, list);
    // Each entry takes out one occurrence, the first: one 2 and two zeros go, and the 9 finds
    // nothing.
    RemoveRange(list, Ints{2, 0, 0, 9});
    EXPECT_EQ(list, (Ints{1, 2, 1}));
    EXPECT_EQ(GetIndexOf(list, 1), 0);

    // Two values from index 2 would run past the end of three, and index 4 lies outside even for
    // an empty range. A negative start counts as 0.
    EXPECT_FALSE(SetRangeItem(list, 2, Ints{7, 8}));
    EXPECT_FALSE(SetRangeItem(list, 4, Ints{}));
    EXPECT_TRUE(SetRangeItem(list, -5, Ints{7}));
    EXPECT_EQ(list, (Ints{7, 2, 1}));
}

TEST(Collections, AHandleWhoseTargetIsGoneCountsAsNull) {
    std::optional<Referable> thing(std::in_place);
    const Ref<Referable> handle = *thing;
    std::vector<Ref<Referable>> list;
    EXPECT_TRUE(AddNotNull(list, handle));
    thing.reset();
    EXPECT_FALSE(AddNotNull(list, handle));
}

TEST(Collections, PicksFromNothingDrawNothing) {
    Random random(1);
    Ints one{5};
    EXPECT_EQ(GetRandomItem(Ints{}, random), 0);
    EXPECT_EQ(GetRandomWithoutItem(one, 5, random), 0);
    ShuffleRandom(one, random);
    // Equal next numbers from equal seeds prove that none of the calls above drew one.
    EXPECT_EQ(random.Next(), Random(1).Next());
    // With nothing but the excluded value to choose from, the pick still ends and returns it.
    EXPECT_EQ(GetRandomWithoutItem(Ints{5, 5}, 5, random), 5);
}

TEST(Collections, ShufflingGivesEveryOrderEquallyOften) {
    Random random(1);
    std::map<Ints, int> counts;
    for (int round = 0; round < 6000; ++round) {
        Ints list{1, 2, 3};
        ShuffleRandom(list, random);
        ++counts[list];
    }
    EXPECT_EQ(counts.size(), 6);
    // 6000 rounds over 6 orders give 1000 each. The standard deviation is about 29, so 90 allows
    // roughly three of them.
    for (const int count : ToValArray(counts)) EXPECT_NEAR(count, 1000, 90);
}

TEST(PoolList, HandsOutTheLongestFreeAndTakesEachBackOnce) {
    int a = 0, b = 0;
    PoolList<int*> pool;
    pool.Add(&a);
    pool.Collect(&b);
    EXPECT_EQ(pool.Use(), &a);
    EXPECT_TRUE(pool.IsUsed(&a));
    pool.Collect(&a);
    // A second return must change nothing, or the pool would hand out the same pointer twice
    // below.
    pool.Collect(&a);
    EXPECT_FALSE(pool.IsUsed(&a));
    EXPECT_EQ(pool.GetAvailableObject(2), nullptr);
    EXPECT_EQ(pool.GetAvailableObject(-1), nullptr);
    EXPECT_EQ(pool.Use(), &b);
    EXPECT_EQ(pool.Use(), &a);
    EXPECT_EQ(pool.Use(), nullptr);
}

} // namespace
} // namespace game
