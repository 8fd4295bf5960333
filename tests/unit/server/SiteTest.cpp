/*
 * Asks a Site for pages by their target and compares the bodies with files that the tests write
 * into a temporary folder. There "made" holds the built-in packages and their manifest, "written"
 * the server's own files and "data" what is published later. Offer goes the way of a game: from
 * the domain information to the folder of its version, then to the manifest and to each package
 * listed there. Tests change the files between two requests, and mostly the same Site has to
 * notice.
 */
#include "server/web/Site.h"
#include "engine/core/MessagePack.h"
#include "engine/net/Address.h"
#include "game/frame/DomainInfo.h"

#include <fmt/ranges.h>
#include <gmock/gmock.h>

namespace server {
namespace {

class ServerSiteTest : public testing::Test {
protected:
    ServerSiteTest() {
        Build("made", {{"tables", "old rows"}, {"levels", "stages"}});
        // Publishing needs this note in the data folder, and compares its own folders with the
        // state noted. The last test of refusals uses a data folder without one.
        EXPECT_TRUE(site.OfferedPackages().LeaveNote());
    }

    Path Build(const Path& name, const std::map<std::string, std::string>& packages) const {
        const Path built = folder / name / "assetbundles";
        // The hash is taken from the sorted map, so equal contents give equal hashes. It becomes
        // part of the download path, while the version is the same for every build. Building again
        // under the same name replaces the manifest and the files.
        BundleManifest manifest{.mBundleVersion = "1.2.3", .mContentHash = HashCodeOf(fmt::format("{}", packages))};
        for (const auto& [package, bytes] : packages) {
            manifest.Add(package, bytes);
            EXPECT_TRUE(WriteFile(built / package, bytes));
        }
        EXPECT_TRUE(WriteFile(built / "version.txt", manifest.ToText()));
        return built;
    }

    // A page without a body becomes the text "404", so that found and not found can be compared
    // alike.
    std::string Get(std::string_view target, std::string_view host = "loft:81") {
        const Site::Page page = site.Get({.host = host}, target);
        return page.body ? *page.body : "404";
    }

    DomainInfo Information() { return *FromMessagePack<DomainInfo>(Get("/repo_develop/develop")); }

    /// What the server tells games of its own version.
    std::string FolderOfVersion() { return std::string(Address::Of(Information().versions.at(0).resource).target); }

    /// Where they look for packages, if they were made from its content, too.
    std::string PackagesFolder() {
        // Read from the disk and not from the site: the folder is named after the content that a
        // game was built with, and publishing a patch does not move it.
        const std::string builtIn = *ReadFile(folder / "made/assetbundles/version.txt");
        return fmt::format("{}/{}/aos/", FolderOfVersion(), BundleManifest::FromText(builtIn)->mContentHash);
    }

    /// The version, and what a game gets that downloads all that the manifest lists.
    std::string Offer() {
        const BundleManifest manifest = *BundleManifest::FromText(Get(PackagesFolder() + "version.txt"));
        std::set<std::string> packages;
        for (const BundleHash& package : manifest.mBuildHash) {
            const std::string bytes = Get(PackagesFolder() + package.name);
            // Hash and size must both match the manifest, or the package counts as "wrong". The
            // set sorts the bodies, hence "old rows, stages" whatever the order in the manifest,
            // and several wrong ones would show as one.
            packages.insert(HashCodeOf(bytes) == package.hashCode && bytes.size() == package.size ? bytes : "wrong");
        }
        return fmt::format("{}: {}", manifest.mBundleVersion, fmt::join(packages, ", "));
    }

    TemporaryFolder folder;
    // Declared after the folder, whose paths it takes. The clock stands at 1234, which is the
    // answer to "/time".
    Site site{{folder / "made", folder / "written"}, folder / "data", [] { return 1234; }};
};

TEST_F(ServerSiteTest, TheInformationLeadsBackToTheHostThatWasAsked) {
    const DomainInfo info = Information();
    EXPECT_NE(info.state, 0);
    EXPECT_EQ(info.service, "loft:81");
    EXPECT_THAT(info.versions.at(0).resource, testing::StartsWith("http://loft:81/packages/"));
    EXPECT_EQ(Get("/production", "evil/\r\n"), "404");
    EXPECT_EQ(Get("/time?cache=no"), "1234");
}

TEST_F(ServerSiteTest, NoPathLeadsOutOfItsFolder) {
    // All of these exist before anything is asked, so a 404 below means refused and not merely
    // absent. The two files found first show that their folders are served.
    for (const char* file : {"data/players.db", "made/secret", "made/assetbundles/unlisted", "made/videoclips/.made",
                             "made/videoclips/news.mp4", "written/server/pictures/news.png"})
        ASSERT_TRUE(WriteFile(folder / file, "found"));
    EXPECT_EQ(Get("/video/0.1.0/news.mp4"), "found");
    EXPECT_EQ(Get("/repo_production/img/news.png"), "found");
    for (const char* target : {"", "/", "/video/../secret", "/video/1/..", "/video/1/..%2fsecret", "/video/1/.made",
                               "/packages/aos/../../data/players.db", "/packages/aos/tables", "/video//etc/passwd",
                               "/repo_production/img/../../../made/secret", "/video/../version.txt"})
        EXPECT_EQ(Get(target), "404") << target;
}

TEST_F(ServerSiteTest, APageComesInTheVisitorsFirstLanguageOrElseInEnglish) {
    for (const char* file : {"terms", "licences", "jp/terms", "tw/terms", "cn/terms", "pt/terms", "pt/own"})
        ASSERT_TRUE(
            WriteFile(folder / fmt::format("written/site/{}.html", file), fmt::format("<!DOCTYPE html>{}", file)));
    const struct {
        const char *languages, *target, *page;
    } kCases[] = {
        {"", "/terms", "terms"},
        {"pt-BR,pt;q=0.9,en;q=0.8", "/terms", "pt/terms"},
        {"ja", "/terms", "jp/terms"},
        {"zh-TW,zh;q=0.9", "/terms?from=game", "tw/terms"},
        {"zh-Hant-HK", "/terms", "tw/terms"},
        {"zh-CN;q=1", "/terms", "cn/terms"},
        {"fr, ja;q=0.5", "/terms", "terms"},
        {"ja", "/licences", "licences"},
        {"../pt", "/own", "404"},
        {"*", "/pt/terms", "404"},
    };
    for (const auto& [languages, target, name] : kCases) {
        const Site::Page page = site.Get({.host = "loft", .languages = languages}, target);
        EXPECT_EQ(page.body ? *page.body : "404", page.body ? fmt::format("<!DOCTYPE html>{}", name) : name)
            << languages << target;
        // Holds for the English page too: a cache that was not told could hand one visitor's
        // language to another.
        if (page.body) EXPECT_EQ(page.differsBy, "Accept-Language");
    }
}

TEST_F(ServerSiteTest, BrowsersGetTheGamePackedAsTheyLikeAndNothingElseOfItsFolder) {
    // Each file contains its own name, so the body tells which one was served.
    for (const char* file : {"page/index.html", "page/loft.1.js", "page/loft.1.js.gz", "page/loft.1.js.br", "page/.own",
                             "page/inner/own", "own"})
        ASSERT_TRUE(WriteFile(folder / file, file));
    EXPECT_EQ(Get("/loft.1.js"), "404");
    site.OfferGame(folder / "page");
    // With both packings accepted, br goes before gzip. The content type remains that of the
    // script itself, as the packing is named in the encoding.
    for (const auto& [encodings, body, encoding] :
         {std::tuple{"", "page/loft.1.js", ""}, std::tuple{"gzip, deflate", "page/loft.1.js.gz", "gzip"},
          std::tuple{"gzip, deflate, br", "page/loft.1.js.br", "br"}}) {
        const Site::Page page = site.Get({.host = "loft", .encodings = encodings}, "/loft.1.js");
        EXPECT_EQ(std::tuple(*page.body, page.encoding), std::tuple(body, encoding));
        EXPECT_EQ(page.contentType, "text/javascript");
        EXPECT_THAT(page.keeping, testing::HasSubstr("immutable"));
    }
    EXPECT_EQ(Get("/?from=home"), "page/index.html");
    // The start page keeps its name when the game changes, so browsers have to ask for it again
    // each time; the numbered script may be kept for good.
    EXPECT_EQ(site.Get({.host = "loft"}, "/").keeping, "no-cache");
    for (const char* target : {"/.own", "/inner/own", "/../own", "/..%2fown", "/inner"}) EXPECT_EQ(Get(target), "404");
}

TEST_F(ServerSiteTest, APageGetsThePackagesAndFilmsThatItWasMadeWith) {
    EXPECT_EQ(Get("/packages/built-in/levels"), "stages");
    ASSERT_TRUE(WriteFile(folder / "made/videoclips/news.mp4", "a newer film"));
    ASSERT_TRUE(WriteFile(folder / "page/content/assetbundles/levels", "stages of the page"));
    ASSERT_TRUE(WriteFile(folder / "page/content/videoclips/news.mp4", "its film"));
    // The film in "made" was served until now. Once a page brings its own content, that goes first
    // for packages and films, even where the server's copy is newer.
    site.OfferGame(folder / "page");
    EXPECT_EQ(Get("/packages/built-in/levels"), "stages of the page");
    EXPECT_EQ(Get("/video/0.1.0/news.mp4"), "its film");
}

TEST_F(ServerSiteTest, WhoComesByHttpsIsLedBackByHttps) {
    const Site::Page page = site.Get({.host = "loft.example", .isSecure = true}, "/repo_develop/develop");
    EXPECT_EQ(FromMessagePack<DomainInfo>(*page.body)->resource, "https://loft.example");
}

TEST_F(ServerSiteTest, WhatIsPublishedHoldsUntilTheNextPublishingOrRebuild) {
    const Packages& packages = site.OfferedPackages();
    EXPECT_EQ(Offer(), "1.2.3: old rows, stages");

    // Publish returns what differs from the built-in packages: "levels" is the same in both, so
    // "tables" alone is named.
    EXPECT_THAT(*packages.Publish(Build("first", {{"tables", "new rows"}, {"levels", "stages"}})),
                testing::ElementsAre("tables"));
    EXPECT_EQ(Offer(), "1.2.3.1: new rows, stages");
    // A failed attempt changes nothing and uses up no number: the next patch is 1.2.3.2.
    EXPECT_FALSE(packages.Publish(folder / "nowhere"));
    ASSERT_TRUE(packages.Publish(Build("second", {{"tables", "old rows"}, {"levels", "more stages"}})));
    EXPECT_EQ(Offer(), "1.2.3.2: more stages, old rows");

    // A rebuild ends the patch without a new Site: the version loses its suffix and the rebuilt
    // packages are offered.
    Build("made", {{"tables", "rebuilt rows"}, {"levels", "stages"}});
    EXPECT_EQ(Offer(), "1.2.3: rebuilt rows, stages");
}

TEST_F(ServerSiteTest, WhatIsPublishedEndsWithNewFilesOfTheServerToo) {
    ASSERT_TRUE(site.OfferedPackages().Publish(Build("first", {{"tables", "new rows"}, {"levels", "stages"}})));
    // The packages stay as they were; a new file among the server's own is enough to end the patch
    // once the Site is made again.
    ASSERT_TRUE(WriteFile(folder / "written/server/coupons.csv", "those of the next release"));
    site = Site({folder / "made", folder / "written"}, folder / "data", [] { return 1234; });
    EXPECT_EQ(Offer(), "1.2.3: old rows, stages");
}

TEST_F(ServerSiteTest, WhatNoPlayerWouldGetIsRefusedAndTheFormerPatchStays) {
    const Path next = Build("next", {{"tables", "new rows"}, {"levels", "stages"}});
    ASSERT_TRUE(site.OfferedPackages().Publish(next));
    Build("newer", {{"tables", "old rows"}, {"levels", "stages of the next release"}});
    // The note was left for "made", and these folders hold other levels. A patch measured against
    // them would not fit what the running server offers, so it is refused.
    const std::vector newer{folder / "newer", folder / "written"};
    EXPECT_THAT(Packages(newer, folder / "data").Publish(next).Reason(), testing::HasSubstr("another state"));
    EXPECT_EQ(Offer(), "1.2.3.1: new rows, stages");
    // Here the packages agree and only the server's own files differ, which counts as another
    // state as well.
    ASSERT_TRUE(WriteFile(folder / "next release/server/coupons.csv", "other coupons"));
    EXPECT_THAT(Packages({folder / "made", folder / "next release"}, folder / "data").Publish(next).Reason(),
                testing::HasSubstr("another state"));
    const Path same = folder / "made/assetbundles";
    EXPECT_THAT(site.OfferedPackages().Publish(same).Reason(), testing::HasSubstr("empty folder"));
    EXPECT_EQ(Offer(), "1.2.3.1: new rows, stages");
    EXPECT_THAT(Packages(newer, folder / "elsewhere").Publish(next).Reason(), testing::HasSubstr("No server"));
}

TEST_F(ServerSiteTest, ABannerIsPublishedForAllToSeeButNoOtherFileOfTheServer) {
    ASSERT_TRUE(WriteFile(folder / "own/server/pictures/news.png", "news"));
    ASSERT_TRUE(WriteFile(folder / "own/server/coupons.csv", "secret"));
    // The packages are the built-in ones, which are refused when published alone. The server's own
    // files make the change here, so they are the only names returned.
    EXPECT_THAT(*site.OfferedPackages().Publish(folder / "made/assetbundles", folder / "own"),
                testing::ElementsAre("server/coupons.csv", "server/pictures/news.png"));
    EXPECT_EQ(Get("/img/news.png"), "news");
    // Coupons are published for the server to use. Neither the packages' folder nor the pictures'
    // may hand them out, not even by a path that climbs.
    for (const char* target : {"coupons.csv", "server/coupons.csv", "../coupons.csv"}) {
        EXPECT_EQ(Get(PackagesFolder() + target), "404") << target;
        EXPECT_EQ(Get(fmt::format("/img/{}", target)), "404") << target;
    }
}

TEST_F(ServerSiteTest, AManifestIsParsedOnceUntilAnotherReplacesItEvenOfTheSameSizeAndTime) {
    const Packages& packages = site.OfferedPackages();
    // Both texts have eight letters, and every published file gets the same time below. Size and
    // time therefore cannot tell the second manifest from the first, and the new rows must still
    // be offered.
    for (const char* rows : {"new rows", "odd rows"}) {
        ASSERT_TRUE(packages.Publish(Build("next", {{"tables", rows}, {"levels", "stages"}})));
        for (const auto& file : std::filesystem::directory_iterator(folder / "data/published"))
            std::filesystem::last_write_time(file, {});
        EXPECT_THAT(Offer(), testing::EndsWith(fmt::format("{}, stages", rows)));
        EXPECT_EQ(packages.Present(), packages.Present());
    }
}

TEST_F(ServerSiteTest, APlannedFaultStrikesItsFileOnlySoOften) {
    // Faults for one file wait in the order they were added, and each is used up by one request:
    // the first download is corrupt, the second is missing, the third is whole.
    site.AddFault(WebFault::Corrupt, "tables");
    site.AddFault(WebFault::Missing, "tables");
    EXPECT_EQ(Offer(), "1.2.3: stages, wrong");
    EXPECT_EQ(Get(PackagesFolder() + "tables"), "404");
    EXPECT_EQ(Offer(), "1.2.3: old rows, stages");
}

TEST_F(ServerSiteTest, AGameOfAnotherVersionOrOtherContentFindsNothingToDownload) {
    // Taken before the rebuild, so it carries the hash of the old content, which no longer
    // matches.
    const std::string former = PackagesFolder();
    Build("made", {{"tables", "rebuilt rows"}, {"levels", "stages"}});
    for (const std::string& folder : {std::string("/packages/aos/"), std::string("/packages/0.1.0/aos/"),
                                      std::string("/video/0.1.0/"), FolderOfVersion() + "/aos/", former}) {
        EXPECT_EQ(Get(folder + "tables"), "404") << folder;
        const Result<BundleManifest> manifest = BundleManifest::FromText(Get(folder + "version.txt"));
        ASSERT_TRUE(manifest) << folder;
        // The packages are gone but a manifest still comes, valid and empty. A game of version
        // 0.1.0 must not take itself for expired by it, so it carries on with nothing to download.
        EXPECT_TRUE(manifest->mBuildHash.empty()) << folder;
        EXPECT_FALSE(manifest->IsExpiration(BundleManifest{.mBundleVersion = "0.1.0"}.ToVersionCode())) << folder;
    }
}

} // namespace
} // namespace server
