#include "server/Merge.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/Download.h"
#include "game/save/UploadForms.h"
#include "server/Endpoint.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using namespace engine;
using namespace game;

/// Leaves nothing in it as a new game has it: numbers are 1, lists have two entries, as the pass has two tracks, and
/// nothing is absent.
void Fill(const ValueType& type, void* value) {
    switch (type.kind) {
    case ValueKind::Bool:
    case ValueKind::Integer: ASSERT_TRUE(type.setInteger(value, 1)); return;
    case ValueKind::Real: return type.setReal(value, 1);
    case ValueKind::Text: ASSERT_TRUE(type.parse(value, "1")); return;
    case ValueKind::List:
        ASSERT_TRUE(type.resize(value, 2));
        for (size_t i = 0; i < 2; ++i) Fill(*type.element, type.at(value, i));
        return;
    case ValueKind::Map: return Fill(*type.element, type.entry(value, "1"));
    case ValueKind::Optional: return Fill(*type.element, type.fill(value));
    case ValueKind::Record:
        for (const Field& field : type.record().fields) Fill(*field.type, field.In(value));
        return;
    default: FAIL() << type.name;
    }
}

// Whoever adds a tab to the save, and forgets one of its ways, would lose it on the player's next device.
TEST(Merge, TheChangesOfAPlayedGameMakeANewOneTheSame) {
    RSCacheDownloadAllPacket filled;
    Fill(kValueType<AllTabs>, static_cast<AllTabs*>(&filled));
    const int64_t season = filled.challenge->season;
    const GameTableFile played = StateOfDownload(filled);

    const AllTabs whole = CompleteUpload(played, season);
    AllTabs merged = CompleteUpload({}, season);
    for (const Field& tab : AllTabs::StaticType().fields)
        EXPECT_NE(WriteJson(*tab.type, tab.In(&whole)), WriteJson(*tab.type, tab.In(&merged))) << tab.name;

    Merge(merged, ChangeUpload(played, {}, season));
    for (const Field& tab : AllTabs::StaticType().fields)
        EXPECT_EQ(WriteJson(*tab.type, tab.In(&whole)), WriteJson(*tab.type, tab.In(&merged))) << tab.name;
}

/// Each number and text, with its path; of a list those of its last entry.
void ForEachValue(const ValueType& type, void* value, const std::string& path,
                  const std::function<void(const std::string& path, const ValueType&, void*)>& visit) {
    switch (type.kind) {
    case ValueKind::List:
        if (const size_t count = type.count(value)) ForEachValue(*type.element, type.at(value, count - 1), path, visit);
        return;
    case ValueKind::Optional:
        if (const void* held = type.held(value)) ForEachValue(*type.element, const_cast<void*>(held), path, visit);
        return;
    case ValueKind::Record:
        for (const Field& field : type.record().fields)
            ForEachValue(*field.type, field.In(value), fmt::format("{}/{}", path, field.name), visit);
        return;
    default: return visit(path, type, value);
    }
}

TEST(Merge, AChangeOfOneValueAloneReachesTheServerAndTheNextDevice) {
    // These the server knows better, or they wait for another change of their tab.
    const std::vector<std::string_view> excepted =
        Split("/user/friendCnt /user/snsFriendCnt /user/friendTime /user/snsFriendRwd /user/hsRefresh /user/hsCnt "
              "/user/firstPay /user/consDefStage /user/consDefeats /user/created /user/pid /user/name /user/nameCnt "
              "/shop/purchases/date /shop/purchases/count /shop/purchases/available /evt/events/name "
              "/attend/shipCnt /attend/shipExpire /challenge/season /lastTime",
              ' ');
    RSCacheDownloadAllPacket tabs;
    Fill(kValueType<AllTabs>, static_cast<AllTabs*>(&tabs));
    const GameTableFile before = StateOfDownload(tabs);
    const auto change = [&](const std::string& path, const ValueType& type, void* value) {
        if (type.kind == ValueKind::Bool) return;
        ASSERT_TRUE(type.parse(value, "2"));
        AllTabs merged = CompleteUpload(before, 1);
        Merge(merged, ChangeUpload(StateOfDownload(tabs), before, 1));
        bool isThere = false;
        ForEachValue(kValueType<AllTabs>, &merged, "", [&](const std::string& other, const ValueType&, void* stored) {
            isThere |= other == path && type.print(stored) == type.print(value);
        });
        EXPECT_EQ(isThere, std::ranges::count(excepted, path) == 0)
            << path << (isThere ? " does get there" : " lacks a way up or down, or `SameForUpload` leaves it out");
        ASSERT_TRUE(type.parse(value, "1"));
    };
    ForEachValue(kValueType<AllTabs>, static_cast<AllTabs*>(&tabs), "", change);
}

using ServerMerge = ServerTest;

// Players update when they like, and one of their devices may be behind. This one knows a single tab, and none of its
// fields.
TEST_F(ServerMerge, WhatAnOlderGameDoesNotKnowStaysAsItWas) {
    RQCacheUploadAllPacket filled;
    Fill(kValueType<AllTabs>, static_cast<AllTabs*>(&filled));
    ASSERT_EQ(ann.Ask<RSCacheAllUploadPacket>(filled).code, NONE);
    const std::string stored = ToJson(TabsOf(ann));

    for (const TypeInfo* request : {&RQCacheUploadAllPacket::StaticType(), &RQCacheChangeUploadPacket::StaticType()}) {
        for (const Field& tab : request->fields) {
            const ValueType& type = tab.type->kind == ValueKind::Optional ? *tab.type->element : *tab.type;
            if (type.kind != ValueKind::Record) continue;
            const char key = static_cast<char>(0xA0 + tab.name.size());
            ann.SendPacked(request->name, fmt::format("\x81{}{}\x80", key, tab.name));
            ASSERT_EQ(ann.ReceivePacked(Endpoint::Find(request->name)->answerName).code, NONE);
            ASSERT_EQ(ToJson(TabsOf(ann)), stored) << request->name << " with " << tab.name;
        }
    }
}

/// A wrong date begins the round that is announced for it, and the present one goes on after that.
TEST(Merge, ARoundThatTheGameKeepsBesideTheNextOfItsKindStaysHereToo) {
    GameTableFile known;
    known.eventCache.events[1] = {.name = "ROULETTE", .eventId = 1, .data = {{7}}};
    GameTableFile played = known;
    played.eventCache.events[2] = {.name = "ROULETTE", .eventId = 2};

    AllTabs tabs = CompleteUpload(known, 0);
    Merge(tabs, ChangeUpload(played, known, 0));
    EXPECT_EQ(tabs.evt.events.size(), 2u);

    known = played;
    played.eventCache.events.Erase(1);
    played.eventCache.events[2].last = 5;
    Merge(tabs, ChangeUpload(played, known, 0));
    EXPECT_EQ(tabs.evt.events.size(), 1u);
}

} // namespace
} // namespace server
