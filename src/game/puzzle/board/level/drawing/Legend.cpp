/*
 * Builds the one shared legend, looks signs up in it and puts their records on the board. The
 * group functions fill `signs` once, on the first call of Legend::Get(); after that the list is
 * constant, so the pointers that lookups return stay valid. BlockNamed joins colours, words and
 * letters into one lookup, which the settings readers use.
 */
#include "game/puzzle/board/level/drawing/Legend.h"

#include "engine/core/Text.h"
#include "game/puzzle/board/level/LevelFile.h"

namespace game::drawing {

const Legend& Legend::Get() {
    static const Legend whole = [] {
        Legend legend;
        // These functions may store finish and read functions but mustn't call Get(), since the
        // static is still being built.
        legend.AddBasics();
        legend.AddObstacles();
        legend.AddRails();
        legend.AddBosses();
        for (const Sign& sign : legend.signs) {
            // FindLetter returns the first match, so the second sign with a letter finds the other
            // one and fails.
            const bool hasLetterOfItsOwn = sign.letter == 0 || legend.FindLetter(sign.letter) == &sign;
            ASSERT(hasLetterOfItsOwn);
        }
        return legend;
    }();
    return whole;
}

const Sign* Legend::FindLetter(char letter) const {
    // Signs without a letter hold 0, so a search for 0 would find one of them; the next line turns
    // that into null.
    const auto sign = std::ranges::find(signs, letter, &Sign::letter);
    return sign == signs.end() || letter == 0 ? nullptr : &*sign;
}

const Sign* Legend::FindWord(std::string_view word) const {
    const auto sign = std::ranges::find_if(signs, [word](const Sign& each) {
        // "crates" matches by the added "s", "foxes" by its plural. Most plurals are empty and
        // would match an empty word, which the return below rules out.
        return !each.word.empty() && (word == each.word || word == each.plural || word == std::string(each.word) + 's');
    });
    return sign == signs.end() || word.empty() ? nullptr : &*sign;
}

std::shared_ptr<LevelTile> Draft::Put(const Sign& sign, Cell cell) {
    const auto tile = std::static_pointer_cast<LevelTile>(MakeLevelRecord(sign.record));
    tile->x = cell.x;
    tile->y = cell.y;
    tile->index = sign.block;
    LevelLayer& tiles = level.tileLayers[sign.layer];
    // The layer may be new, so it is sized to the board before the cell is filled. The board's
    // size must therefore be set before the first piece.
    tiles.resize(level.GetTotalCount());
    tiles.at(IndexOf(cell)) = tile;
    ++counts[sign.word];
    return tile;
}

Result<int> Draft::CellNamed(std::string_view word) const {
    // A place off the board isn't returned; it falls through to the failure at the end.
    if (const std::optional<Cell> place = ParsePlace(word); place && IndexOf(*place) >= 0) return IndexOf(*place);
    for (const Figure& figure : figures) {
        if (word == std::string_view(&figure.letter, 1)) return IndexOf(figure.cells.front());
    }
    return Fail("\"{}\" is no place on the board.", word);
}

std::optional<BlockColor> ColorNamed(std::string_view word) {
    // Relies on the colours having the values from 0 to Yellow without a gap.
    for (int i = 0; i <= static_cast<int>(BlockColor::Yellow); ++i) {
        if (EqualIgnoringCase(word, EnumName(static_cast<BlockColor>(i)))) return static_cast<BlockColor>(i);
    }
    return std::nullopt;
}

int BlockOf(BlockColor color) {
    constexpr int kBlueBlock = 101;
    /// No row of the block table: it only keeps the cell from being a hole.
    constexpr int kRandomBlock = 110;
    // The colour's enum value is its offset from 101, so the enum's order must match the block
    // table. Random is handled apart.
    return color == BlockColor::Random ? kRandomBlock : kBlueBlock + static_cast<int>(color);
}

std::optional<int> BlockNamed(std::string_view word) {
    if (const std::optional<BlockColor> color = ColorNamed(word)) return BlockOf(*color);
    const Sign* sign = word.size() == 1 ? Legend::Get().FindLetter(word.front()) : Legend::Get().FindWord(word);
    // Signs such as '_' and '#' exist but have block 0, so they count as unnamed.
    return sign && sign->block != 0 ? std::optional(sign->block) : std::nullopt;
}

} // namespace game::drawing
