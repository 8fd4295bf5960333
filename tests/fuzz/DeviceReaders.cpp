#include "engine/device/Preferences.h"
#include "fuzz/Reader.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/UploadForms.h"
#include "game/save/files/SaveFolder.h"
#include "support/MemoryDisk.h"

#include <fstream>

namespace fuzz {
namespace {

using namespace engine;
using namespace game;

/// The files of a new player who owns a little of everything.
std::vector<std::string> Saves() {
    const auto disk = std::make_shared<MemoryDisk>();
    CachingManager& save = *CachingManager::Instance();
    save.Initialize(disk);
    save.ExpireDataInitialize();
    for (const int item : {1011, 1021}) save.AddItem(item, 2);
    save.AddGoldCount(70);
    save.AddStageClearData({.id = 10001, .grade = 3});
    save.SetFinalStage(10001);
    save.AddReturnLogCache(1, 1011, 2);
    save.AddMailFailLogCache(7);
    save.WriteGameCaching(SyncId::Change);
    save.WaitForWrites();
    std::vector<std::string> files;
    for (const std::string& name : disk->Names()) files.push_back(fmt::format("{}\n{}", name, *disk->Get(name)));
    return files;
}

void ReadSave(std::string_view bytes) {
    const auto disk = std::make_shared<MemoryDisk>();
    const auto [name, file] = SplitAtFirstLine(bytes);
    for (const std::string_view known : {GAME_CACHE_FILE_NAME, GAME_TABLE_FILE_NAME, GAME_LOG_FILE_NAME}) {
        if (name == known) disk->Put(known, std::string(file));
    }
    CachingManager& save = *CachingManager::Instance();
    save.Initialize(disk);
    save.ExpireDataInitialize();
    save.UpdateHeartTime();
    save.GetBestStageInfo();
    LogsUpload(save.LogsCache());
    save.WriteGameCaching(SyncId::Change);
    save.WaitForWrites();
}

void ReadPreferences(std::string_view text) {
    const TemporaryFolder folder; // Each damaged file is kept in it.
    std::ofstream(folder / "preferences.txt") << text;
    KeyValueFile(folder / "preferences.txt", Readers::Anyone).Set("a", 1);
}

std::vector<std::string> SomePreferences() {
    const TemporaryFolder folder;
    {
        KeyValueFile preferences(folder / "preferences.txt", Readers::Anyone);
        preferences.Set("a", 1);
        preferences.Set("b", 1.5f);
        preferences.Set("c", "two\nlines = \\");
    }
    return {*ReadFile(folder / "preferences.txt")};
}

} // namespace

std::vector<Reader> DeviceReaders() {
    return {{"saves", Saves, ReadSave}, {"preferences", SomePreferences, ReadPreferences}};
}

} // namespace fuzz
