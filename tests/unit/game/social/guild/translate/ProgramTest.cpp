/*
 * Checks how chat lines are translated: what is sent, which answers count, how many requests may
 * run together and how long a translation is kept. Requests go over the real transport to a small
 * service that the fixture starts, whose address and key reach Program through a config table.
 * Kept translations live in memory and in a file, and a test moves them between the two by saving
 * and loading. The server time decides whether they have expired.
 */
#include "game/social/guild/translate/Program.h"

#include "engine/device/Device.h"
#include "engine/net/Network.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "support/GameTest.h"
#include "support/TranslationService.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

constexpr int64_t kNow = 1'800'000'000;
constexpr int64_t kThirtyDays = 2'592'000;

class ProgramTest : public GameTest {
protected:
    // The service is a member and so already exists when its address is written into the table.
    // The table has to be added before ReloadContent, or the requests wouldn't find the service.
    // kNow is the moment from which the age of a translation is counted.
    ProgramTest() {
        Network::Get().Install(MakeSystemTransport());
        AddContent("tables/config_FE.csv", "index,keyword,value,note\n"
                                           "1,translateAddress," +
                                               mService.Address() +
                                               ",\n"
                                               "2,translateKey,hidden,\n"
                                               "3,translateKeyHeader,Service-Key,\n"
                                               "4,translateRegion,moon,\n"
                                               "5,translateRegionHeader,Service-Region,\n");
        ReloadContent();
        LoginState::Set({true, true, 1, "session"});
        TimeManager::Instance()->SetRealServerTime(kNow);
    }

    /// What the callback hears until the request has ended.
    std::vector<std::string> Translate(const std::string& line) {
        std::vector<std::string> heard;
        const RoutineHandle request = Program::RequestTranslate(line, [&](const auto& text) { heard.push_back(text); });
        // The answer comes over a real connection, so real time has to pass between the ticks.
        // After 20,000 rounds of at least a millisecond the wait is given up. The callback writes
        // into a local vector, which is why the request has to end before the return.
        for (int i = 0; i < 20'000 && request.IsRunning(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Tick();
        }
        EXPECT_FALSE(request.IsRunning());
        return heard;
    }

    // Saving also empties the memory, as the check in the middle shows. What is found after
    // loading therefore comes from the file.
    static void Reopen() {
        Program::SaveTranslatedMessage();
        EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "");
        Program::LoadTranslatedMessage();
    }

    TranslationService mService;
};

TEST_F(ProgramTest, ALineTravelsWithKeyRegionAndLanguage) {
    mService.Answer("Hallo", R"([{"detectedLanguage":{"language":"de","score":1},"translations":[{"text":"Hello"}]}])");
    EXPECT_THAT(Translate("\"Hallo\""), ElementsAre("Hello"));
    EXPECT_THAT(mService.TakeRequests(),
                ElementsAre(AllOf(StartsWith("POST /translate?api-version=3.0&to=en-US HTTP"),
                                  HasSubstr("\r\nService-Key: hidden\r\n"), HasSubstr("\r\nService-Region: moon\r\n"),
                                  HasSubstr("\r\nContent-Type: application/json\r\n"),
                                  EndsWith("\r\n\r\n"
                                           R"([{"Text":"\"Hallo\""}])"))));
    // An empty line is not sent at all, and its callback hears nothing.
    EXPECT_THAT(Translate(""), IsEmpty());
    EXPECT_THAT(mService.TakeRequests(), IsEmpty());
}

TEST_F(ProgramTest, OnlyASoundAnswerHasTranslations) {
    // Keys are matched whatever their case, and the callback hears the texts one by one, across
    // all entries. An error beside the translations, a status of 401, broken JSON or an empty body
    // gives nothing. Entries of the wrong type are passed over without harm.
    const std::tuple<std::string, int, std::vector<std::string>> cases[] = {
        {R"([{"Translations":[{"Text":"One"},{"TEXT":"Two"}]},{"translations":[{"text":"Three"}]}])",
         200,
         {"One", "Two", "Three"}},
        {R"([{"translations":[{"text":"no"}],"error":{"code":1}}])", 200, {}},
        {R"([{"translations":[{"text":"no"}]}])", 401, {}},
        {R"([{"translations":[{"text":7},"no",{}]},7])", 200, {}},
        {R"([{"translations":[{"text":"no"}]})", 200, {}},
        {"", 200, {}},
    };
    for (const auto& [answer, status, texts] : cases) {
        mService.Answer("Hallo", answer, status);
        EXPECT_EQ(Translate("Hallo"), texts) << answer;
    }
}

TEST_F(ProgramTest, ThreeLinesAreOnTheirWayAtMost) {
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(Program::IsAvailableTranslate());
        Program::RequestTranslate("Hallo", [](const std::string&) {});
    }
    EXPECT_FALSE(Program::IsAvailableTranslate());

    // The chat opens again: those that still run must not count below none.
    Program::InitTranslate();
    // InitTranslate starts the count anew while the first three may still be running. If their
    // ends were subtracted, the count would fall to -3, and three more requests would bring it
    // only to 0, leaving room where there is none.
    Translate("Hallo");
    for (int i = 0; i < 3; ++i) Program::RequestTranslate("Hallo", [](const std::string&) {});
    EXPECT_FALSE(Program::IsAvailableTranslate());
}

TEST_F(ProgramTest, TranslationsOutlastARunForThirtyDaysAndOneLanguage) {
    Program::SetTranslatedMsg("Hallo", "Hello");
    // The first translation of a line stays: a second one doesn't replace it.
    Program::SetTranslatedMsg("Hallo", "Hi");
    Reopen();
    EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "Hello");

    // Nothing is saved while the language is Korean, so the file keeps the English translation and
    // loading it in English brings it back.
    ASSERT_TRUE(Device::Get().Override("language", "ko-KR"));
    Program::LoadTranslatedMessage();
    EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "");
    ASSERT_TRUE(Device::Get().Override("language", "en-US"));
    Program::LoadTranslatedMessage();

    // A minute before the thirty days are over the translation is still there, and at the exact
    // second it is gone. Reopen also saves here, and that must not renew the date, or the entry
    // would be just 60 seconds old at the last check.
    TimeManager::Instance()->SetRealServerTime(kNow + kThirtyDays - 60);
    Reopen();
    EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "Hello");
    TimeManager::Instance()->SetRealServerTime(kNow + kThirtyDays);
    Reopen();
    EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "");
}

TEST_F(ProgramTest, NoLineIsTooOddToBeKept) {
    std::string families;
    // One family is four people held together by three joiners, 25 bytes in UTF-8, so fifty make a
    // line of 1,250 bytes. The other line has the quotes, the backslash and the line break that
    // JSON must escape.
    for (int i = 0; i < 50; ++i) families += "👨‍👩‍👧‍👦";
    for (const std::string& line : {std::string("[b]\"Hallo\"\\\n"), families}) {
        Program::SetTranslatedMsg(line, line);
        Reopen();
        EXPECT_EQ(Program::GetTranslatedMsg(line), line);
    }
}

TEST_F(ProgramTest, ABrokenFileIsAnEmptyOne) {
    Program::SetTranslatedMsg("Hallo", "Hello");
    Program::SaveTranslatedMessage();
    // Cuts the file off in the middle of a string. Loading must neither fail nor find half of the
    // word.
    ASSERT_TRUE(WriteFile(Engine::Get().PlayerFolder() / "translator.json", R"({"Hallo":{"Msg":"He)"));
    Program::LoadTranslatedMessage();
    EXPECT_EQ(Program::GetTranslatedMsg("Hallo"), "");
}

} // namespace
} // namespace game
