/*
 * Opens the Dialogs page of the gallery and checks that a press and a release on one button each
 * change the picture taken right after, with no wait in between.
 */
#include "engine/text/ShownWords.h"
#include "play/Session.h"
#include "script/Player.h"

#include <gtest/gtest.h>

namespace play {
namespace {

using namespace engine;

TEST(WindowsPage, PressAndReleaseEachShowInTheVeryNextPicture) {
    const Session session(Options::ForGallery("Dialogs", 270, 480));
    player::Wait(2);
    player::Do({.kind = InputEvent::Kind::Key, .key = Key::Back});
    player::Wait(1);
    const Image resting = *player::TakePicture();
    player::Wait(0.1f);
    // Two equal pictures 0.1 seconds apart show that nothing moves by itself, so a later
    // difference comes from the press.
    ASSERT_TRUE(player::TakePicture()->pixels == resting.pixels);

    const Vec2 button = FindWords("Three").value();
    player::Do({InputEvent::Kind::Press, button});
    const Image pressed = *player::TakePicture();
    EXPECT_FALSE(pressed.pixels == resting.pixels);

    player::Do({InputEvent::Kind::Release, button});
    const Image released = *player::TakePicture();
    EXPECT_NE(released.At(135, 240), pressed.At(135, 240)) << "the dialog";
    EXPECT_NE(released.At(5, 240), pressed.At(5, 240)) << "the dimming";
}

} // namespace
} // namespace play
