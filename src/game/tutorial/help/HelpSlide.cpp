/*
 * Builds the pictures of help pages from rows of letters. HelpSlides translates a letter into
 * sprite names, and HelpSlide lays those out on a centred grid, adds the hand and scales the whole
 * to the room it gets. CheckTemplate goes through the same lookup, so it complains about letters
 * that Draw would leave out without a word.
 */
#include "game/tutorial/help/HelpSlide.h"

#include "engine/core/Assets.h"
#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"

#include <fmt/format.h>

#include <set>

namespace game {
namespace {

constexpr float kCell = 110;
constexpr float kGreatestScale = 1.3f;
constexpr float kSecondsInBeat = 0.5f;
constexpr size_t kFewestSlides = 2;
constexpr size_t kMostSlides = 4;

constexpr std::string_view kCommonLegend[] = {
    "_=",          "x=help_pop",     "b=block_blue",     "g=block_green",  "o=block_orange",    "p=block_purple",
    "r=block_red", "y=block_yellow", "1=crate_1",        "2=crate_2",      "3=crate_3",         "#=stone",
    "c=carpet",    "-=special_row",  "!=special_column", "*=special_bomb", "^=special_missile", "@=special_rainbow",
};

std::optional<std::vector<std::string>> FindIn(const auto& legend, char letter) {
    const std::string start{letter, '='};
    for (const std::string_view entry : legend) {
        if (!entry.starts_with(start)) continue;
        const std::vector<std::string_view> sprites = Split(entry.substr(start.size()), '+');
        return std::vector<std::string>(sprites.begin(), sprites.end());
    }
    return std::nullopt;
}

} // namespace

DESCRIBE(HelpSlides) {
    type.Field("legend", &HelpSlides::mLegend);
}

DESCRIBE(HelpSlide) {
    type.Field("rows", &HelpSlide::mRows);
    type.Field("tap", &HelpSlide::mTap);
    type.Field("beats", &HelpSlide::mBeats);
}

// The template's own legend comes first, so it can give a common letter another meaning on its
// page.
std::optional<std::vector<std::string>> HelpSlides::SpritesOf(char letter) const {
    auto own = FindIn(mLegend, letter);
    return own ? own : FindIn(kCommonLegend, letter);
}

void HelpSlides::CheckTemplate(std::vector<std::string>& complaints) const {
    const std::vector<HelpSlide*> slides = Object().FindAllBelow<HelpSlide>(Inactive::Include);
    if (slides.size() < kFewestSlides || slides.size() > kMostSlides)
        complaints.emplace_back("a help page has two to four slides.");

    std::string letters;
    for (const HelpSlide* slide : slides) {
        for (const std::string& row : slide->mRows) {
            if (row.size() != slide->mRows.front().size())
                complaints.push_back(fmt::format("\"{}\" must be as long as its slide's first row.", row));
            letters += row;
        }
    }
    // The set leaves one of each letter, so a letter used in many cells is reported once.
    for (const char letter : std::set(letters.begin(), letters.end())) {
        const auto sprites = SpritesOf(letter);
        if (!sprites) complaints.push_back(fmt::format("the legend doesn't explain \"{}\".", letter));
        for (const std::string& name : sprites.value_or(std::vector<std::string>())) {
            if (const auto sprite = Assets::Get().TryLoad<Sprite>(name); !sprite) complaints.push_back(sprite.Reason());
        }
    }
}

float HelpSlide::Seconds() const {
    return static_cast<float>(mBeats) * kSecondsInBeat;
}

// The longest row sets the width, so shorter rows still lie within the measured area.
Vec2 HelpSlide::CellCount() const {
    size_t columns = 0;
    for (const std::string& row : mRows) columns = std::max(columns, row.size());
    return {static_cast<float>(columns), static_cast<float>(mRows.size())};
}

// Cells count from the top left, but positions from the middle with y upwards, hence the swapped
// subtraction for y. With 3 columns and 2 rows the middle is (1, 0.5), so cell (0, 0) lands at
// (-110, 55).
Vec2 HelpSlide::PositionOf(Vec2 cell) const {
    const Vec2 middle = (CellCount() - Vec2{1, 1}) / 2;
    return Vec2{cell.x - middle.x, middle.y - cell.y} * kCell;
}

void HelpSlide::Draw(const HelpSlides& slides, Vec2 room) {
    SceneObject& cells = SceneObject::Create("cells", &Object());
    // As the first sibling, the cells come before the template's own children and the hand.
    cells.SetSiblingIndex(0);
    for (size_t row = 0; row < mRows.size(); ++row) {
        for (size_t column = 0; column < mRows[row].size(); ++column) {
            const auto sprites = slides.SpritesOf(mRows[row][column]);
            // An unexplained letter leaves its cell empty.
            if (!sprites) continue;
            for (const std::string& sprite : *sprites) {
                SceneObject& piece = SceneObject::Create(sprite, &cells);
                piece.SetPosition(PositionOf({static_cast<float>(column), static_cast<float>(row)}));
                piece.Add<Picture>().SetSprite(sprite);
            }
        }
    }
    if (SceneObject* hand = mTap.x >= 0 ? Instantiate("ui/tutorial/slide_hand", &Object()) : nullptr)
        hand->SetPosition(PositionOf(mTap));

    // Without rows the size is zero, and the scale below would divide by it.
    if (mRows.empty()) return;
    const Vec2 size = CellCount() * kCell;
    // The tighter side decides, so the drawing keeps its proportions. In a room of 500 by 500, 5
    // by 4 cells measure 550 by 440 and shrink to about 0.91; 2 by 2 cells could grow to 2.27 but
    // stop at 1.3.
    Object().SetScale(std::min({room.x / size.x, room.y / size.y, kGreatestScale}));
}

} // namespace game
