/*
 * Draws the gallery's pages and compares them with approved pictures, then taps about on them at
 * random to see that they hold out. The first two tests run once for each page, with a session of
 * its own for the taps, while the last goes through the gallery in a single session. Random places
 * come from a fixed seed, so a failure comes again on the next run.
 */
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "gallery/Pages.h"
#include "play/GallerySheet.h"
#include "play/Session.h"
#include "script/Player.h"
#include "support/NoErrors.h"
#include "support/Pictures.h"

namespace play {
namespace {

using namespace engine;

// The last part of the template's path names both the approved picture and the test, so it has to
// differ from page to page.
std::string FileNameOf(const gallery::Page& page) {
    return Path(page.templateName).filename();
}

// Held as a member, so that it lives from before the test's body until after its end.
class GalleryPage : public testing::TestWithParam<gallery::Page> {
    NoErrors mNoErrors;
};

TEST_P(GalleryPage, Picture) {
    const Result<std::vector<Image>> pictures = PicturesOfPage(GetParam().name, 480, 1, PageBar::Hidden);
    ASSERT_TRUE(pictures) << pictures.Reason();
    // Such a page changes with the tables, so it has no approved picture to match. That it can be
    // drawn at all has been tested by now.
    if (GetParam().picture == gallery::PagePicture::FollowsTables) return;
    EXPECT_TRUE(LooksAsApproved(player::Sheet({*pictures}), FileNameOf(GetParam())));
}

// On every page, and so well above 5,000 over the gallery. The bar is left to the test below.
TEST_P(GalleryPage, SurvivesRandomTaps) {
    constexpr int kTaps = 1000;
    constexpr float kBelowBar = 0.88f;
    const Session session(Options::ForGallery(GetParam().name, 135, 240));
    Random random(7);
    const auto somewhere = [&] {
        return Vec2{random.Range(0.0f, 1.0f), random.Range(0.0f, kBelowBar)} * Screen::Get().Size();
    };

    // Of 1000 taps, every 20th is followed by a drag and every 50th by a picture, which makes 50
    // drags and 20 pictures. A tap that quits the session ends the loop without a failure.
    for (int tap = 0; tap < kTaps && !player::HasQuit(); ++tap) {
        player::Tap(somewhere());
        player::Wait(random.Range(0.0f, 0.1f));
        if (tap % 20 == 0) player::Drag(somewhere(), somewhere(), 0.1f);
        if (tap % 50 == 0) ASSERT_TRUE(player::TakePicture());
    }
}

INSTANTIATE_TEST_SUITE_P(, GalleryPage, testing::ValuesIn(gallery::AllPages().begin(), gallery::AllPages().end()),
                         [](const auto& each) { return FileNameOf(each.param); });

TEST(Gallery, PagesCanBeLeftInTheMiddleOfAnything) {
    const NoErrors noErrors;
    const Session session(Options::ForGallery("", 135, 240));
    Random random(7);
    // Four turns for each page there is. The key comes right after the tenth tap, with no wait in
    // between, so whatever the taps have begun is still under way.
    for (size_t turn = 0; turn < 4 * gallery::AllPages().size(); ++turn) {
        for (int tap = 0; tap < 10; ++tap)
            player::Tap(Vec2{random.Range(0.1f, 0.9f), random.Range(0.1f, 0.85f)} * Screen::Get().Size());
        player::Do({.kind = InputEvent::Kind::Key, .key = Key::Right});
        ASSERT_TRUE(player::TakePicture());
    }
}

} // namespace
} // namespace play
