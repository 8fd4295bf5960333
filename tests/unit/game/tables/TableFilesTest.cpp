/*
 * Checks the descriptions of table rows rather than any CSV text. One test provokes the stop that
 * follows when a described record has a member without a field; the other follows the references
 * of the listed tables to their target columns.
 */
#include "game/tables/TableFiles.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct ForgetfulRow {
    int index = 0;
    std::vector<int> forgotten;

    DESCRIBED(ForgetfulRow);
};

DESCRIBE(ForgetfulRow) {
    FIELD(index);
}

TEST(TableFilesDeathTest, AMemberWithoutItsFieldStopsTheProgram) {
    // The threadsafe style runs the test binary anew for the dying child, so threads of the parent
    // cannot disturb it.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_DEATH(KindOf<ForgetfulRow>(), "ForgetfulRow is a plain record");
}

TEST(TableFiles, EveryReferenceLeadsToAColumnThatExists) {
    const auto isTable = [](const TypeInfo* type) {
        return std::ranges::any_of(AllTableFiles(), [type](const TableFile& file) { return file.kind.type == type; });
    };
    for (const TableFile& file : AllTableFiles()) {
        // A file with a record names that record's fields in its rows, so the record's fields are
        // checked here instead of the row's.
        const TypeInfo& type = file.record ? *file.record : *file.kind.type;
        for (const Field& field : type.fields) {
            SCOPED_TRACE(fmt::format("{}.{}", type.name, field.name));
            const Meaning meaning = MeaningOf(field);
            if (meaning.refers == Refers::Row) {
                ASSERT_TRUE(isTable(FindType(meaning.place)));
                EXPECT_TRUE(FindType(meaning.place)->FindField(meaning.column));
            } else if (!meaning.column.empty()) { // A price or an amount.
                ASSERT_TRUE(type.FindField(meaning.column));
                EXPECT_EQ(MeaningOf(*type.FindField(meaning.column)).place, "ItemTable");
            }
        }
    }
}

} // namespace
} // namespace game
