/*
 * Stores 3000 rows in an AnyTable and compares it with a std::map and a vector filled alongside.
 * The map holds the latest line of each key, the vector the order in which keys first came up.
 */
#include "game/tables/Table.h"

#include "engine/core/Random.h"

#include <gtest/gtest.h>

#include <limits>
#include <map>

namespace game {
namespace {

TEST(AnyTable, FindsTheLatestRowOfEachKeyInTheOrderOfTheirFirstOnes) {
    Random random(1);
    std::map<int, int> lineOf;
    std::vector<int> order;
    AnyTable table;
    for (int line = 1; line <= 3000; ++line) {
        // Neighbours, long steps and ends of the range.
        const int key = line % 3 == 0   ? random.Range(-500, 500)
                        : line % 3 == 1 ? random.Range(0, 900) << 16
                                        : std::numeric_limits<int>::max() - random.Range(0, 500);
        // Must run before lineOf takes the key, or no key would ever count as new.
        if (!lineOf.contains(key)) order.push_back(key);
        lineOf[key] = line;
        table.Store({key, line, MakeRow<int>(line)});
    }
    ASSERT_EQ(table.Count(), std::ssize(order));
    for (size_t i = 0; i < order.size(); ++i) {
        const AnyTable::Entry* entry = table.FindEntry(order[i]);
        ASSERT_EQ(entry, &table.Entries()[i]);
        EXPECT_EQ(entry->line, lineOf[order[i]]);
        EXPECT_EQ(*static_cast<const int*>(table.FindRow(order[i])), entry->line);
    }
    // None of these can be drawn: 1 << 15 is no multiple of 1 << 16, and 900 lies above the small
    // keys.
    for (const int missing : {-501, 900, 1 << 15}) EXPECT_EQ(table.FindRow(missing), nullptr);
}

} // namespace
} // namespace game
