/*
 * Events go through the log manager into a small file, which the tests read back as text. BuildFor
 * sets the server type that decides whether anything is sent, and so comes before the first event.
 */
#include "game/analytics/LogManager.h"

#include "app/standins/AnalyticsFile.h"
#include "engine/core/Clock.h"
#include "game/frame/LocalPrefs.h"
#include "game/protocol/RewardItem.h"
#include "support/TablesTest.h"

namespace game {
namespace {

class LogManagerTest : public TablesTest {
protected:
    LogManagerTest() {
        // This 9000 comes out as the 9 at the start of each logged line.
        Clock::Get().PretendUtc(9000);
        LogManager::Install(app::MakeAnalyticsFile("analytics", kLimit));
    }

    void BuildFor(std::string_view servers) {
        AddContent("builtin/game_conf.json", fmt::format(R"({{"mConnectDomainType": "{}"}})", servers));
    }
    static std::string Sent(std::string_view file = "analytics.log") {
        const Result<std::string> text = ReadFile(Engine::Get().PlayerFolder() / file);
        // A file that was never written reads as empty, so "nothing sent" needs no case of its
        // own.
        return text ? *text : "";
    }

    static constexpr size_t kLimit = 200;
};

TEST_F(LogManagerTest, SendsEventsWithTheirParametersAndFirstStepsOnce) {
    BuildFor("Beta");
    AddTable("item.csv", "index,invenType\n5,0\n6,0\n10,0\n");
    Load();
    LogManager::SendOnce("A00_Start");
    EXPECT_EQ(Sent(), "") << "this is no new player";
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_NEW_USER, true);
    LogManager::SendOnce("A00_Start");
    LogManager::SendOnce("A00_Start");
    LogManager::Send("");
    LogManager::Send("Stage", {{"Main", "Win\n"}, {"Continue", 2}, {"Share", 0.5}});
    for (const auto [item, quantity] : {std::pair{5, 1}, {10, 30}, {6, 1}, {10, 0}})
        LogManager::RewardItemLogSend({.itemId = item, .quantity = quantity}, "Quest");
    // The line break in "Win\n" became a space, hence two spaces before Continue. The empty name,
    // item 6 and the zero quantity leave no line.
    EXPECT_EQ(Sent(), "9 A00_Start\n9 Stage Main=Win  Continue=2 Share=0.5\n9 HeartGet Quest=1\n9 GoldGet Quest=30\n");
}

TEST_F(LogManagerTest, ADevelopersBuildSendsNothing) {
    BuildFor("Dev");
    LogManager::Send("Stage");
    EXPECT_EQ(Sent(), "");
}

TEST_F(LogManagerTest, TheFileStaysSmallAndKeepsTheNewest) {
    BuildFor("Production");
    for (int i = 0; i < 100; ++i) LogManager::Send("Event", {{"n", i}});
    EXPECT_TRUE(Sent().ends_with("n=99\n"));
    // The older lines move to a second file, so the limit holds for both together: at most 400
    // bytes.
    EXPECT_LE(Sent().size() + Sent("analytics.old.log").size(), 2 * kLimit);
}

TEST_F(LogManagerTest, HelpersAreCountedInTheirSlots) {
    AddTable("config_FE.csv", "index,keyword,value\n1,stagereadyitem,\"{1,2}\"\n2,ingamestageitem,\"{11,12,13,14}\"\n");
    Load();
    for (const int item : {2, 11, 11, 14, 99}) LogManager::GetLogValue().SkillItemUse(item);
    // Each list has three slots: 1, 2 and an empty one, then 11, 12 and 13. Item 2 counts once and
    // 11 twice; 14 lies beyond the third slot and 99 is in neither list, so both are dropped.
    EXPECT_EQ(LogManager::GetLogValue().GetSkillItemUseCntConvertString(), "0.1.0.2.0.0");
}

} // namespace
} // namespace game
