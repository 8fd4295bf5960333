#include "support/Patches.h"

#include "game/packages/Folders.h"
#include "game/packages/Package.h"
#include "game/patch/DownloadCache.h"
#include "server/LocalServer.h"
#include "support/Zip.h"

#include <gtest/gtest.h>

namespace game {

void PublishHeartSeconds(server::Site& site, int seconds, std::string_view furtherPackage) {
    const TemporaryFolder built;
    BundleManifest manifest{.mBundleVersion = "0.0.1"};
    for (const std::string_view name : {std::string_view("tables"), furtherPackage}) {
        if (name.empty()) continue;
        const auto package = *Package::OpenFile(ContentFolders().front() / "assetbundles" / name);
        std::vector<ZipEntry> entries;
        for (const std::string& path : package->List("")) {
            std::string bytes = *package->Read(path);
            if (const size_t place = bytes.find("heartRegen,1200"); place != std::string::npos)
                bytes.replace(place, std::strlen("heartRegen,1200"), fmt::format("heartRegen,{}", seconds));
            entries.push_back({path, std::move(bytes)});
        }
        const std::string zip = MakeZip(entries);
        manifest.Add(std::string(name), zip);
        ASSERT_TRUE(WriteFile(built / name, zip));
    }
    ASSERT_TRUE(WriteFile(built / BundleManifest::kFileName, manifest.ToText()));
    ASSERT_TRUE(site.OfferedPackages().Publish(built.Where()));
}

} // namespace game
