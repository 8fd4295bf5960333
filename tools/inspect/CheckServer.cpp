/*
 * Loads the server's catalogue the way the server does and checks its files against the game's
 * tables, pictures and screens. Loading comes first, because it yields the catalogue that the
 * other checks work on, the problems found on the way, and the list of files that were asked for.
 * That list then shows which files in the server's folder nobody reads. Problems found while
 * loading are passed on only for files under server/.
 */
#include "engine/core/Assets.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "game/events/EventKinds.h"
#include "game/frame/EnumUtil.h"
#include "game/frame/PlainFileName.h"
#include "game/help/Notices.h"
#include "game/packages/BundleManifest.h"
#include "game/ui/Shortcuts.h"
#include "inspect/ContentCheck.h"
#include "server/Catalogue.h"
#include "server/CodeWord.h"

#include <fmt/ranges.h>

namespace inspect {
namespace {

void CheckSettings(const Sheets& sheets, const server::ServerSettings& settings) {
    constexpr const char* kFile = "server/settings.json";
    const auto complain = [](std::string message) { Report({kFile, 0, std::move(message)}); };
    const Result<std::string> text = Assets::Get().Read(kFile);
    // Without the file there is nothing to compare, and the values in `settings` go unchecked.
    if (!text) return;
    std::vector<std::string_view> missing;
    for (const Field& field : server::ServerSettings::StaticType().fields) {
        // The name is searched for in quotes in the raw text, because the loaded settings can't
        // show whether a value was written or left out. The fields come from the type itself, so a
        // new setting is covered without a change here.
        if (text->find(fmt::format("\"{}\"", field.name)) == std::string::npos) missing.push_back(field.name);
    }
    // Stopping here keeps the checks below from complaining about values that the file never gave.
    if (!missing.empty())
        return complain(fmt::format("it replaces the whole file, and lacks {}.", fmt::join(missing, ", ")));
    for (const int title : {settings.returnGiftTitle, settings.linkRewardTitle, settings.purchaseTitle,
                            settings.couponTitle, settings.guildInvitationTitle, settings.guildHeartTitle,
                            settings.raidGiftTitle, settings.raidPrizeTitle, settings.presentTitle}) {
        if (!sheets.FindText(title)) complain(fmt::format("there is no text {}.", title));
    }
    if (!sheets.Find("ItemTable", settings.presentItem))
        complain(fmt::format("there is no item {}.", settings.presentItem));
    if (settings.presentCount < 1 || settings.mailDays < 1) complain("presentCount and mailDays are at least 1.");
    // The smallest of the four stands for them all, so one complaint covers whichever is too low.
    // The list is of int64_t so that their types may differ.
    if (std::min<int64_t>(
            {settings.networkSockets, settings.networkPages, settings.visitorSeconds, settings.frameBytes}) < 1)
        complain("networkSockets, networkPages, visitorSeconds and frameBytes are at least 1.");
}

void CheckCoupon(const server::Catalogue& catalogue, const server::Coupon& coupon) {
    for (const int item : coupon.items) {
        if (catalogue.CanGive(item)) continue;
        Report({"server/coupons.csv", 0, fmt::format("coupon {}: there is no item {}.", coupon.code, item)});
    }
}

/// The server takes the first with a code, also one that has ended. A released one leaves out the developers' own.
void CheckCouponCodes(const std::vector<server::Coupon>& coupons) {
    std::set<std::string> codes;
    for (const server::Coupon& coupon : coupons) {
        // The test of developmentOnly comes first, so a developers' coupon never enters the set
        // and can't clash with a released one. Codes are compared as CodeWord gives them: two
        // spellings that it turns into the same word are the same code.
        if (coupon.developmentOnly == 0 && !codes.insert(server::CodeWord(coupon.code)).second)
            Report({"server/coupons.csv", 0,
                    fmt::format("coupon {}, {}: an earlier row has this code, so nobody can use it.", coupon.index,
                                coupon.code)});
    }
}

void CheckPictures(const server::Notice& notice) {
    for (const std::string& picture : {notice.bannerEn, notice.bannerKr, notice.bannerJp}) {
        const auto liesIn = [&](const char* folder) { return static_cast<bool>(Assets::Get().Read(folder + picture)); };
        // The name is tested before any folder is tried, so one that is not a plain file name is
        // never joined to a path and read. Each of the three languages needs its picture in at
        // least one of the folders.
        if (IsPlainFileName(picture) && (liesIn("server/pictures/") || liesIn("site/"))) continue;
        Report({"server/notices.csv", 0,
                fmt::format("notice {}: server/pictures/ has no \"{}\", and site/ no drawing of it.", notice.index,
                            picture)});
    }
}

/// Where it leads to no screen, a tap only closes the board.
void CheckShortcuts(const server::Notice& notice) {
    // The links are compared with screen names only for this action; for others they may hold
    // something else.
    if (static_cast<BannerAction>(notice.action) != BannerAction::Shortcut) return;
    for (const std::string& link : {notice.linkEn, notice.linkKr, notice.linkJp}) {
        if (ParseEnum<Shortcuts>(link)) continue;
        Report({"server/notices.csv", 0,
                fmt::format("notice {}: there is no screen \"{}\".{}", notice.index, link,
                            DidYouMean(link, EnumOf<Shortcuts>().Names()))});
    }
}

/// Without it nobody could shoot, find flowers, or wait for a cookie.
void CheckParameter(const server::ScheduledEvent& event) {
    static constexpr std::array<std::string_view, 3> kInNeed{"BOMB", "FLORIST", "FORTUNE"};
    // Only these three events are held to a param1 of at least 1. The names must match exactly,
    // capitals included.
    if (event.param1 < 1 && std::ranges::count(kInNeed, event.name) > 0)
        Report({"server/events.csv", 0, fmt::format("{} needs its param1: see docs/tables.md.", event.name)});
}

/// What the lobby's button for it needs.
void CheckEventButton(const server::ScheduledEvent& event) {
    // A button takes both an entry in the code and a picture, so the two are checked apart and one
    // event can get two complaints.
    if (!FindEventKind(ToEnum<LimitedEvent>(event.name)))
        Report({"server/events.csv", 0,
                fmt::format("{} has no button: add its line to src/game/events/EventKinds.cpp.", event.name)});
    // The event BOMB needs the sprite e_bomb, so its drawing is art/events/e_bomb.svg.
    const std::string sprite = "e_" + ToLowerAscii(event.name);
    if (!Assets::Get().TryLoad<Sprite>(sprite))
        Report({"server/events.csv", 0, fmt::format("{} has no button: draw art/events/{}.svg.", event.name, sprite)});
}

/// Further buttons would lie over others.
void CheckRoomForEvents(const std::vector<server::ScheduledEvent>& events) {
    constexpr int kMostInTheLobby = 5;
    for (int week = 1; week <= server::Catalogue::kWeeksInRound; ++week) {
        // Five events in a week pass; with a sixth the week is reported once, not once for each
        // event.
        const auto count = std::ranges::count(events, week, &server::ScheduledEvent::week);
        if (count > kMostInTheLobby)
            Report({"server/events.csv", 0,
                    fmt::format("week {} has {} events, but the lobby room for {}.", week, count, kMostInTheLobby)});
    }
}

void CheckNames(const std::vector<std::string_view>& known) {
    for (const std::string& file : Assets::Get().List("server")) {
        // Pictures are left out because the catalogue names them in its notices; CheckPictures
        // looks at those.
        if (file.starts_with("server/pictures/") || std::ranges::count(known, file) > 0) continue;
        Report({file, 0, "the server reads no such file." + DidYouMean(file, known)});
    }
}

} // namespace

void CheckServer(const Sheets& sheets) {
    std::vector<Problem> problems;
    // Holds views, not copies, so the paths that Load passes to its reader have to stay alive
    // until CheckNames is done.
    std::vector<std::string_view> read;
    const server::Catalogue catalogue = [&] {
        const ProblemCollector collector;
        auto loaded = server::Catalogue::Load([&](std::string_view path) {
            // The path is noted before the read, so a file that is asked for counts as known
            // whether or not it is there.
            read.push_back(path);
            return Assets::Get().Read(path);
        });
        // The problems are copied out while the collector still exists; it ends with this lambda.
        problems = collector.Problems();
        return loaded;
    }();
    // The game's own files have checks of their own.
    for (const Problem& problem : problems) {
        if (problem.file.starts_with("server/")) Report(problem);
    }
    CheckNames(read);
    CheckSettings(sheets, catalogue.settings);
    std::ranges::for_each(catalogue.events, CheckEventButton);
    std::ranges::for_each(catalogue.events, CheckParameter);
    CheckRoomForEvents(catalogue.events);
    std::ranges::for_each(catalogue.notices, CheckPictures);
    std::ranges::for_each(catalogue.notices, CheckShortcuts);
    for (const server::Coupon& coupon : catalogue.coupons) CheckCoupon(catalogue, coupon);
    CheckCouponCodes(catalogue.coupons);
}

} // namespace inspect
