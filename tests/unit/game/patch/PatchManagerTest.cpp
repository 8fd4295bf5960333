/*
 * Runs whole patches against a scripted server and checks which texts the packages then yield,
 * which addresses were fetched and what trouble was reported. The fixture lays out a page folder
 * whose list names the full packages while its fonts file holds only few letters; Patch() then
 * runs the checksum, the downloads and the preload in turn. LogIn() comes first where patches or
 * films matter, and OfferNewerLevels() after it. An empty page makes a request fail, an erased one
 * leaves it without an answer.
 */
#include "game/patch/PatchManager.h"

#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Fonts.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/LocailManager.h"
#include "support/EngineTest.h"
#include "support/ScriptedServer.h"
#include "support/Zip.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

// Global because the fixture hands it to the base class before its own members exist. The tests
// here share it, so the constructor clears the player folder and writes the files anew.
TemporaryFolder gPage;

// Load() makes a new object each time it runs, so getting the same pointer twice from Assets
// proves that the cache was not emptied in between.
struct AnyAsset {
    static Result<Asset<AnyAsset>> Load(Assets&, std::string_view) { return std::make_shared<AnyAsset>(); }
};

/// The game in a browser: its folder holds the list of the packages, and a small one that stands in for the fonts.
class PageTest : public EngineTest {
protected:
    PageTest() : EngineTest({.contentFolders = {gPage.Where()}, .playerFolder = gPage / "player"}) {
        for (const std::string name : {"fonts", "levels"}) {
            const std::string zip = MakeZip({{name + "/x.txt", "all of " + name}});
            server->pages["http://loft/built-in/" + name] = zip;
            // The list gets the hash of the full zip, so the small fonts file written below
            // doesn't match it and the full one counts as still to be fetched.
            builtIn.Add(name, zip);
        }
        // Downloads that an earlier test left here would spare this one its fetches.
        std::filesystem::remove_all(gPage / "player");
        EXPECT_TRUE(WriteFile(gPage / GameConfiguration::kFile, "{}"));
        EXPECT_TRUE(WriteFile(gPage / "fonts/roles.txt", ""));
        EXPECT_TRUE(WriteFile(gPage / "assetbundles/version.txt", builtIn.ToText()));
        EXPECT_TRUE(WriteFile(gPage / "assetbundles/fonts", MakeZip({{"fonts/x.txt", "few letters"}})));
        Network::Get().Install(server);
        AssetBundleManager::Instance()->Initialize(PackageForm::Zips);
        AssetBundleManager::Instance()->LoadFileAssetBundle("fonts");
        PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/");
        Speak(SystemLanguage::Korean);
    }
    // The login state outlives the fixture, and the next test must start without a session.
    ~PageTest() override { LoginState::Set({}); }

    static void Speak(SystemLanguage language) {
        LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::ForThisRun);
    }

    /// From then on the game may ask for patches and films.
    void LogIn() {
        LoginState::Set({.loggedIn = true, .hasSession = true});
        const Version ours{.version = Device::Get().AppVersion(), .resource = "http://loft/patch"};
        GameConfiguration::Current().SetDomainAndVesionCheck(DomainInfo{.resource = "http://loft", .versions = {ours}});
        // This list has the build's own version and no packages, so there is nothing to patch
        // until a test replaces it.
        server->pages["http://loft/patch/c0de/aos/version.txt"] = BundleManifest{.mBundleVersion = "1.2.3"}.ToText();
        BundleManifest films{.mBundleVersion = "1.2.3"};
        films.Add("loop.mp4", server->pages["http://loft/video/1.2.3/loop.mp4"] = "a film");
        server->pages["http://loft/video/1.2.3/version.txt"] = films.ToText();
        EXPECT_TRUE(WriteFile(gPage / "videoclips/version.txt", films.ToText()));
    }

    // Must follow LogIn(), which writes a list without packages to the same address. Version 1.2.4
    // is above the built-in 1.2.3, and c0de ties the patch to the content of this build.
    void OfferNewerLevels() {
        const std::string zip = MakeZip({{"levels/x.txt", "newer levels"}});
        BundleManifest patch{.mBundleVersion = "1.2.4", .mContentHash = "c0de"};
        patch.Add("levels", zip);
        server->pages["http://loft/patch/c0de/aos/version.txt"] = patch.ToText();
        server->pages["http://loft/patch/c0de/aos/levels"] = zip;
    }

    /// As the patch scene does.
    static Routine Patch(PatchExtent extent) {
        PatchManager& patch = *PatchManager::Instance();
        co_await patch.PatchChecksumProcess(extent);
        co_await patch.PatchAssetDownloadProcess();
        co_await patch.PatchVideoDownloadProcess();
        co_await patch.PatchAssetPreloadProcess();
    }

    static RoutineHandle StartPatch(PatchExtent extent = PatchExtent::Everything) {
        return SceneObject::Create("patch").Add<Component>().StartRoutine(Patch(extent));
    }

    // Waits for the routine's end, which a failed patch reaches too, whereas TextsAfterAPatch()
    // waits for the preload and so suits only patches that should get through.
    PatchTrouble TroubleAfterAPatch() {
        const RoutineHandle patch = StartPatch();
        EXPECT_TRUE(TickUntil([&] { return !patch.IsRunning(); }));
        return PatchManager::Instance()->Trouble();
    }

    std::string TextsAfterAPatch(PatchExtent extent = PatchExtent::Everything) {
        StartPatch(extent);
        EXPECT_TRUE(TickUntil([] { return PatchManager::Instance()->IsPreloaded(); }));
        return Texts();
    }
    static std::string Texts() {
        return ResourcesManager::LoadText("levels/x.txt", Origin::Package).value_or("none") + ", " +
               ResourcesManager::LoadText("fonts/x.txt", Origin::Package).value_or("none");
    }

    BundleManifest builtIn{.mBundleVersion = "1.2.3", .mContentHash = "c0de"};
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
    // Two missing letters start one fetch, and the patch uses it instead of starting another, so
    // the fonts come first in the list and only once.
    Fonts::Get().onMissingLetter();
    Fonts::Get().onMissingLetter();
    Tick(2); // They are on their way.
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_THAT(server->fetched, ElementsAre("http://loft/built-in/fonts", "http://loft/built-in/levels"));
}

TEST_F(PageTest, FetchesNoFontsForALanguageWithFewLettersUntilAnotherIsMissing) {
    Speak(SystemLanguage::Spanish);
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, few letters");
    EXPECT_THAT(server->fetched, ElementsAre("http://loft/built-in/levels"));
    const Asset<AnyAsset> inUse = Assets::Get().Load<AnyAsset>("");
    Fonts::Get().onMissingLetter();
    EXPECT_TRUE(TickUntil([] { return Texts() == "all of levels, all of fonts"; }));
    EXPECT_EQ(Assets::Get().Load<AnyAsset>(""), inUse) << "The game goes on meanwhile.";
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_EQ(server->fetched.size(), 2u);
}

TEST_F(PageTest, ThePageOfWhoSpeaksKoreanHasTheLettersOfAllTextsAndThoseOfNamesFollow) {
    PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/", Letters::Many);
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, few letters");
    // BeginRest() only downloads the full fonts. They are opened when a letter is missing, without
    // a further fetch, and HasAllLetters() is true only after that.
    PatchManager::Instance()->BeginRest();
    TickFor(1);
    EXPECT_EQ(server->fetched.back(), "http://loft/built-in/fonts");
    EXPECT_EQ(Texts(), "all of levels, few letters") << "Opening them would hold up the game.";
    EXPECT_FALSE(PatchManager::Instance()->HasAllLetters());
    Fonts::Get().onMissingLetter();
    EXPECT_TRUE(TickUntil([] { return Texts() == "all of levels, all of fonts"; }));
    EXPECT_TRUE(PatchManager::Instance()->HasAllLetters());
    EXPECT_EQ(server->fetched.size(), 2u);
}

TEST_F(PageTest, TheLettersOfNamesComeOnceTheConnectionIsBack) {
    PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/", Letters::Many);
    TextsAfterAPatch();
    const std::string fonts = std::exchange(server->pages["http://loft/built-in/fonts"], "");
    PatchManager::Instance()->BeginRest();
    Fonts::Get().onMissingLetter();
    TickFor(1);
    EXPECT_EQ(server->fetched.back(), "http://loft/built-in/fonts");
    EXPECT_FALSE(PatchManager::Instance()->HasAllLetters());
    server->pages["http://loft/built-in/fonts"] = fonts;
    // No second missing letter is reported here: the failed fetch is tried again by itself within
    // this time.
    TickFor(16);
    EXPECT_EQ(Texts(), "all of levels, all of fonts");
}

TEST_F(PageTest, FontsThatAreOnTheirWayHoldUpNoPatch) {
    PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/", Letters::Many);
    server->pages.erase("http://loft/built-in/fonts"); // It is never answered.
    TextsAfterAPatch();
    PatchManager::Instance()->BeginRest();
    TickFor(1);
    // The fetch from BeginRest() still hangs, and a patch that waited for it would never preload.
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, few letters");
}

TEST_F(PageTest, MissingFontsWaitForTheRest) {
    LogIn();
    Speak(SystemLanguage::Spanish);
    TextsAfterAPatch(PatchExtent::FirstStages);
    PatchManager::Instance()->BeginRest();
    Fonts::Get().onMissingLetter();
    EXPECT_TRUE(TickUntil([] { return Texts() == "all of levels, all of fonts"; }));
    // The film belongs to the rest as well. The fonts are the last address, so the missing letter
    // did not push them in front of it.
    EXPECT_EQ(server->fetched.back(), "http://loft/built-in/fonts");
    EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/video/1.2.3/loop.mp4"), 1);
}

TEST_F(PageTest, TheFirstStagesWaitForFontsThatTheLanguageNeeds) {
    EXPECT_EQ(TextsAfterAPatch(PatchExtent::FirstStages), "all of levels, all of fonts");
}

TEST_F(PageTest, BeginsWithoutFontsThatCannotBeHadAndTriesAgainLater) {
    const std::string fonts = std::exchange(server->pages["http://loft/built-in/fonts"], "");
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, few letters");
    Fonts::Get().onMissingLetter();
    TickFor(60);
    // With levels fetched once, this leaves three to five tries for the fonts: the retries go on,
    // but spaced out.
    EXPECT_THAT(server->fetched.size(), testing::AllOf(testing::Ge(4u), testing::Le(6u)));
    server->pages["http://loft/built-in/fonts"] = fonts;
    EXPECT_TRUE(TickUntil([] { return Texts() == "all of levels, all of fonts"; }, 30));
}

TEST_F(PageTest, AsksOnlyOnceForFontsThatTheServerNoLongerHas) {
    Speak(SystemLanguage::Portuguese);
    TextsAfterAPatch();
    // These bytes don't match the hash in the built-in list, so asking again could not help,
    // unlike after a lost connection.
    server->pages["http://loft/built-in/fonts"] = "newer fonts";
    for (int text = 0; text < 3; ++text) {
        if (Fonts::Get().onMissingLetter) Fonts::Get().onMissingLetter();
        TickFor(20);
    }
    EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/built-in/fonts"), 1);
}

TEST_F(PageTest, AnotherLanguageCanBeChosenWithoutAConnectionThoughAPatchIsInForce) {
    LogIn();
    OfferNewerLevels();
    Speak(SystemLanguage::English);
    EXPECT_EQ(TextsAfterAPatch(), "newer levels, few letters");

    Speak(SystemLanguage::Japanese);
    // The addresses stay but answer with nothing, so requests fail. The patched levels must come
    // from what was fetched before, and Japanese makes do with the few letters.
    for (auto& [address, page] : server->pages) page.clear();
    EXPECT_EQ(TextsAfterAPatch(), "newer levels, few letters");
}

TEST_F(PageTest, APatchEndsWithANewPageOfOtherContentButWhatBothHaveIsFetchedOnce) {
    LogIn();
    OfferNewerLevels();
    EXPECT_EQ(TextsAfterAPatch(), "newer levels, all of fonts");

    // Another content hash means another build: the patch made for c0de no longer applies, and
    // levels falls back to the built-in one. The fonts have the same hash in both builds and
    // aren't fetched again.
    builtIn.mContentHash = "c0de2";
    ASSERT_TRUE(WriteFile(gPage / "assetbundles/version.txt", builtIn.ToText()));
    server->pages["http://loft/patch/c0de2/aos/version.txt"] = BundleManifest{.mBundleVersion = "1.2.3"}.ToText();
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/built-in/fonts"), 1);
}

TEST_F(PageTest, KeepsTheFontsInUseUntilNewerOnesAreThere) {
    LogIn();
    BundleManifest patch{.mBundleVersion = "1.2.4", .mContentHash = "c0de"};
    patch.Add("fonts", "newer fonts");
    server->pages["http://loft/patch/c0de/aos/fonts"] = ""; // They can't be had.
    // Tried with a language of many letters and one of few: neither may lose the full fonts in use
    // when the newer ones can't be had. Each round first goes back to Korean without a patch.
    for (const SystemLanguage next : {SystemLanguage::Japanese, SystemLanguage::Spanish}) {
        Speak(SystemLanguage::Korean);
        server->pages["http://loft/patch/c0de/aos/version.txt"] = BundleManifest{.mBundleVersion = "1.2.3"}.ToText();
        EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
        Speak(next);
        server->pages["http://loft/patch/c0de/aos/version.txt"] = patch.ToText();
        EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    }
}

TEST_F(PageTest, FetchesAFilmOnce) {
    LogIn();
    for (int visit = 0; visit < 2; ++visit) {
        TextsAfterAPatch();
        EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/video/1.2.3/loop.mp4"), 1);
    }
}

TEST_F(PageTest, FetchesANewerFilmOnceThoughTheLineBreaksDuringTheFirstStages) {
    LogIn();
    BundleManifest films{.mBundleVersion = "1.2.3"};
    films.Add("loop.mp4", "a longer film");
    // Films merge by version, not by hash, so new bytes alone would go unnoticed; the list in the
    // page folder has version 0.
    films.mBuildHash.front().version = 2;
    server->pages["http://loft/video/1.2.3/version.txt"] = films.ToText();
    server->pages["http://loft/video/1.2.3/loop.mp4"] = "a longer film";
    server->failures["http://loft/video/1.2.3/loop.mp4"] = {.error = HttpError::Network};
    TextsAfterAPatch(PatchExtent::FirstStages);
    PatchManager::Instance()->BeginRest();
    TickFor(1);
    server->failures.clear();
    EXPECT_TRUE(TickUntil([] { return !PatchManager::Instance()->GetVideoURLFromCache("loop.mp4").empty(); }, 10));
    server->fetched.clear();
    TextsAfterAPatch();
    EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/video/1.2.3/loop.mp4"), 0);
}

TEST_F(PageTest, FetchesOnceWhatHasComeWholeBehindAPackageThatFailed) {
    // Only levels fails. The fonts that arrived whole during the failed patch must be kept for the
    // next one.
    const std::string levels = std::exchange(server->pages["http://loft/built-in/levels"], "");
    EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::Connection);
    server->pages["http://loft/built-in/levels"] = levels;
    EXPECT_EQ(TextsAfterAPatch(), "all of levels, all of fonts");
    EXPECT_EQ(std::ranges::count(server->fetched, "http://loft/built-in/fonts"), 1);
}

HttpResponse Refusal(int status) {
    return {.error = HttpError::Status, .status = status};
}

TEST_F(PageTest, KnowsThatTheServerHasANewerGame) {
    const std::string levels = "http://loft/built-in/levels";
    // A whole zip whose hash isn't the listed one means that the server has moved on to another
    // build, and so does a 404. Program tells this apart from Connection, where trying again may
    // help.
    server->pages[levels] = MakeZip({{"levels/x.txt", "newer levels"}});
    EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::Program);
    server->failures[levels] = Refusal(404);
    EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::Program);
}

TEST_F(PageTest, TakesWhatIsNoAnswerOfTheServersForALostConnection) {
    const std::string levels = "http://loft/built-in/levels";
    const std::string package = server->pages[levels];
    // The page begins with a line break, so its first byte alone doesn't give it away. The answers
    // tried are nothing, a short page, one padded with 100,000 blanks to exceed the package's
    // size, and half a zip.
    const std::string page = "\r\n<!DOCTYPE html><title>Welcome</title>";
    for (const std::string& answer :
         {std::string(), page, page + std::string(100'000, ' '), package.substr(0, package.size() / 2)}) {
        SCOPED_TRACE(answer.size());
        server->pages[levels] = answer;
        EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::Connection);
    }
    for (const int status : {403, 429, 502}) {
        SCOPED_TRACE(status);
        server->failures[levels] = Refusal(status);
        EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::Connection);
    }
}

TEST_F(PageTest, BeginsWithoutAWordWhereNoFilmIsLetThrough) {
    LogIn();
    const std::string film = "http://loft/video/1.2.3/loop.mp4";
    for (const int status : {403, 404, 502}) {
        SCOPED_TRACE(status);
        // Even with the list refused, the film is known from videoclips/version.txt in the page
        // folder, so it is asked for in each round.
        server->failures[film] = server->failures["http://loft/video/1.2.3/version.txt"] = Refusal(status);
        EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::None);
    }
    server->failures.clear();
    server->pages[film] = "<p>Films are blocked.</p>";
    EXPECT_EQ(TroubleAfterAPatch(), PatchTrouble::None);
    // One request for each patch: three refused ones and the one answered with HTML.
    EXPECT_EQ(std::ranges::count(server->fetched, film), 4);
}

} // namespace
} // namespace game
