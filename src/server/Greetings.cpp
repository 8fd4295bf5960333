/*
 * Works out from the catalogue and the current time what a player is told and given on login. The
 * calendar of events is computed anew at each call from the week that `now` falls in, so nothing
 * about it is stored. Events asked for by name come first and push their kind out of the calendar.
 * Gifts are chosen by the time away, and goods reach the player as mail.
 */
#include "server/Greetings.h"

#include "game/frame/EnumUtil.h"
#include "game/protocol/LimitedEvent.h"

namespace server {
namespace {

/// Where none may ring at night, the reminder of a gift comes on the morning of its day: by so much too early at most.
constexpr int64_t kReminderAhead = 10 * 60 * 60;

/// Those that the command line has asked for: since yesterday, and for five days more.
std::vector<EventMasterData> EventsNow(const Catalogue& catalogue, int64_t now) {
    // Midnight in UTC, so the times stay the same for all calls of one day.
    const int64_t today = now - now % kDaySeconds;
    std::vector<EventMasterData> announced;
    for (const std::string& name : catalogue.eventsNow) {
        const auto scheduled = std::ranges::find(catalogue.events, name, &ScheduledEvent::name);
        // A name that the calendar lacks is still announced, with 0 for both parameters.
        const ScheduledEvent event = scheduled == catalogue.events.end() ? ScheduledEvent() : *scheduled;
        announced.push_back({.name = name,
                             .widget = 1,
                             .param1 = event.param1,
                             .param2 = event.param2,
                             .id = 1 + static_cast<int64_t>(ToEnum<LimitedEvent>(name)),
                             .begin = today - kDaySeconds,
                             .end = today + 6 * kDaySeconds});
    }
    return announced;
}

} // namespace

std::vector<EventMasterData> AnnouncedEvents(const Catalogue& catalogue, int64_t now) {
    const int64_t firstBegin = catalogue.settings.eventsBegin;
    // Before the first round has begun, this is week 0.
    const int64_t thisWeek = std::max<int64_t>(0, now - firstBegin) / kWeekSeconds;
    std::vector<EventMasterData> announced = EventsNow(catalogue, now);
    for (int64_t week = thisWeek; week < thisWeek + Catalogue::kWeeksInRound; ++week) {
        // 37 days after the beginning it is week 5: the second week of round 2, which began on day
        // 35. The loop then goes through weeks 5 to 8, which are the weeks 2, 3 and 4 of round 2
        // and week 1 of round 3.
        const int64_t round = week / Catalogue::kWeeksInRound + 1;
        const int64_t begin = firstBegin + week * kWeekSeconds;
        for (const ScheduledEvent& event : catalogue.events) {
            if (event.week != week % Catalogue::kWeeksInRound + 1) continue;
            if (std::ranges::count(catalogue.eventsNow, event.name) > 0) continue;
            // The event with index 3 gets the id 203 in round 2, so it counts as another one than
            // 103 in round 1. This needs indices below 100, or ids of different rounds would meet.
            announced.push_back({.name = event.name,
                                 .widget = 1,
                                 .param1 = event.param1,
                                 .param2 = event.param2,
                                 .id = round * 100 + event.index,
                                 .begin = begin,
                                 .end = begin + kWeekSeconds});
        }
    }
    return announced;
}

std::vector<BannerData> AnnouncedNotices(const Catalogue& catalogue, int64_t now) {
    std::vector<BannerData> announced;
    for (const Notice& notice : catalogue.notices) {
        // Copies just the `BannerData` part of the notice, then gives it the index as its id. A
        // notice that ends at this very second is left out.
        if (notice.end > now) announced.emplace_back(notice).id = notice.index;
    }
    return announced;
}

const ReturnGiftTable* ReturnGiftAfter(const Catalogue& catalogue, int64_t secondsAway) {
    const ReturnGiftTable* best = nullptr;
    for (const ReturnGiftTable& gift : catalogue.returnGifts) {
        // A gift for day 7 is due after 6 days and 14 hours. Of those that are due, the one with
        // the most days wins, wherever it stands in the table.
        if (gift.day * kDaySeconds <= secondsAway + kReminderAhead && (!best || gift.day > best->day)) best = &gift;
    }
    return best;
}

Mail MailGift(Call& call, int title, int itemId, int quantity, int numberInTitle) {
    // The contents of a package go to the store along with the mail. For an item that is no known
    // package this is null.
    return call.store.AddMail(call.account.userKey,
                              {.type = static_cast<int16_t>(MailType::SYSTEM_MAIL),
                               .itemId = itemId,
                               .quantity = quantity,
                               .gm = numberInTitle,
                               .title = title,
                               .arrived = call.now,
                               .expire = call.now + call.catalogue.settings.mailDays * kDaySeconds},
                              call.catalogue.PackageOf(itemId));
}

} // namespace server
