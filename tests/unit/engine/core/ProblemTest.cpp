/*
 * Checks that the text of a problem names its file and line once, whether they come from its
 * fields or already stand in the reason.
 */
#include "engine/core/Problem.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Problem, NamesAFileOnceWhenTheReasonDoesToo) {
    EXPECT_EQ((Problem{"7.level", 0, "7.level:3: too wide"}).ToString(), "7.level:3: too wide");
    EXPECT_EQ((Problem{"7.level", 3, "too wide"}).ToString(), "7.level:3: too wide");
}

} // namespace
} // namespace engine
