/*
 * Finds an episode's row, its address on the server and its file in the cache folder, and keeps
 * the choice between streaming and saving. The language picks the version, Korean or the one for
 * all others. Find loads the table when it is empty, so callers need no preparation.
 */
#include "game/video/Episodes.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/net/WebAddresses.h"
#include "game/packages/ResourceUtils.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/LocailManager.h"
#include "game/tables/rows/FilmRows.h"

namespace game::Episodes {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kFolder = "ova";

bool IsKorean() {
    return LocailManager::Instance()->GetLanguageCode() == SystemLanguage::Korean;
}

bool IsLowSpecDevice() {
    return Device::Get().Facts().graphicsName.starts_with("OpenGL ES 2");
}

// Accepts 88001kr.mp4 if the table has row 88001. A download under way ends in .part and isn't
// counted, nor is a name without a number, which gives 0.
bool IsEpisodeFile(const Path& file) {
    const std::string name = file.stem();
    if (file.extension() != ".mp4" || !(name.ends_with("kr") || name.ends_with("jp"))) return false;
    const int index = ParseNumber<int>(name.substr(0, name.size() - 2)).value_or(0);
    return index != 0 && Find(index);
}

std::vector<Path> SavedFiles() {
    std::vector<Path> files;
    std::error_code missing;
    // With the error code, a folder that doesn't exist counts as empty instead of throwing.
    for (const Path& file : fs::directory_iterator(ResourceUtils::ToCacheAssetsPath(kFolder), missing)) {
        if (IsEpisodeFile(file)) files.push_back(file);
    }
    return files;
}

} // namespace

RowRef<OvaTable> Find(int index) {
    if (FilmTables::GetOvaTables().empty()) GameTableManager::Instance()->LoadOvaTable();
    return TableStore::GetNullableData<OvaTable>(index);
}

std::string GetStreamingPath(int index) {
    const RowRef<OvaTable> episode = Find(index);
    if (!episode) return {};
    const std::vector<std::string>& paths = IsKorean() ? episode->kr : episode->jp;
    // The second path is for the weaker devices. They get no address if the row has just one.
    const size_t element = IsLowSpecDevice() ? 1 : 0;
    if (element >= paths.size() || paths[element].empty()) return {};
    return FullWebAddress(GameConfiguration::Current().VideoURL() + "/" + paths[element]).value_or("");
}

float GetFileMb(CdnType type, int index) {
    const RowRef<OvaTable> episode = Find(index);
    if (type != CdnType::Ova || !episode) return 0;
    return IsKorean() ? episode->mb_kr : episode->mb_jp;
}

bool IsUseStreaming() {
    // The stored value says whether files are kept, the opposite of streaming. Without one,
    // episodes are kept.
    const int* keepsFiles = Preferences::Get().Find<int>(LocalPrefs::PREFS_OVA_USE_SAVE);
    return keepsFiles && *keepsFiles == 0;
}

void SetUseStreaming(bool streams) {
    Preferences::Get().Set(LocalPrefs::PREFS_OVA_USE_SAVE, streams ? 0 : 1);
}

Path GetSaveFileFullPath(int index) {
    // IsEpisodeFile reads this pattern back, so the two must change together.
    return ResourceUtils::ToCacheAssetsPath(kFolder) / fmt::format("{}{}.mp4", index, IsKorean() ? "kr" : "jp");
}

bool IsExistOvaFile(int index) {
    std::error_code missing;
    return fs::is_regular_file(GetSaveFileFullPath(index), missing);
}

bool IsExistOvaFiles() {
    return !SavedFiles().empty();
}

void DeleteOvaFiles() {
    std::error_code stays;
    // The list is complete before the first file goes, and one that can't be removed doesn't stop
    // the rest.
    for (const Path& file : SavedFiles()) fs::remove(file, stays);
}

} // namespace game::Episodes
