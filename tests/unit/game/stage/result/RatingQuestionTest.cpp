/*
 * Opens the result of a win and checks whether it asks the player about the game, and where the
 * answers lead. The stage, the first clear, the stored answer, the network and the store review
 * have a say in it. Win removes the open windows, shows a result, waits and returns the question
 * or null. The stored answer outlives a win, so a test that needs the question unanswered sets it
 * to 0 first.
 */
#include "game/frame/LocalPrefs.h"
#include "game/stage/result/UIWindowGameResultNormal.h"
#include "game/ui/rating/UIWindowDialogAppraise.h"
#include "game/ui/rating/UIWindowDialogReview.h"
#include "support/LinkTest.h"

namespace game {
namespace {

class RatingQuestionTest : public LinkTest {
protected:
    RatingQuestionTest() { GameConfiguration::Current().SetDomainAndVesionCheck(SoundInfo()); }

    /// The question, if the result of this win asks it.
    UIWindowDialogAppraise* Win(int16_t stage, bool isFirstClear = true) {
        Windows().RemoveAllUI();
        Windows().OpenModalWindow<UIWindowGameResultNormal>({.mFirstClear = isFirstClear, .mStageId = stage});
        TickFor(1.5f);
        // Skips inactive windows, as a question that was closed earlier must not count as asked.
        return Windows().FindUIWindow<UIWindowDialogAppraise>(Inactive::Skip);
    }
};

TEST_F(RatingQuestionTest, ComesAtTwoFirstClearsAndTheSecondTimeOnlyIfUnanswered) {
    // Stage 10018 asks even with an answer stored, 10048 only without one, and 10019 not at all; a
    // repeated clear of 10018 does not ask either.
    const struct {
        int16_t stage;
        bool isFirstClear;
        int answered;
        bool asks;
    } kCases[] = {
        {10018, true, 1, true},  {10018, false, 0, false}, {10048, true, 0, true},
        {10048, true, 1, false}, {10019, true, 0, false},
    };
    for (const auto& [stage, isFirstClear, answered, asks] : kCases) {
        LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, answered);
        EXPECT_EQ(Win(stage, isFirstClear) != nullptr, asks) << stage << " " << isFirstClear << " " << answered;
    }
}

TEST_F(RatingQuestionTest, NeverComesOfflineNorInAStoreReview) {
    Network::Get().Install(nullptr);
    EXPECT_FALSE(Win(10018));

    // With a server back, the review flag alone can hold the question back.
    Network::Get().Install(std::make_shared<ScriptedServer>());
    DomainInfo info = SoundInfo();
    info.versions[0].isReview = 1;
    GameConfiguration::Current().SetDomainAndVesionCheck(info);
    EXPECT_FALSE(Win(10018));
}

TEST_F(RatingQuestionTest, OnlyWhoLikesTheGameIsSentToTheStoreAndNobodyIsAskedAgain) {
    const std::tuple<std::string_view, std::string_view, std::string> kCases[] = {
        {"no", "confirm", ""}, {"yes", "rate", "http://127.0.0.1:8080/store"}};
    for (const auto& [answer, secondAnswer, address] : kCases) {
        LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, 0);
        Tap(*Win(10018), answer);
        TickFor(1);
        Tap(*Windows().FindUIWindow<UIWindowDialogReview>(Inactive::Skip), secondAnswer);
        EXPECT_EQ(Device::Get().LastOpenedAddress(), address);
        TickFor(1);
        EXPECT_EQ(Shows("Write to us"), answer == "no");
        Windows().InActiveWindowSubTopLayer();
        // Stage 10048 asks when unanswered, so silence here proves that the answer was stored.
        EXPECT_FALSE(Win(10048));
    }
}

} // namespace
} // namespace game
