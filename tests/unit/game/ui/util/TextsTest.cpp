/*
 * Checks the texts made from durations, counts, items and dates at the values where their form
 * changes. The fixture loads small text and item tables, so that expected strings can be traced to
 * a row. The date test needs no tables and also covers numbers that are no dates.
 */
#include "game/frame/Dates.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"

#include "game/tables/LocailManager.h"
#include "game/tables/rows/ItemRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using namespace UIUtils;

class UITexts : public TablesTest {
protected:
    UITexts() {
        AddTable("text_en.csv", "index,text\n"
                                "7,Gold\n1004001,{0}%\n"
                                "1001000,{0}d left\n1001001,{0}h left\n1001002,{0}m left\n1001003,ending\n"
                                "1001035,{0}d\n1001036,{0}h\n1001037,{0}m\n1001038,<1m\n"
                                "1008016,{0}d ago\n1008015,{0}h ago\n1008014,{0}m ago\n1008013,now\n");
        // Item 10 has the name 7, which is the index of "Gold" in the text table. Some functions
        // below take the item's index and others the text's.
        AddTable("item.csv", "index,invenType,name\n10,2,7\n");
        Load();
        TakeProblems();
    }
};

TEST_F(UITexts, AUnitIsUsedOnceMoreThanOneOfItIsLeft) {
    const struct {
        int64_t seconds;
        std::string_view oneLine, bare, ago, challenge;
    } kCases[] = {
        {-5, "ending", "<1m", "now", "ending"},        {60, "ending", "<1m", "now", "ending"},
        {61, "1m left", "1m", "1m ago", "00:01"},      {3600, "60m left", "60m", "60m ago", "01:00"},
        {3601, "1h left", "1h", "1h ago", "01:00"},    {86400, "24h left", "24h", "24h ago", "24:00"},
        {86401, "1d left", "1d", "1d ago", "2d left"}, {2 * 86400, "2d left", "2d", "2d ago", "2d left"},
    };
    for (const auto& [seconds, oneLine, bare, ago, challenge] : kCases) {
        SCOPED_TRACE(seconds);
        EXPECT_EQ(GetRemainTime(seconds, true), oneLine);
        EXPECT_EQ(GetRemainTime(seconds, false), bare);
        EXPECT_EQ(GetLastTime(seconds), ago);
        EXPECT_EQ(GetRemainTimeChallenge(seconds), challenge);
    }
}

TEST_F(UITexts, TheLargestUnitOfAClockDoesNotWrap) {
    // 3725 seconds are 62 minutes and 5 seconds. The first pattern shows just the seconds, while
    // the second keeps all 62 minutes. 90061 seconds are 25 hours, 1 minute and 1 second, which
    // the fourth pattern splits into a day and an hour.
    EXPECT_EQ(GetTimeString(3725, TimeStringType::LongTimePattern1), "05");
    EXPECT_EQ(GetTimeString(3725, TimeStringType::LongTimePattern2), "62:05");
    EXPECT_EQ(GetTimeString(90061, TimeStringType::LongTimePattern3), "25:01:01");
    EXPECT_EQ(GetTimeString(90061, TimeStringType::LongTimePattern4), "1D 01:01:01");
    EXPECT_EQ(GetTimeStringAuto(3599), "59:59");
    EXPECT_EQ(GetTimeStringAuto(3600), "01:00:00");
}

TEST_F(UITexts, CountsAndItems) {
    EXPECT_EQ(GetCountComma(-1234567), "-1,234,567");
    EXPECT_EQ(GetCountPersent(12), "12%");
    EXPECT_EQ(GetQuantityForX(7, 1200), "Gold x1,200");
    EXPECT_EQ(GetItemNameQuantity(10, 1200), "Gold 1,200");
    // An item that is not in the table gives an empty text, and no type below.
    EXPECT_EQ(GetItemNameQuantity(11, 1200), "");
    EXPECT_EQ(GetItemType(10), ItemType::ITEMS);
    EXPECT_EQ(GetItemType(11), ItemType::NONE);
}

TEST_F(UITexts, NumbersAreWrittenAsThePlayersLanguageDoes) {
    const std::tuple<SystemLanguage, std::string_view, std::string_view> cases[] = {
        {SystemLanguage::Korean, "3,000", "12.05"},
        {SystemLanguage::Portuguese, "3.000", "12,05"},
        {SystemLanguage::Spanish, "3\u00a0000", "12,05"},
    };
    for (const auto& [language, thousands, hundredths] : cases) {
        LocailManager::Instance()->ChangeLanguage(language, LocailManager::Choice::ForThisRun);
        EXPECT_EQ(GetCountComma(3000), thousands);
        EXPECT_EQ(GetHundredths(1205), hundredths);
    }
}

TEST(Dates, WholeNumberDatesGoThereAndBack) {
    // 23:59:59 UTC on 29 February 2024. One second later March begins, and 86400 less than that is
    // the start of the leap day.
    constexpr int64_t lastSecondOfALeapDay = 1'709'251'199;
    EXPECT_EQ(DateConvertIntTime(GetUnixTime(lastSecondOfALeapDay)), 20240229);
    EXPECT_EQ(DateConvertIntMonthTime(lastSecondOfALeapDay), 202402);
    EXPECT_EQ(UIUtils::GetUnixTimestamp(GetDateTimeFromIntDate(20240229)), 1'709'251'200 - 86400);
    // Times before 1970 must round down to the day before, not towards zero.
    EXPECT_EQ(DateConvertIntTime(GetUnixTime(-1)), 19691231);
    // Times beyond the calendar end at its last day instead of overflowing.
    EXPECT_EQ(DateConvertIntTime(GetUnixTime(INT64_MAX)), 99991231);
    // A month 13, a leap day in a common year, a day 0, too few or too many digits, zero and a
    // negative number all give kZeroDate.
    for (const int noDay : {20241301, 20230229, 20240100, 240229, 0, -20240229, 120240229})
        EXPECT_EQ(GetDateTimeFromIntDate(noDay), kZeroDate) << noDay;
}

} // namespace
} // namespace game
