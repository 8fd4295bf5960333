#include "game/patch/PatchManager.h"

#include "engine/scene/SceneObject.h"
#include "engine/text/Fonts.h"
#include "game/frame/GameConfiguration.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/ResourcesManager.h"
#include "support/EngineTest.h"
#include "support/ScriptedServer.h"
#include "support/Zip.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

TemporaryFolder gPage;

/// The game in a browser: its folder holds the list of the packages, and a small one that stands in for the fonts.
class PageTest : public EngineTest {
protected:
    PageTest() : EngineTest({.contentFolders = {gPage.Where()}, .playerFolder = gPage / "player"}) {
        BundleManifest manifest{.mBundleVersion = "1.2.3"};
        for (const std::string name : {"levels", "fonts"}) {
            const std::string zip = MakeZip({{name + "/x.txt", "all of " + name}});
            server->pages["http://loft/built-in/" + name] = zip;
            manifest.Add(name, zip);
        }
        std::filesystem::remove_all(gPage / "player/caches");
        EXPECT_TRUE(WriteFile(gPage / GameConfiguration::kFile, "{}"));
        EXPECT_TRUE(WriteFile(gPage / "fonts/roles.txt", ""));
        EXPECT_TRUE(WriteFile(gPage / "assetbundles/version.txt", manifest.ToText()));
        EXPECT_TRUE(WriteFile(gPage / "assetbundles/fonts", MakeZip({{"fonts/x.txt", "few letters"}})));
        Network::Get().Install(server);
        AssetBundleManager::Instance()->Initialize(PackageForm::Zips);
        AssetBundleManager::Instance()->LoadFileAssetBundle("fonts");
        PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/");
    }

    /// As the patch scene does.
    static Routine Patch() {
        PatchManager& patch = *PatchManager::Instance();
        co_await patch.PatchChecksumProcess();
        co_await patch.PatchAssetDownloadProcess();
        co_await patch.PatchAssetPreloadProcess();
    }

    static void StartPatch() { SceneObject::Create("patch").Add<Component>().StartRoutine(Patch()); }

    std::string TextsAfterAPatch() {
        StartPatch();
        EXPECT_TRUE(TickUntil([] { return PatchManager::Instance()->IsPreloaded(); }));
        return ResourcesManager::LoadText("levels/x.txt", Origin::Package).value_or("none") + ", " +
               ResourcesManager::LoadText("fonts/x.txt", Origin::Package).value_or("none");
    }

    std::shared_ptr<ScriptedServer> server = std::make_shared<ScriptedServer>();
};

TEST_F(PageTest, FetchesWhatShipsWithTheGameOnceAndWithoutASession) {
    EXPECT_EQ(ResourcesManager::LoadText("fonts/x.txt", Origin::Package), "few letters");
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_EQ(server->fetched.size(), 2u);
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_EQ(server->fetched.size(), 2u);
}

TEST_F(PageTest, FetchesTheFontsOnceThoughALetterIsMissingBeforeThePatch) {
    Fonts::Get().onMissingLetter();
    Fonts::Get().onMissingLetter();
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_THAT(server->fetched, ElementsAre("http://loft/built-in/fonts", "http://loft/built-in/levels"));
}

TEST_F(PageTest, KnowsThatTheServerHasANewerGame) {
    server->pages["http://loft/built-in/levels"] = "newer levels";
    StartPatch();
    EXPECT_TRUE(TickUntil([] { return PatchManager::Instance()->Trouble() == PatchTrouble::Program; }));
}

TEST_F(PageTest, TakesAnEmptyAnswerForALostConnection) {
    server->pages["http://loft/built-in/levels"] = "";
    StartPatch();
    EXPECT_TRUE(TickUntil([] { return PatchManager::Instance()->Trouble() == PatchTrouble::Connection; }));
}

} // namespace
} // namespace game
