/*
 * Opens the help list from the pause popup of a running stage and turns its pages, then goes
 * through all lessons in all languages. A page shows either slides that change with time or a
 * film, and the tests tell the two apart by the slide that is active and the state of the video
 * player.
 */
#include "game/tutorial/help/UITutorialList.h"

#include "engine/video/VideoPlayer.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/tables/LocailManager.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/help/HelpSlide.h"
#include "support/StageTest.h"
#include "support/WindowFlaws.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using UITutorialListTest = StageTest;

// Inactive slides are skipped, so a page without slides and one that shows two at once both give
// "not one slide".
std::string ShownSlide(const UITutorialList& list) {
    const auto slides = list.Object().FindAllBelow<HelpSlide>(Inactive::Skip);
    return slides.size() == 1 ? slides[0]->Object().Name() : "not one slide";
}

TEST_F(UITutorialListTest, SlidesTurnOverThePausedStageAndOnlyAnotherPageStartsAnew) {
    AddContent("templates/ui/help/group.prefab", R"(<HelpSlides>
        <HelpSlide name="a" rows="r"/><HelpSlide name="b" rows="g"/><HelpSlide name="c" rows="y"/></HelpSlides>)");
    ReloadContent();
    PassTheGate();
    Begin(DrawnStage{kNoMoveWins});
    Stage().OnPauseButtonPressed();
    Tap(WaitFor<UIStagePausePopup>(), "help");
    const UITutorialList& list = WaitFor<UITutorialList>();

    // The stage is paused, so the slides must run on a time that the pause doesn't stop.
    TickFor(0.25f);
    EXPECT_EQ(ShownSlide(list), "b");
    // A tap on the page already open must not restart it: the show goes on from "b" to "c". Coming
    // back from another page does start at "a".
    Tap(list, "0/topic");
    Settle();
    EXPECT_EQ(ShownSlide(list), "c");
    Tap(list, "1/topic");
    EXPECT_THAT(TextOf(list, "sentence"), testing::HasSubstr("missile"));
    Settle();
    Tap(list, "0/topic");
    EXPECT_EQ(ShownSlide(list), "a");

    PressBack();
    Settle();
    EXPECT_FALSE(Shown<UITutorialList>());
    EXPECT_TRUE(Shown<UIStagePausePopup>());
}

TEST_F(UITutorialListTest, EachPageHasSlidesOrAFilmAndFitsInEachLanguage) {
    for (const Language& language : kLanguages) {
        LocailManager::Instance()->ChangeLanguage(language.type, LocailManager::Choice::ForThisRun);
        ReloadContent();
        UITutorialList& list = *Windows().OpenModalWindow<UITutorialList>();
        Settle();
        for (int index = 0; const auto& lesson : *Tables().GetStageStartTutorials()) {
            list.OnSelectedItem(index++);
            const bool hasFilm =
                list.Object().FindBelow<VideoPlayer>(Inactive::Skip)->GetState() != VideoPlayer::State::Closed;
            // Both sides are bools, so this demands exactly one of the two: a single slide or a
            // film.
            EXPECT_NE(ShownSlide(list) != "not one slide", hasFilm) << lesson->index;
            EXPECT_THAT(FlawsOf(PartOf(list, "page")), testing::IsEmpty()) << lesson->index << language.countryCode;
        }
    }
}

} // namespace
} // namespace game
