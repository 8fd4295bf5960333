/*
 * Starts the engine with the packed folders declared as such but no package present, and loads the
 * common and built-in templates. This shows that the first windows can be built before a download.
 */
#include "engine/core/Assets.h"
#include "engine/scene/Prefab.h"
#include "game/packages/Folders.h"
#include "game/packages/ResourcesManager.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using namespace engine;

/// The first start, before anything has been downloaded.
class BuiltInTemplatesTest : public EngineTest {
protected:
    BuiltInTemplatesTest() : EngineTest(WithoutPackages()) {}

    // Static, because the base class needs the options before this object exists.
    static EngineOptions WithoutPackages() {
        EngineOptions options = HeadlessOptions();
        options.packedFolders = PackedFolders();
        return options;
    }
};

TEST_F(BuiltInTemplatesTest, TheKitAndTheBuiltInWindowsNeedNoPackage) {
    Assets& assets = Assets::Get();
    ASSERT_TRUE(assets.List("templates/ui/", ".prefab").empty());
    const std::vector<std::string> kit = assets.List("templates/common/", ".prefab");
    const std::vector<std::string> windows = assets.List("builtin/templates/ui/", ".prefab");
    // With an empty list the loops below would pass without loading anything.
    ASSERT_FALSE(kit.empty() || windows.empty());

    for (const Path file : kit) EXPECT_TRUE(assets.Load<Prefab>("common/" + file.stem().string())) << file;
    for (const Path file : windows) {
        // Turns "builtin/templates/ui/a/b.prefab" into "ui/prefabs/a/b.prefab", the form in which
        // the manager is asked for it.
        const Path path = "ui/prefabs" / file.lexically_relative("builtin/templates/ui");
        EXPECT_TRUE(ResourcesManager::Load<Prefab>(path.string(), Origin::BuiltIn)) << file;
    }
}

} // namespace
} // namespace game
