/*
 * Answers how many seconds a request may take. A setting of the contents configuration counts when
 * it is above 0, otherwise a fixed default does, so the getters also work before that table is
 * loaded.
 */
#include "game/tables/lookups/ConfigurationTables.h"

#include "game/tables/rows/ConfigurationRows.h"

namespace game {
namespace {

constexpr int kWebRequestSeconds = 5;
constexpr int kRepeatedRequestSeconds = 8;
constexpr int kPlatformRequestSeconds = 8;
constexpr int kMostPlatformRequestSeconds = 10;

int SettingOr(const RowRef<ContentsConfiguration>& contents, int ContentsConfiguration::* setting, int otherwise) {
    return contents && (*contents).*setting > 0 ? (*contents).*setting : otherwise;
}

} // namespace

int ConfigurationTables::WebRequestTimeOut() const {
    // Any value but 0 wins here, even a negative one, and the table isn't asked.
    if (mWebRequestTimeOutOverride != 0) return mWebRequestTimeOutOverride;
    return SettingOr(mContentsConf, &ContentsConfiguration::webRequestTimeOut, kWebRequestSeconds);
}

int ConfigurationTables::ReWebRequestTimeOut() const {
    return SettingOr(mContentsConf, &ContentsConfiguration::reWebRequestTimeOut, kRepeatedRequestSeconds);
}

int ConfigurationTables::PlatformWebRequestTimeOut() const {
    const int seconds = SettingOr(mContentsConf, &ContentsConfiguration::platformTimeOut, kPlatformRequestSeconds);
    // The cap binds the table's value too: a setting of 30 gives 10, while 0 gives the default of
    // 8.
    return std::min(seconds, kMostPlatformRequestSeconds);
}

} // namespace game
