/*
 * Tests the list that names the packages of a build: its version as a number, its JSON text, the
 * versions and names it refuses, and how several lists merge into one BundleSet that remembers
 * what is already loaded.
 */
#include "game/packages/BundleManifest.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BundleManifest, VersionCodes) {
    // Each part after the first is padded to three digits and the digits are joined, so 1.2.1000
    // gives 1, 002, 1000, 000, which is 10021000000 rather than a sum. Fewer than three parts give
    // 0, a part that is no number counts as 000 and a fifth part is dropped.
    const std::pair<const char*, uint64_t> cases[] = {
        {"1.2.3", 1002003000},  {"1.2.3.4", 1002003004}, {"1.2.3.4.5", 1002003004}, {"1.2", 0}, {"", 0},
        {"1.10.0", 1010000000}, {"1.x.3", 1000003000},   {"1.2.1000", 10021000000}};
    for (const auto& [version, code] : cases) EXPECT_EQ(BundleManifest{version}.ToVersionCode(), code) << version;
}

TEST(BundleManifest, ItsTextIsCompactAndNamesTheHash) {
    BundleManifest manifest{"1.0.0"};
    manifest.Add("a", "abc");
    EXPECT_EQ(manifest.ToText(), R"({"mBundleVersion":"1.0.0","mBundleCount":1,"mBundleVolume":3,"mDownloadUrl":"",)"
                                 R"("mBuildHash":[{"name":"a","hashCode":"ba7816bf8f01cfea414140de5dae2223",)"
                                 R"("version":0,"size":3,"cache":0,"loaded":false}],"mContentHash":""})");
    EXPECT_TRUE(BundleManifest::FromText(manifest.ToText()));
}

TEST(BundleManifest, WhatCouldLeadOutOfAFolderIsRefused) {
    const std::pair<const char*, const char*> cases[] = {
        {"..", "a"}, {"", "a"}, {"1.0/0", "a"}, {"1.0.0", "../pinfo.json"}, {"1.0.0", "/etc"}, {"1.0.0", ".a"}};
    for (const auto& [version, name] : cases) {
        BundleManifest manifest{version};
        manifest.Add(name, "");
        EXPECT_FALSE(BundleManifest::FromText(manifest.ToText())) << version << ' ' << name;
    }
}

// ChecksumHash() keeps an entry loaded while its hash stays the same, whatever the version: "same"
// goes from 2 to 3 and stays. ChecksumVersion() goes by the version, so "changed", with 1 in both
// lists, stays though its hash differs.
TEST(BundleManifest, PackagesMergeByHashAndVideosByVersion) {
    const BundleManifest built{.mBuildHash = {{"same", "a", 2, 0, 1, true}, {"changed", "b", 1, 0, 1, true}}};
    const BundleManifest served{.mBuildHash = {{"same", "a", 3}, {"changed", "c", 1}, {"new", "d"}}};
    const auto loaded = [](const BundleSet& set) {
        std::string names;
        for (const auto& [name, entry] : set) names += entry.loaded ? name + ' ' : "- ";
        return names;
    };

    BundleSet packages;
    built.ChecksumHash(packages);
    served.ChecksumHash(packages);
    EXPECT_EQ(loaded(packages), "same - - ");
    // A cached entry counts only if its hash is the one now wanted: d matches for "new", while old
    // does not match c.
    BundleManifest{.mBuildHash = {{"changed", "old", 0, 0, 2, true}, {"new", "d", 0, 0, 2, true}}}.ChangeCacheHash(
        packages);
    EXPECT_EQ(loaded(packages), "same - new ");

    BundleSet videos;
    built.ChecksumVersion(videos);
    served.ChecksumVersion(videos);
    EXPECT_EQ(loaded(videos), "- changed - ");
}

} // namespace
} // namespace game
