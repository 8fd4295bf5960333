#pragma once

#include "engine/core/Files.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace server {

using namespace game;

/// A line of server/events.csv: a timed event that comes back in each round of four weeks.
struct ScheduledEvent {
    int index = 0; ///< The number of its kind.
    std::string name;
    int week = 0; ///< From 1.
    int param1 = 0;
    int param2 = 0;

    DESCRIBED(ScheduledEvent);
};

/// A line of server/notices.csv; its `index` is the banner's id.
struct Notice : BannerData {
    int index = 0;

    DESCRIBED(Notice, BannerData);
};

/// server/settings.json. Titles are text ids.
struct ServerSettings {
    int64_t eventsBegin = 0; ///< The Unix time at which the first round of events began.
    std::string namePrefix;  ///< A new player's name is this and a number.
    int mailDays = 0;        ///< Until a gift expires.
    int returnGiftTitle = 0;
    int linkRewardTitle = 0;
    int presentTitle = 0;
    int presentItem = 0;
    int presentCount = 0;

    DESCRIBED(ServerSettings);
};

/// What the server reads from the content, once at its start.
struct Catalogue {
    static constexpr int kWeeksInRound = 4;

    /// Answers a file by its path below content/.
    using Reader = std::function<Result<std::string>(std::string_view path)>;
    /// Each mistake is reported as a `Problem`, and leaves its value at the default.
    static Catalogue Load(const Reader& read);
    /// From the last of the folders that has each file. Fails with the first mistake.
    static Result<Catalogue> Load(const std::vector<Path>& contentFolders);

    ServerSettings settings;
    std::string signingKey;
    AccountConfiguration newAccount;
    ContentsConfiguration contents;
    std::vector<ReturnGiftTable> returnGifts;
    std::vector<ScheduledEvent> events;
    std::vector<Notice> notices;
    std::vector<std::string> forbiddenWords; ///< In lower case.
    // LATER shop: the coupons, from server/coupons.csv.
};

} // namespace server
