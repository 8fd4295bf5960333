/*
 * Lays out short texts and checks where lines break, how overflow is handled, and where glyphs and
 * carets end up. Laid() makes a layout from a text and a format; WidthOf() measures with it, so
 * that boxes are given as the room some sample text needs and not as font-dependent numbers.
 * Lines() turns a finished layout back into a string with its breaks marked, and ExpectLines()
 * joins the three for the tables of wrapping cases. Offsets are bytes, y grows upwards, and the
 * default font size is 40.
 */
#include "engine/text/TextLayout.h"

#include "engine/core/Assets.h"
#include "engine/text/Unicode.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

TextLayout Laid(std::string_view text, const TextFormat& format = {}) {
    TextLayout layout;
    layout.Update(text, format);
    return layout;
}

float WidthOf(std::string_view text, const TextFormat& format = {}) {
    return Laid(text, format).Bounds().Size().x;
}

/// The shown letters, with "|" wherever the next stands on another line.
std::string Lines(const TextLayout& layout) {
    // A layout may hold fewer letters than its text, for instance when it is clamped, so the text
    // is cut to those laid out.
    const std::string_view text = FirstLetters(layout.PlainText(), layout.LetterCount());
    std::string lines;
    for (size_t offset = 0; offset < text.size(); offset = NextLetter(text, offset)) {
        // The byte before offset belongs to the previous letter, so a caret at another height
        // there means that a new line begins here. A line break itself is counted to the line it
        // ends.
        if (offset > 0 && layout.CaretAt(offset).min.y != layout.CaretAt(offset - 1).min.y) lines += '|';
        lines += FirstLetters(text.substr(offset), 1);
    }
    return lines;
}

using TextLayoutTest = EngineTest;

struct Wrapping {
    std::string_view text, roomFor, lines;
};

void ExpectLines(std::span<const Wrapping> cases, TextAlign align = TextAlign::Left) {
    for (const auto& [text, roomFor, lines] : cases) {
        // The height of 0 sets no limit here, since GrowHeight lets the text run on below; only
        // the width matters.
        const TextFormat format{.align = align, .box = {WidthOf(roomFor), 0}, .overflow = TextOverflow::GrowHeight};
        EXPECT_EQ(Lines(Laid(text, format)), lines);
    }
}

TEST_F(TextLayoutTest, WrapsWhereEachScriptAllows) {
    // Spaces at a line's end need no room, so all three stay behind "two". A full stop may not
    // begin a line and takes 同 down with it. Where not even one letter fits, as "m" in the width
    // of "i", each line still gets one, which keeps the wrapping from running forever.
    ExpectLines({{
        {"pop two blocks", "pop two blo", "pop two |blocks"},
        {"pop two   blocks", "pop two", "pop two   |blocks"},
        {"블록을 터뜨려요", "블록을 터뜨", "블록을 |터뜨려요"},
        {"点击相同方块", "点击相同", "点击相同|方块"},
        {"点击相同。方块", "点击相同", "点击相|同。方块"},
        {"mmmmm", "mm", "mm|mm|m"},
        {"mm", "i", "m|m"},
        {"a\n\nb\r\nc", "plenty", "a\n|\n|b\r\n|c"},
    }});
}

TEST_F(TextLayoutTest, JapaneseLinesEndBetweenPhrases) {
    // A phrase keeps its particles and endings, so a line may end well before its room is used up:
    // the first case has room for タップ but breaks behind the comma.
    ExpectLines({{
        {"おなじ色がならんだところを、タップしてね。", "おなじ色がならんだところを、タップ",
         "おなじ色がならんだところを、|タップしてね。"},
        {"こんなに大きなかたまりは、ボムになるよ。", "こんなに大きなかたまりは、ボムにな",
         "こんなに大きなかたまりは、|ボムになるよ。"},
        {"ブロックを消すと星が出てくる！", "ブロックを消すと星が出", "ブロックを消すと星が|出てくる！"},
        {"それはすべて受け取れます", "それはすべて受け取", "それはすべて|受け取れます"},
        // Without such a place, a line ends behind を, or else by the general rules.
        {"サポートにご意見をお聞かせください。", "サポートにご意見をお聞かせ", "サポートにご意見を|お聞かせください。"},
        {"ありがとうございます！", "ありがとうござ", "ありがとうござ|います！"},
    }});
}

TEST_F(TextLayoutTest, LinesEndAtPunctuationIfThatCostsNoFurtherLine) {
    // With room for nine letters, 点击这里， and the eight after it make two lines either way, so the
    // comma wins. One case further, ten letters follow the comma and would need a third line, so
    // the first line is filled instead. Behind the short 啊， no break is made, even though two
    // lines would do.
    ExpectLines({{
        {"Sorry! I’m Tuck. I rolled all the way home.", "I rolled all the way home. I rolled",
         "Sorry! I’m Tuck. |I rolled all the way home."},
        {"It needs Cottage Lv. 2 to begin", "It needs Cottage Lv. 2 to", "It needs Cottage Lv. 2 to |begin"},
        {"消除木箱旁边的方块，就能打破木箱。", "消除木箱旁边的方块，就能打", "消除木箱旁边的方块，|就能打破木箱。"},
        {"ひとつ見つかった。あとは、ふりこと針だ。", "ひとつ見つかった。あとは、ふりこと",
         "ひとつ見つかった。|あとは、ふりこと針だ。"},
        {"点击这里，所有木箱都会打破", "点击这里，所有木箱", "点击这里，|所有木箱都会打破"},
        {"点击这里，所有的木箱都会被打破", "点击这里，所有木箱", "点击这里，所有的木|箱都会被打破"},
        {"啊，所有的木箱都会打破", "啊，所有的木箱都会", "啊，所有的木箱都会|打破"},
    }});
}

TEST_F(TextLayoutTest, NoChineseOrJapaneseLetterStandsAloneOnTheLastLine) {
    // Five of the six letters would fit, but 块 would be left over, so the break moves to four and
    // two. Punctuation does not count as company: 体。 fetches 合 as well. This holds for the end of
    // each paragraph, and a text of one letter stays as it is.
    ExpectLines({{
        {"点击相同方块", "点击相同方", "点击相同|方块"},
        {"它们会合体。\n威力更大！", "它们会合", "它们会|合体。\n|威力|更大！"},
        {"アカウント", "アカウン", "アカウ|ント"},
        {"炸", "炸", "炸"},
    }});
}

TEST_F(TextLayoutTest, ACentredTextLeavesNoShortWordAloneBelowIt) {
    // "between" would still fit on the first line but goes down to keep "stages." company. OK
    // stays alone because the text itself breaks before it, and "so" because fetching the only
    // other word would empty the first line.
    const Wrapping cases[] = {
        {"Thirty days without ads between stages.", "Thirty days without ads between sta",
         "Thirty days without ads |between stages."},
        {"It needs two lines at least\nOK", "It needs two lines at", "It needs two lines at |least\n|OK"},
        {"Unavoidably so", "Unavoidably", "Unavoidably |so"},
        {"啊！愿意去应用商店给我们评分？", "啊！愿意去应用商店给我们", "啊！愿意去应用商店给我们|评分？"},
    };
    ExpectLines(cases, TextAlign::Center);
}

TEST_F(TextLayoutTest, EachOverflowTreatsTooMuchTextItsOwnWay) {
    // The width takes one "pop" and the height of 95 two lines of the default size, so the three
    // words overflow unless they shrink.
    const auto laid = [](TextOverflow overflow, int maxLines = 0) {
        return Laid("pop pop pop", {.box = {WidthOf("pop p"), 95}, .overflow = overflow, .maxLines = maxLines});
    };
    EXPECT_EQ(Lines(laid(TextOverflow::Free)), "pop pop pop");
    EXPECT_EQ(Lines(laid(TextOverflow::GrowHeight)), "pop |pop |pop");
    EXPECT_EQ(Lines(laid(TextOverflow::GrowHeight, 1)), "pop ");
    EXPECT_EQ(Lines(laid(TextOverflow::Clamp)), "pop |pop ");
    // Two words of three letters give 6 glyphs, as spaces get none.
    EXPECT_EQ(laid(TextOverflow::Clamp).Glyphs().size(), 6);

    const TextLayout shrunk = laid(TextOverflow::Shrink);
    EXPECT_EQ(shrunk.Glyphs().size(), 9);
    EXPECT_LE(shrunk.Bounds().Size().x, WidthOf("pop p") + 0.1f);
    EXPECT_LE(shrunk.Bounds().Size().y, 95.1f);
    // One line at most makes the text smaller instead of cutting it, unlike GrowHeight above,
    // which drops what follows the first line.
    EXPECT_EQ(Lines(laid(TextOverflow::Shrink, 1)), "pop pop pop");
}

TEST_F(TextLayoutTest, ShrinksNoMoreThanNeededAndRatherThanSplitAWord) {
    const float width = WidthOf("Configuración");
    EXPECT_EQ(Laid("Configuración", {.box = {width, 200}}).FontSize(), 40);
    // Without a named overflow the text shrinks: three quarters of the width turn 40 into 30, and
    // the word stays in one piece.
    const TextLayout layout = Laid("Configuración", {.box = {width * 0.75f, 200}});
    EXPECT_EQ(layout.LineCount(), 1);
    EXPECT_NEAR(layout.FontSize(), 30, 0.2f);
}

TEST_F(TextLayoutTest, AlignsInItsBoxOrToTheOrigin) {
    EXPECT_EQ(Laid("Hi", {.align = TextAlign::TopLeft}).Bounds(), (Rect{{0, -40}, {WidthOf("Hi"), 0}}));
    // The box is centred on the origin, so 400 by 200 ends at x = 200 and y = -100.
    const TextLayout layout = Laid("i\nlonger", {.align = TextAlign::BottomRight, .box = {400, 200}});
    EXPECT_NEAR(layout.Bounds().max.x, 200, 0.01f);
    EXPECT_NEAR(layout.Bounds().min.y, -100, 0.01f);
    // Offset 1 is the end of the short first line, which shows that each line is aligned and not
    // just the block as a whole.
    EXPECT_NEAR(layout.CaretAt(1).min.x, 200, 0.01f);
}

TEST_F(TextLayoutTest, CentresTheFontsOwnH) {
    for (const FontRole role : {FontRole::Title, FontRole::Description}) {
        const TextLayout layout = Laid("H", {.size = 200, .role = role});
        const PlacedGlyph& glyph = layout.Glyphs()[0];
        // If the H rises 140 above its baseline, the baseline has to lie at -70 for the middle of
        // the letter to meet the origin. The tolerance of 1 allows for whole pixels in the
        // rasterized glyph.
        EXPECT_NEAR(glyph.position.y, static_cast<float>(-glyph.font->Rasterize(glyph.id, 200).top) / 2, 1);
    }
}

TEST_F(TextLayoutTest, KernsAndSpaces) {
    const TextFormat chinese{.font = Assets::Get().Load<Font>("noto_sc")};
    EXPECT_LT(WidthOf("AV", chinese), WidthOf("A", chinese) + WidthOf("V", chinese) - 0.1f);
    // Chinese fonts often draw ’ as wide as a whole character; here it may take hardly more room
    // than an "i".
    EXPECT_LT(WidthOf("Lumi’s", chinese), WidthOf("Lumiis", chinese) + 2);
    const Vec2 grown = Laid("abc\nabc", {.spacing = {3, 7}}).Bounds().Size() - Laid("abc\nabc").Bounds().Size();
    // Three letters have two gaps of 3 between them, and two lines one gap of 7; nothing is added
    // behind the last.
    EXPECT_NEAR(grown.x, 6, 0.01f);
    EXPECT_NEAR(grown.y, 7, 0.01f);
}

TEST_F(TextLayoutTest, MarkupColoursOnlyWhenAskedTo) {
    // A [-] returns to the colour before, so d is red again after the green c. The third [-] has
    // nothing left to end and still disappears, while [x] and [12345g] are no colours and stay as
    // text.
    const std::string_view text = "a[ff0000]b[00ff00]c[-]d[-][-]e[x][12345g]";
    EXPECT_EQ(Laid(text).PlainText(), text);

    const TextLayout layout = Laid(text, {.markup = true});
    EXPECT_EQ(layout.PlainText(), "abcde[x][12345g]");
    const std::optional<Color> colors[] = {{}, Color::Rgb(0xff0000), Color::Rgb(0x00ff00), Color::Rgb(0xff0000), {}};
    for (size_t i = 0; i < std::size(colors); ++i) EXPECT_EQ(layout.Glyphs()[i].color, colors[i]) << i;
}

TEST_F(TextLayoutTest, AnEmojiIsWholeOrLeftOutAndOtherMissingLettersShowABox) {
    // Each of these is one letter made of several code points in most cases, and no part of it may
    // remain as a glyph or as a gap.
    for (const std::string emoji : {"😀", "👨‍👩‍👧", "🇰🇷", "1️⃣", "🏃‍♀️", "♀\u200d♂"}) {
        EXPECT_EQ(Laid("a" + emoji + "b").Glyphs().size(), 2) << emoji;
        EXPECT_EQ(WidthOf("a" + emoji + "b"), WidthOf("ab")) << emoji;
    }
    EXPECT_EQ(Laid("♥\ufe0f").Glyphs().size(), 1);
    for (const std::string_view missing : {"ก", "\xff"}) {
        EXPECT_EQ(Laid(missing).Glyphs()[0].id, Laid("□").Glyphs()[0].id);
    }
}

TEST_F(TextLayoutTest, ATapOnACaretFindsItsOffsetAgain) {
    const std::string_view text = "añ 한글\n\ne\u0301 end\n";
    const TextLayout layout = Laid(text, {.box = {WidthOf("한글 "), 0}, .overflow = TextOverflow::GrowHeight});
    for (size_t offset = 0; offset < text.size(); offset = NextLetter(text, offset)) {
        // The shift by 2 and 5 stands for a finger that does not hit the caret exactly.
        EXPECT_EQ(layout.OffsetAt(layout.CaretAt(offset).Center() + Vec2{2, 5}), offset);
    }
    EXPECT_EQ(layout.OffsetAt({-999, 999}), 0);
    // Right of the first line the answer is the place before its space: offset 4, behind the
    // space, already belongs to the next line.
    EXPECT_EQ(layout.OffsetAt({999, 999}), text.find(' '));
    EXPECT_EQ(layout.OffsetAt({0, -999}), text.size());
    // The line break at the end opens an empty last line, and the final caret stands there.
    EXPECT_EQ(layout.CaretAt(text.size()).min.y, layout.Bounds().min.y);
    EXPECT_EQ(Laid("").CaretAt(0), Rect::Around({}, {0, 40}));
}

TEST_F(TextLayoutTest, AHugeTextStaysInItsBox) {
    for (const std::string piece : {"m", "W’", "가 ", "あ", "\n", "\u0301", "\xf0", "🇰🇷", "\uffff"}) {
        std::string text;
        for (int i = 0; i < 100'000; ++i) text += piece;
        const TextLayout layout = Laid(text, {.box = {600, 100}});
        EXPECT_LE(layout.Bounds().Size().x, 600.1f);
        EXPECT_LE(layout.Bounds().Size().y, 100.1f);
        // Of 100,000 pieces only what can fit may be laid out, however far the text would shrink.
        EXPECT_LT(layout.Glyphs().size(), 1000);
    }
}

} // namespace
} // namespace engine
