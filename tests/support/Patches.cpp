/*
 * Builds a patch in a folder and hands it to the server's packages. The repacked zips and their
 * manifest go to one subfolder, the replaced texts to another, and a list of their names beside
 * them. PublishHeartSeconds shows the whole path: it edits a table, and Publish prepares the patch
 * and offers it.
 */
#include "support/Patches.h"

#include "game/packages/Folders.h"
#include "game/packages/Package.h"
#include "game/patch/DownloadCache.h"
#include "server/LocalServer.h"
#include "support/Zip.h"

#include <gtest/gtest.h>

namespace game {

void PreparePatch(const Path& folder, const std::map<std::string, std::string>& files,
                  std::string_view furtherPackage) {
    const Path built = folder / "made/assetbundles";
    BundleManifest manifest{.mBundleVersion = "0.0.1"};
    for (const std::string_view name : {std::string_view("tables"), furtherPackage}) {
        if (name.empty()) continue;
        const auto package = *Package::OpenFile(ContentFolders().front() / "assetbundles" / name);
        std::vector<ZipEntry> entries;
        // Only paths that the package already holds are looked up. A file that is in neither
        // package reaches the server's folder and the list, but no zip.
        for (const std::string& path : package->List("")) {
            const auto file = files.find(path);
            entries.push_back({path, file == files.end() ? *package->Read(path) : file->second});
        }
        const std::string zip = MakeZip(entries);
        // The manifest must be given the very bytes that are written below.
        manifest.Add(std::string(name), zip);
        ASSERT_TRUE(WriteFile(built / name, zip));
    }
    ASSERT_TRUE(WriteFile(built / BundleManifest::kFileName, manifest.ToText()));
    std::string list;
    for (const auto& [name, text] : files) {
        ASSERT_TRUE(WriteFile(folder / "for-server" / name, text));
        list += name + '\n';
    }
    ASSERT_TRUE(WriteFile(folder / "files", list));
}

void Publish(const server::Packages& packages, const std::map<std::string, std::string>& files,
             std::string_view furtherPackage) {
    using enum server::Packages::IfNothingDiffers;
    const TemporaryFolder patch;
    PreparePatch(patch.Where(), files, furtherPackage);
    ASSERT_TRUE(packages.LeaveNote());
    // An empty map packs the built-in files as they are, which is the way to withdraw a patch.
    // With files, a patch that differs in nothing is to be refused.
    ASSERT_TRUE(packages.Publish(patch / "made/assetbundles", patch / "for-server", files.empty() ? Withdraw : Refuse));
}

std::string Edited(const Path& file, std::string_view words, std::string_view others) {
    std::string text = *ReadFile(ContentFolders().back() / file);
    const size_t place = text.find(words);
    EXPECT_NE(place, text.npos) << file;
    // Only the first occurrence is replaced. If the words are missing, the place is npos and this
    // throws, so an unedited text never gets out.
    return text.replace(place, words.size(), others);
}

void PublishHeartSeconds(server::Site& site, int seconds, std::string_view furtherPackage) {
    const Path file = "tables/config_FE.csv";
    // With 5 seconds, "heartRegen,1200" becomes "heartRegen,5". The search includes the built-in
    // value, so a change of it in the table must be followed here.
    Publish(site.OfferedPackages(), {{file, Edited(file, "heartRegen,1200", fmt::format("heartRegen,{}", seconds))}},
            furtherPackage);
}

} // namespace game
