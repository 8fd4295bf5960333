#include "support/Patches.h"

#include "game/packages/Folders.h"
#include "game/packages/Package.h"
#include "game/patch/DownloadCache.h"
#include "server/LocalServer.h"
#include "support/Zip.h"

#include <gtest/gtest.h>

namespace game {

void PublishHeartSeconds(server::Site& site, int seconds) {
    const auto tables = *Package::OpenFile(ContentFolders().front() / "assetbundles/tables");
    std::vector<ZipEntry> entries;
    for (const std::string& name : tables->List("")) {
        std::string bytes = *tables->Read(name);
        if (const size_t place = bytes.find("heartRegen,1200"); place != std::string::npos)
            bytes.replace(place, std::strlen("heartRegen,1200"), fmt::format("heartRegen,{}", seconds));
        entries.push_back({name, bytes});
    }
    const TemporaryFolder built;
    BundleManifest manifest{.mBundleVersion = "0.0.1"};
    manifest.Add("tables", MakeZip(entries));
    ASSERT_TRUE(WriteFile(built / "tables", MakeZip(entries)));
    ASSERT_TRUE(WriteFile(built / BundleManifest::kFileName, manifest.ToText()));
    ASSERT_TRUE(site.OfferedPackages().Publish(built.Where()));
}

} // namespace game
