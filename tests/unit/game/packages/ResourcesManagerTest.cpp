/*
 * Tests loading by path from opened packages and from built-in content, along with the object
 * factory, cache paths and JSON files. A path such as ui/prefabs/note.prefab leads to
 * templates/ui/Note.prefab, whatever the letter case and with or without the extension. Packages
 * must be opened or registered beforehand, for a lookup opens none itself. Loaded assets stay
 * cached until Release() or UnloadUnusedSceneAssets() lets them go.
 */
#include "game/packages/ResourcesManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Describe.h"
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Prefab.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/FileUtils.h"
#include "game/packages/Package.h"
#include "game/packages/ResourceUtils.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/tables/csv/TableSource.h"
#include "support/EngineTest.h"
#include "support/LogLines.h"
#include "support/Zip.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace ResourcesManager;

struct JsonNote {
    std::string text;
    DESCRIBED(JsonNote);
};

DESCRIBE(JsonNote) {
    FIELD(text);
}

class ResourcesManagerTest : public EngineTest {
protected:
    static AssetBundleManager& Packages() { return *AssetBundleManager::Instance(); }

    void OpenZip(std::string_view name, const std::vector<ZipEntry>& entries) {
        ASSERT_TRUE(WriteFile(mZips / name, MakeZip(entries)));
        Packages().Register(name, *Package::OpenFile(mZips / name));
    }

    TemporaryFolder mZips;
};

TEST_F(ResourcesManagerTest, NothingOpensOnDemand) {
    AddContent("levels/Some.json", "one");
    EXPECT_EQ(LoadText("levels/Some.json", Origin::Package), std::nullopt);
    Packages().LoadFileAssetBundle("levels");
    EXPECT_EQ(LoadText("LEVELS/some.JSON", Origin::Package), "one");
    // A changed file shows without opening the package again, so the text can't come from an old
    // copy.
    AddContent("levels/Some.json", "two");
    EXPECT_EQ(LoadText("levels/Some.json", Origin::Package), "two");
    EXPECT_EQ(LoadText("", Origin::Package), std::nullopt);
}

TEST_F(ResourcesManagerTest, TheEngineAndTheTablesGetTheSameAssetFromAZip) {
    OpenZip("uiprefabs", {{"templates/ui/Note.prefab", "<Object name='note'/>"}});
    const Asset<Prefab> note = LoadBundle<Prefab>("ui/prefabs/note.prefab");
    ASSERT_TRUE(note);
    // Equal pointers show that the engine's short path and the tables' longer one lead to a single
    // cached object. The type has to fit as well, and LoadResource() does not find what only a
    // package holds.
    EXPECT_EQ(note, Assets::Get().Load<Prefab>("ui/Note"));
    EXPECT_EQ(note, LoadBundle<Prefab>("ui/prefabs/NOTE"));
    EXPECT_FALSE(LoadBundle<AudioClip>("ui/prefabs/note.prefab"));
    EXPECT_FALSE(LoadResource<Prefab>("ui/prefabs/Note.prefab"));
}

TEST_F(ResourcesManagerTest, TheFirstPackageKeepsAPath) {
    OpenZip("first", {{"levels/x.json", "first"}});
    OpenZip("second", {{"levels/x.json", "second"}, {"levels/y.json", "second"}});
    EXPECT_EQ(LoadText("levels/x.json", Origin::Package), "first");
    EXPECT_EQ(LoadText("levels/y.json", Origin::Package), "second");
}

TEST_F(ResourcesManagerTest, ReleaseKeepsTheFontsAndWhatIsInUse) {
    OpenZip("fonts", {{"fonts/x.txt", "x"}});
    OpenZip("tiles", {{"templates/tiles/x.prefab", "<Object name='old'/>"}});
    const Asset<Prefab> held = LoadBundle<Prefab>("tiles/prefabs/x.prefab");
    Packages().Release();
    EXPECT_EQ(LoadText("fonts/x.txt", Origin::Package), "x");
    EXPECT_FALSE(LoadBundle<Prefab>("tiles/prefabs/x.prefab"));

    // Release() also dropped the cached prefab, or the next load would return the old one under
    // the same path. The held pointer keeps its own object alive and unchanged.
    OpenZip("tiles", {{"templates/tiles/x.prefab", "<Object name='patched'/>"}});
    EXPECT_EQ(LoadBundle<Prefab>("tiles/prefabs/x.prefab")->Prototype().Name(), "patched");
    EXPECT_EQ(held->Prototype().Name(), "old");
}

TEST_F(ResourcesManagerTest, BuiltInContentNeedsNoPackageAndOnlyCachedLoadsComplain) {
    AddContent("builtin/templates/ui/spinner.prefab", "<Object/>");
    AddContent("builtin/notes.json", "{}");
    EXPECT_TRUE(LoadCache<Prefab>("ui/prefabs/spinner", Origin::BuiltIn));
    // The extension asked for does not matter here: notes.csv finds notes.json.
    EXPECT_EQ(LoadText("notes.csv", Origin::BuiltIn), "{}");
    EXPECT_EQ(LoadResource<AudioClip>("sounds/ui/click.ogg"), Assets::Get().Load<AudioClip>("ui/click"));

    LogLines log;
    EXPECT_FALSE(Load<Prefab>("ui/prefabs/gone.prefab", Origin::BuiltIn));
    EXPECT_FALSE(LoadCache<Prefab>("ui/prefabs/gone.prefab", Origin::Package));
    EXPECT_FALSE(LoadCache<Prefab>("ui/prefabs/gone.prefab", Origin::BuiltIn));
    // ElementsAre() with one matcher demands exactly one line for the three failed loads; it names
    // the path without its extension.
    EXPECT_THAT(log.Take(),
                testing::ElementsAre(testing::HasSubstr("GetAsset() : [ui/prefabs/gone] 리소스 로딩 에러!")));
}

TEST_F(ResourcesManagerTest, UnloadingFreesOnlyWhatNobodyHolds) {
    const Asset<AudioClip> held = LoadResource<AudioClip>("sounds/ui/click");
    // A weak pointer doesn't keep the clip alive, so the next check proves that the cache still
    // holds it after the load's temporary pointer is gone.
    const std::weak_ptr unused = LoadResource<AudioClip>("sounds/ui/coin");
    ASSERT_FALSE(unused.expired());
    UnloadUnusedSceneAssets().Finish();
    EXPECT_TRUE(unused.expired());
    EXPECT_EQ(held, LoadResource<AudioClip>("sounds/ui/click"));
}

TEST_F(ResourcesManagerTest, TheFactoryResetsThePlaceAndDestroysLater) {
    using namespace SceneObjectFactory;
    AddContent("builtin/thing.prefab", "<Object pos='5,6' scale='2'/>");
    SceneObject& parent = SceneObject::Create("parent");
    EXPECT_EQ(CreateObject("tiles/prefabs/gone.prefab", Origin::Package, &parent), nullptr);

    const Ref<SceneObject> child = CreateObject("thing", Origin::BuiltIn, &parent);
    const Ref<SceneObject> root = CreateObject("thing", Origin::BuiltIn, nullptr);
    // Under a parent both place and scale are reset, without one only the place: the prefab's 5,6
    // becomes 0,0 in both, but the root keeps its scale of 2.
    EXPECT_EQ(child->ToWorld().origin, Vec2());
    EXPECT_EQ(child->Scale(), Vec2(1, 1));
    EXPECT_EQ(root->Position(), Vec2());
    EXPECT_EQ(root->Scale(), Vec2(2, 2));

    // Without further arguments the object is hidden at once and destroyed a little later, so it
    // outlives two ticks but not another 0.1. With 0 and Meanwhile::Shown it stays active until it
    // goes, within those two ticks.
    DestroyObejct(child.Get());
    DestroyObejct(root.Get(), 0, Meanwhile::Shown);
    EXPECT_FALSE(child->IsActive());
    EXPECT_TRUE(root->IsActive());
    Tick(2);
    EXPECT_TRUE(child);
    EXPECT_FALSE(root);
    TickFor(0.1f);
    EXPECT_FALSE(child);
}

TEST_F(ResourcesManagerTest, NoCachePathLeavesThePlayersFolder) {
    EXPECT_EQ(ResourceUtils::ToCacheAssetsPath(""), GetEngine().PlayerFolder());
    // Two dots inside a name don't climb, so a..b is an ordinary name. An empty Path means
    // refusal, while an empty input means the folder itself.
    EXPECT_EQ(ResourceUtils::ToCacheAssetsPath("cache/a..b"), GetEngine().PlayerFolder() / "cache/a..b");
    EXPECT_EQ(ResourceUtils::ToCacheAssetsPath("cache/../../x"), Path());
    EXPECT_EQ(ResourceUtils::ToCacheAssetsPath("/etc/x"), Path());
}

TEST_F(ResourcesManagerTest, AJsonFileIsMissingOrBrokenOrRead) {
    Packages().LoadFileAssetBundle("levels");
    // UTF-16 text, low byte first, after its two-byte mark: 5C D5 is U+D55C, 한. The length of 26,
    // two bytes for the mark and twelve characters of two, must be given because a plain C string
    // would end at the first zero byte.
    AddContent("levels/good.json", std::string("\xFF\xFE{\0\"\0t\0e\0x\0t\0\"\0:\0\"\0\x5C\xD5\"\0}\0", 26));
    AddContent("levels/bad.json", "{\n\"text\": 5}");
    EXPECT_EQ((*FileUtils::LoadJsonFile<JsonNote>("levels/good.json"))->text, "한");
    // A missing file is no error: the result holds an empty optional, whereas a broken file gives
    // a failure that names the file, line and field.
    EXPECT_FALSE(FileUtils::LoadJsonFile<JsonNote>("levels/gone.json")->has_value());
    EXPECT_EQ(FileUtils::LoadJsonFile<JsonNote>("levels/bad.json").Reason(),
              "levels/bad.json:2: text: this must be a text.");

    AddContent("levels/list.json", R"([{"text": "a"}, {"text": "b"}])");
    EXPECT_EQ((*FileUtils::LoadJsonFile<std::vector<JsonNote>>("levels/list.json"))->at(1).text, "b");
}

TEST_F(ResourcesManagerTest, ServesSpritesMaterialsShadersAndAllOfTiles) {
    EXPECT_TRUE(LoadBundle<Sprite>("tiles/sprites/block_red.png"));
    EXPECT_FALSE(LoadBundle<Sprite>("tiles/sprites/block_plaid.png"));
    EXPECT_TRUE(LoadResource<Material>("materials/bright.mat"));
    EXPECT_TRUE(LoadResource<Shader>("Grey"));
    OpenZip("tiles", {{"templates/tiles/notes/a.txt", "hello"}});
    EXPECT_EQ(LoadText("tiles/notes/a.txt", Origin::Package), "hello");
}

TEST_F(ResourcesManagerTest, APackagesTableIsFoundInAnyLetterCase) {
    OpenZip("tables", {{"tables/odd_fe.csv", "rows"}});
    EXPECT_EQ(ReadTableFile(TableSource::Package, "tables/odd_FE.csv"), "rows");
}

} // namespace
} // namespace game
