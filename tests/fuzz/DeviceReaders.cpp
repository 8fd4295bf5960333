#include "engine/device/Preferences.h"
#include "fuzz/Reader.h"
#include "game/save/CachingManager.h"
#include "game/save/files/SaveFolder.h"
#include "support/MemoryDisk.h"

#include <fstream>

namespace fuzz {
namespace {

using namespace engine;
using namespace game;

/// That of a new player who owns a little of everything.
std::vector<std::string> Saves() {
    const auto disk = std::make_shared<MemoryDisk>();
    CachingManager& save = *CachingManager::Instance();
    save.Initialize(disk);
    save.ExpireDataInitialize();
    for (const int item : {1011, 1021}) save.AddItem(item, 2);
    save.AddGoldCount(70);
    save.AddStageClearData({.id = 10001, .grade = 3});
    save.SetFinalStage(10001);
    save.WriteGameCaching(SyncId::Change);
    save.WaitForWrites();
    return {*disk->Get(GAME_CACHE_FILE_NAME)};
}

void ReadSave(std::string_view bytes) {
    const auto disk = std::make_shared<MemoryDisk>();
    disk->Put(GAME_CACHE_FILE_NAME, std::string(bytes));
    CachingManager& save = *CachingManager::Instance();
    save.Initialize(disk);
    save.ExpireDataInitialize();
    save.UpdateHeartTime();
    save.GetBestStageInfo();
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
