/*
 * Checks how a saved game becomes an upload: a change must name only the parts that differ from
 * the known state, a whole upload must give the same state when read back as a download, and some
 * differences must not count as deeds. The tests start from PlayedState(), which builds a new
 * state on each call, so one copy can be altered and another kept to compare with. PartsOf()
 * flattens a change into text, which lets the cases of the first test sit in one table.
 */
#include "game/save/UploadForms.h"

#include "engine/core/MessagePack.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/Download.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Handed to the upload functions as the current week. A challenge whose season is one lower, 1999,
// must stay out of a change.
constexpr int64_t kThisWeek = 2000;

/// Something in every part.
GameTableFile PlayedState() {
    GameTableFile state;
    InventoryCache& inventory = state.inventoryCache;
    inventory.heart = {.heart = 4, .heartRT = 90};
    inventory.gold.gold = 500;
    inventory.diamond.diamond = 30;
    // The last two numbers repeat stageCache.final and stageCache.rewardedStage below. Keep them
    // equal, or the round trip has no single state to come back to.
    inventory.pice = {3, 10002, 10001};
    inventory.items = {{7, {.itemId = 7, .quantity = 2}}, {8, {.itemId = 8, .quantity = 1}}};
    inventory.purchases = {{5, {.productId = 5, .count = 1}}};
    // The 0 in the middle is the place that the case "a piece" fills, so group 1 differs there and
    // group 2 stays out of the change.
    inventory.collects = {{1, {.groupId = 1, .collect = {1, 0, 2}}}, {2, {.groupId = 2, .isComplete = true}}};
    inventory.collectRewarded = {5};
    state.stageCache.final = 10002;
    // One below the final stage, so that the case "a chest" can raise it to 10002 without passing
    // stageCache.final.
    state.stageCache.rewardedStage = 10001;
    // The season has to be the week that the tests pass on. With another one the case "a trophy"
    // would expect a part that is left out, as in "last week's challenge".
    state.stageCache.challenge = {.finalStage = 2, .trophy = 9, .season = kThisWeek};
    state.stageClearDataCache.StageClearDatas = {{10001, {10001, 3}}, {10002, {10002, 1}}};
    state.userCache.user.avatar = 2;
    state.userCache.attend.free = {1, 2};
    state.userCache.attend.lastTime = 77;
    state.userCache.playPass.paid = {4};
    state.questCache.expire = 100;
    state.questCache.quests = {{1, {.questId = 1}}, {2, {.questId = 2}}};
    state.adrewardCache.expire = 100;
    state.adrewardCache.adrewards = {{1, {1, 3}}, {2, {2, 5}}};
    state.eventCache.events = {{9, {.eventId = 9, .data = {{1, 2}}}}};
    state.eventCache.beginnerPackage.start = 5;
    state.worldCache.buildings = {{1, {.id = 1, .lv = 2}}};
    state.worldCache.pims = {{1, {.id = 1, .type = 4}}};
    return state;
}

/// The parts that carry anything; a list with its length.
std::string PartsOf(const RQCacheChangeUploadPacket& change) {
    // Names are added in the order of the calls below, each with a space after it. The expected
    // texts in the table therefore end in a space too.
    std::string parts;
    const auto list = [&parts](std::string_view name, const auto& entries) {
        // An absent list and an empty one both add nothing, so a case that expects "" accepts
        // either.
        if (entries && !entries->empty()) parts += fmt::format("{}:{} ", name, entries->size());
    };
    // Looks only at whether the part is there, not at what it holds.
    const auto tab = [&parts](std::string_view name, const auto& present) {
        if (present) parts += fmt::format("{} ", name);
    };
    list("items", change.items);
    list("collects", change.collects);
    list("rewarded", change.collectRewarded);
    list("events", change.events);
    list("purchases", change.purchases);
    list("buildings", change.buildings);
    list("pims", change.pims);
    list("stages", change.stages);
    // Quests and advertisements lie one level deeper, inside an optional part. Wrapping the inner
    // list gives it the shape that the helper expects, and a missing part becomes a missing list.
    list("quests", change.quest ? std::optional(change.quest->quests) : std::nullopt);
    list("ads", change.adreward ? std::optional(change.adreward->adrewards) : std::nullopt);
    tab("heart", change.heart);
    tab("gold", change.gold);
    tab("diamond", change.diamond);
    tab("star", change.star);
    tab("user", change.user);
    tab("attend", change.attend);
    tab("pass", change.playpass);
    tab("challenge", change.challenge);
    tab("beginner", change.beginner);
    return parts;
}

TEST(UploadForms, AChangeCarriesWhatDiffersAndNothingElse) {
    using Play = GameTableFile&;
    // Captureless lambdas convert to the plain function pointer, so each row can bring its own
    // edit. Several rows guard an edge: free goes from {1, 2} to {12}, which would look alike if
    // the digits were merely joined. A lost item is still sent as one entry, while a lost quest
    // sends nothing. When the quests' expire goes from 100 to 101, both are sent although neither
    // count changed.
    const struct {
        std::string_view what;
        void (*change)(Play);
        std::string_view parts;
    } kCases[] = {
        {"nothing", [](Play) {}, ""},
        {"a heart", [](Play play) { --play.inventoryCache.heart.heart; }, "heart "},
        {"gold", [](Play play) { ++play.inventoryCache.gold.usedGold; }, "gold "},
        {"a diamond", [](Play play) { ++play.inventoryCache.diamond.diamond; }, "diamond "},
        {"a chest", [](Play play) { ++play.stageCache.rewardedStage; }, "star "},
        {"a grade", [](Play play) { play.stageClearDataCache.StageClearDatas[10002].grade = 3; }, "stages:1 "},
        {"a new item", [](Play play) { play.inventoryCache.items[9].itemId = 9; }, "items:1 "},
        {"an item gone", [](Play play) { play.inventoryCache.items = {{8, {.itemId = 8, .quantity = 1}}}; },
         "items:1 "},
        {"a piece", [](Play play) { play.inventoryCache.collects[1].collect[1] = 1; }, "collects:1 "},
        {"a collection's reward", [](Play play) { play.inventoryCache.collectRewarded = {3, 5}; }, "rewarded:1 "},
        {"a purchase", [](Play play) { ++play.inventoryCache.purchases[5].count; }, "purchases:1 "},
        {"one with money", [](Play play) { play.inventoryCache.purchases[5] = {5, 0, 2, 0, true}; }, ""},
        {"an event", [](Play play) { play.eventCache.events[9].data[0][1] = 3; }, "events:1 "},
        {"a building removed", [](Play play) { play.worldCache.buildings[1].lv = 0; }, "buildings:1 "},
        {"a resident", [](Play play) { ++play.worldCache.pims[1].s; }, "pims:1 "},
        {"the avatar", [](Play play) { ++play.userCache.user.avatar; }, "user "},
        {"the name, which the server gives", [](Play play) { play.userCache.user.name = "Maple"; }, ""},
        {"a track with the same digits", [](Play play) { play.userCache.attend.free = {12}; }, "attend "},
        {"a try", [](Play play) { ++play.userCache.playPass.trycnt; }, "pass "},
        {"a quest", [](Play play) { ++play.questCache.quests[2].count; }, "quests:1 "},
        {"a quest gone", [](Play play) { play.questCache.quests = {{1, {.questId = 1}}}; }, ""},
        {"a new day's quests", [](Play play) { ++play.questCache.expire; }, "quests:2 "},
        {"a new day's first ad", [](Play play) { play.adrewardCache = {{}, 200, {{1, {1, 3}}}}; }, "ads:1 "},
        {"a trophy", [](Play play) { ++play.stageCache.challenge.trophy; }, "challenge "},
        {"last week's challenge", [](Play play) { --play.stageCache.challenge.season; }, ""},
        {"the offer", [](Play play) { play.eventCache.beginnerPackage.isLobbyShow = 1; }, "beginner "},
    };
    for (const auto& [what, change, parts] : kCases) {
        // Built anew for each row, so that no edit reaches the next one.
        GameTableFile play = PlayedState();
        change(play);
        EXPECT_EQ(PartsOf(ChangeUpload(play, PlayedState(), kThisWeek)), parts) << what;
    }
}

TEST(UploadForms, AWholeUploadComesBackAsTheSameState) {
    GameTableFile play = PlayedState();
    // PlayedState() has this field filled, so the round trip must restore it from another part of
    // the upload.
    play.inventoryCache.pice.rewardedStage = 0;
    // A building at level 0 is a removed one. In a change it is sent as an entry, but here it must
    // be gone after the round trip, as the expected state has only building 1.
    play.worldCache.buildings[2] = {.id = 2, .lv = 0};
    const RSCacheDownloadAllPacket download = {CompleteUpload(play, kThisWeek)};
    // Comparing the packed bytes covers whatever the format stores, nested lists included, without
    // a comparison for each type.
    EXPECT_EQ(ToMessagePack(StateOfDownload(download)), ToMessagePack(PlayedState()));
}

TEST(UploadForms, ANewDayAndANewMonthAreNoDeeds) {
    const GameTableFile known = PlayedState();
    GameTableFile play = known;
    // One day in seconds, as the daily refresh would move it.
    play.userCache.user.hsRefresh += 86400;
    play.userCache.user.hsCnt = 0;
    play.userCache.playPass.season = 202704;
    play.userCache.playPass.paid.clear();
    // Replaces the whole challenge, so the final stage 2 and the trophy count 9 are lost along
    // with the old season. That loss must not change the mark.
    play.stageCache.challenge = {.season = kThisWeek + 1};
    play.eventCache.beginnerPackage.isLobbyShow = 1;
    EXPECT_EQ(MarkOfDeeds(play), MarkOfDeeds(known));
    play.inventoryCache.items[7].quantity = 0; // The month's medals.
    EXPECT_FALSE(HoldsNewDeeds(play, known));

    // Item 8 goes from 1 to 2. A gain must be noticed even though item 7 fell to 0 just before.
    ++play.inventoryCache.items[8].quantity;
    EXPECT_TRUE(HoldsNewDeeds(play, known));
    EXPECT_NE(MarkOfDeeds(play), MarkOfDeeds(known));
}

} // namespace
} // namespace game
