/*
 * Runs the project's shell function run_tests on a made-up test program and compares all that is
 * printed. The script writes that program into a temporary folder, starts run_tests in the
 * background and waits until it tells of 1 of 2 tests. Then it does what the caller asked for: let
 * the second test finish, or end the run.
 */
#include "content/Process.h"
#include "engine/core/Files.h"
#include "game/packages/Folders.h"

#include <gtest/gtest.h>

namespace {

/// What ./test prints for a small program, whose second test waits for the file "go". This happens once the first has
/// run.
std::string RunSmallTests(std::string_view then) {
    // In the script, $1 is this folder, $2 the project and $3 the action.
    const engine::TemporaryFolder folder;
    const auto printed = content::RunProgram({"timeout", "60", "bash", "--norc", "-euo", "pipefail", "-c", R"(
cd "$1"
project=$PWD
mkdir -p build/default
cat >build/default/tests <<'END'
#!/bin/bash
[ "${2:-}" != --gtest_list_tests ] || exec printf 'Small.\n  First\n  Second\n'
[ $GTEST_SHARD_INDEX = 0 ] || exit 0
echo $$ >process
echo "passed Small.First"
until [ -e go ]; do sleep 0.01; done
echo "passed Small.Second"
END
chmod +x build/default/tests
source "$2/tools/setup/build.sh"
source "$2/tools/check/checks.sh"
read() { builtin read -rt 0.1; }
(run_tests default 2>told) &
until grep -qs "1 of 2" told; do sleep 0.01; done
eval "$3"
wait $! || echo "It has failed."
until ! kill -0 $(cat process); do sleep 0.01; done 2>/dev/null
head -n 1 told)",
                                              "", folder.Where(), game::ProjectFolder(), std::string(then)});
    return printed ? *printed : printed.Reason();
}

TEST(RunTestsTest, TellsHowFarItIsAndLeavesNothingRunningWhenItIsEnded) {
    EXPECT_EQ(RunSmallTests("touch go"), "2 passed, 0 failed\nTests to run: 2\n");
    // The script goes on only when the process noted by the test program is gone, so one left
    // running would last until the timeout and spoil the output.
    EXPECT_EQ(RunSmallTests("kill $!"), "It has failed.\nTests to run: 2\n");
}

} // namespace
