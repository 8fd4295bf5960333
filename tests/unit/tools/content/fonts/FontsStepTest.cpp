/*
 * Builds fonts from a list, sources.txt, and checks what the made files hold and how mistakes in
 * the list are told. A line gives a name and a font file, and to cut the font also the number of a
 * face and the letters to keep. The tests read the made fonts back, through Font for the letters
 * and through HarfBuzz for the notices. They need the named fonts to be installed on the system.
 */
#include "content/fonts/FontsStep.h"

#include "engine/core/Problem.h"
#include "engine/text/Font.h"

#include <gmock/gmock.h>
#include <hb-ot.h>

namespace content {
namespace {

using namespace engine;

const std::string kFont = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";

std::string ProblemsOfBuilding(const TemporaryFolder& folder, const std::string& list) {
    // This can't be an ASSERT, which returns without a value and so fits only functions that
    // return void.
    EXPECT_TRUE(WriteFile(folder / "in/sources.txt", list));
    const ProblemCollector problems;
    BuildFonts(folder / "in", folder / "out");
    return problems.ToString();
}

TEST(FontsStep, KeepsOnlyTheLettersAskedFor) {
    const TemporaryFolder folder;
    // The ranges are hexadecimal code points: 41-42 is A and B, 61-61 is a alone. Other letters
    // can stand for themselves. C and b, checked below, come right after the ranges and would show
    // an end that is off by one.
    EXPECT_EQ(ProblemsOfBuilding(folder, "cut " + kFont + " 0 41-42 61-61 ñç"), "");
    const Font font("cut", *ReadFile(folder / "out/cut.otf"));
    for (const char32_t letter : {U'A', U'B', U'a', U'ñ', U'ç'}) EXPECT_TRUE(font.Has(letter));
    for (const char32_t letter : {'C', 'b'}) EXPECT_FALSE(font.Has(letter));
}

/// One of the font's own entries, such as its copyright.
std::string EntryOf(const Path& font, hb_ot_name_id_t id) {
    hb_blob_t* blob = hb_blob_create_from_file(font.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    std::array<char, 500> text{};
    // Goes in as the room in the buffer. As the array starts as zeros, an entry that isn't there
    // is answered as an empty text.
    unsigned size = text.size();
    hb_ot_name_get_utf8(face, id, HB_LANGUAGE_INVALID, &size, text.data());
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return text.data();
}

TEST(FontsStep, ACutFontKeepsItsNoticesButNoReservedName) {
    const std::string fonts = "/usr/share/fonts/";
    // The number after each path is the face: a .ttc is a collection of several, so one must be
    // chosen.
    for (const std::string& font :
         {fonts + "opentype/noto/NotoSansCJK-Bold.ttc 2", fonts + "truetype/woowa-bm/BMJUA_ttf.ttf 0"}) {
        const TemporaryFolder folder;
        EXPECT_EQ(ProblemsOfBuilding(folder, "cut " + font + " 41-42"), "");
        const Path cut = folder / "out/cut.otf";
        EXPECT_THAT(EntryOf(cut, HB_OT_NAME_ID_COPYRIGHT), testing::HasSubstr("2014"));
        EXPECT_THAT(EntryOf(cut, HB_OT_NAME_ID_LICENSE), testing::HasSubstr("SIL Open Font License"));
        EXPECT_NE(EntryOf(cut, HB_OT_NAME_ID_LICENSE_URL), "");
        // The SIL Open Font License lets a changed font keep its notices but not a reserved name,
        // so the family name must be gone.
        EXPECT_EQ(EntryOf(cut, HB_OT_NAME_ID_FONT_FAMILY), "");
    }
}

TEST(FontsStep, NamesTheLineOfEachMistake) {
    const std::pair<std::string, std::string> cases[] = {
        {"lonely", "after the name comes"},
        {"good " + kFont, "there is a font \"good\" already"},
        {"gone /no/such.ttf", "can't read /no/such.ttf"},
        {"cut " + kFont + " 1 20-7e", "the file has no face 1"},
        {"cut " + kFont + " 0", "after the face comes"},
        {"cut " + kFont + " 0 7e-20", "\"7e-20\" is neither"},
    };
    for (const auto& [line, message] : cases) {
        const TemporaryFolder folder;
        EXPECT_THAT(ProblemsOfBuilding(folder, "good " + kFont + "\n" + line),
                    testing::HasSubstr("sources.txt:2: " + message));
        // A mistake in one line doesn't keep the font of another line from being made.
        EXPECT_TRUE(std::filesystem::exists(folder / "out/good.otf"));
    }
}

} // namespace
} // namespace content
