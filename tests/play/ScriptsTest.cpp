// Each file in tests/play/scripts is a test: it passes when it plays to its end and the game logs no error.

#include "engine/core/Assets.h"
#include "game/frame/DLogger.h"
#include "game/packages/Folders.h"
#include "play/Playthrough.h"
#include "play/Steps.h"
#include "support/NoErrors.h"

namespace play {
namespace {

using namespace engine;

const FolderSource kScripts(game::ProjectFolder() / "tests/play/scripts");

std::vector<std::string> ScriptNames() {
    std::vector<std::string> names = kScripts.List("");
    std::ranges::sort(names);
    return names;
}

class Scripts : public testing::TestWithParam<std::string> {};

TEST_P(Scripts, Play) {
    const NoErrors noErrors;
    const Result<std::string> script = kScripts.Read(GetParam());
    ASSERT_TRUE(script) << script.Reason();
    Options options;
    ASSERT_TRUE(options.ReadHeading(*script));
    const auto playthrough = Playthrough::Begin(options);
    ASSERT_TRUE(playthrough) << playthrough.Reason();
    game::DLogger::ShowDebugLines(true); // Some tell of errors.
    EXPECT_TRUE(PlaySteps(**playthrough, GetParam(), *script));
}

INSTANTIATE_TEST_SUITE_P(, Scripts, testing::ValuesIn(ScriptNames()),
                         [](const auto& each) { return Path(each.param).stem().string(); });

} // namespace
} // namespace play
