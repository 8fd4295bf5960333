// A strip of twelve frames for each combination. To see one large: ./play gallery Combinations

#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIRoot.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "play/Session.h"
#include "script/Player.h"
#include "support/NoErrors.h"
#include "support/Pictures.h"
#include "support/Specials.h"

namespace game {
namespace {

// The two block numbers name the gallery button that lays the pair out, and the seconds say how
// long the film runs. Combinations with a rainbow get the longest films.
struct Film {
    const char* name;
    int tapped;
    int partner;
    float seconds;
};

constexpr Film kFilms[] = {
    {"cross", kRow, kColumn, 1.1f},
    {"wide_cross", kRow, kBomb, 1.1f},
    {"giant_bomb", kBomb, kBomb, 2.5f},
    {"missile_line", kMissile, kRow, 1.5f},
    {"missile_bomb", kMissile, kBomb, 1.5f},
    {"missile_missile", kMissile, kMissile, 1.6f},
    {"rainbow_line", kRainbow, kRow, 3.1f},
    {"rainbow_bomb", kRainbow, kBomb, 3.1f},
    {"rainbow_missile", kRainbow, kMissile, 4},
    {"rainbow_rainbow", kRainbow, kRainbow, 5.8f},
};

/// Without sky and buttons, and small enough to keep.
Image OnlyTheBoards(const Image& film) {
    // Measured in pixels of the 360 by 640 session that the test opens. Another session size would
    // need other numbers here.
    constexpr int kTop = 195;
    constexpr int kHeight = 280;
    constexpr int kShrink = 4;
    Image boards = Image::Filled(film.width, 2 * kHeight, {});
    // The film has two rows of frames. If it is 1280 high, the second row is moved up by 195 + 640
    // = 835, which brings its board to the top of the strip.
    for (const int row : {0, 1}) {
        // The strip cuts off what lies below the board, which would otherwise spill over the edge
        // of its row.
        Image strip = Image::Filled(film.width, kHeight, {});
        strip.Paste(film, 0, -kTop - row * film.height / 2);
        boards.Paste(strip, 0, row * kHeight);
    }
    // Two strips of 280 make 560, which shrinks to a height of 140.
    return boards.Resized(boards.width / kShrink, boards.height / kShrink);
}

// The member outlives the session, which is local to the test body, so errors while the session
// closes are noticed too.
class CombinationFilm : public testing::TestWithParam<Film> {
    NoErrors mNoErrors;
};

TEST_P(CombinationFilm, Picture) {
    const Film& film = GetParam();
    const play::Session session(play::Options::ForGallery("Combinations", 360, 640));
    player::Wait(0.1f);
    const std::string button = fmt::format("{}+{}", film.tapped, film.partner);
    // The button is named after both numbers, joined by a plus. It has to exist, since the result
    // is used without a test.
    UIRoot::Get().Object().FindChild(button, Depth::Descendants)->Get<Button>().Click();
    player::Wait(2);

    const PuzzleTileGrid& grid = World::Get().FindFirst<PuzzleBoard>(Inactive::Skip)->Grid();
    player::Tap(PuzzleCamera::Instance()->WorldToScreen(grid.GetTilePos({4, 3})));
    // The film starts right after the tap, so its first frames show the combination beginning.
    const Result<Image> strip = player::TakeFilm(film.seconds);
    ASSERT_TRUE(strip) << strip.Reason();
    // The film's name picks the approved picture, so renaming an entry of kFilms also calls for a
    // renamed picture.
    EXPECT_TRUE(LooksAsApproved(OnlyTheBoards(*strip), fmt::format("combination_{}", film.name)));
}

INSTANTIATE_TEST_SUITE_P(, CombinationFilm, testing::ValuesIn(kFilms),
                         [](const auto& each) { return each.param.name; });

} // namespace
} // namespace game
