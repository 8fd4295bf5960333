/*
 * Writes the start pack, unpacks it as a page does, and starts the engine on the unpacked files
 * alone. Then it goes through the languages and checks that the fonts have the letters that must
 * show before the other fonts arrive. All of this runs once for each of the two amounts of
 * letters. The texts to show come from the project's own content, so a gap in the pack can't hide
 * itself.
 */
#include "content/packages/StartPack.h"

#include "content/Make.h"
#include "engine/core/Assets.h"
#include "engine/core/Text.h"
#include "engine/text/Fonts.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/Folders.h"
#include "game/tables/Language.h"
#include "game/tables/LocailManager.h"
#include "support/EngineTest.h"

namespace content {
namespace {

using namespace engine;

/// As a page does. Answers the folder that stands for its root.
Path Unpacked(game::Letters letters) {
    // Each pack is made once and its folder stays until the program ends, as the fixture asks for
    // the same root three times. Whether it is there must be asked before roots[letters], which
    // creates the entry.
    static std::map<game::Letters, TemporaryFolder> roots;
    const bool isUnpacked = roots.contains(letters);
    const Path root = roots[letters].Where();
    if (isUnpacked) return root;
    const std::vector<Path> content = game::ContentFolders();
    EXPECT_TRUE(WriteStartPack(content.back(), content.front(), root / "start.pack", letters));
    const std::string pack = *ReadFile(root / "start.pack");
    // The pack starts with one line for each file, its size and its path, then an empty line, then
    // the bytes of the files in the same order. With the head "5 x/data/a", the place starts at
    // 12, and the first 5 bytes go to data/a, since the path counts only after its first slash.
    size_t place = pack.find("\n\n") + 2;
    for (const std::string_view line : Split(std::string_view(pack).substr(0, place - 2), '\n')) {
        const size_t size = ParseNumber<size_t>(line.substr(0, line.find(' '))).value();
        EXPECT_TRUE(WriteFile(root / line.substr(line.find('/') + 1), pack.substr(place, size)));
        place += size;
    }
    // The sizes must add up to the end of the pack, or bytes are missing or left over.
    EXPECT_EQ(place, pack.size());
    return root;
}

class StartPack : public EngineTest, public testing::WithParamInterface<game::Letters> {
protected:
    StartPack()
        : EngineTest({.contentFolders = {Unpacked(GetParam()) / "data/made", Unpacked(GetParam()) / "data/written"},
                      .playerFolder = Unpacked(GetParam()) / "player"}) {}
};

INSTANTIATE_TEST_SUITE_P(, StartPack, testing::Values(game::Letters::Few, game::Letters::Many));

TEST_P(StartPack, ShowsInEachLanguageWhatItMustBeforeAllFontsAreThere) {
    const Path content = game::ContentFolders().back();
    game::AssetBundleManager::Instance()->Initialize(game::PackageForm::Zips);
    std::map<std::string_view, std::string_view> names{{"kr", "혜원"}, {"jp", "佐藤"}, {"cn", "刘伟"}, {"tw", "淑芬"}};
    for (const game::Language& language : game::kLanguages) {
        game::LocailManager::Instance()->ChangeLanguage(language.type, game::LocailManager::Choice::ForThisRun);
        game::LocailManager::Instance()->LoadResourceFont();
        std::string text = "Lumi’s□★♥♪ŁukaszNguyễnАндрійΓιώργοςҚанат" +
                           *ReadFile(content / "tables/team_language.csv") +
                           *ReadFile(content / fmt::format("builtin/tables/text_system_{}.csv", language.countryCode));
        // A language without an entry in names gets an empty one here, which adds nothing to the
        // text.
        if (GetParam() == game::Letters::Many) text += names[language.countryCode];
        // Whole tables and pages are asked for only where the pack's letters reach what the
        // language needs. Otherwise the texts of the start, put together above, are enough.
        if (language.letters <= GetParam()) {
            for (const std::string_view table : {"text", "text_server"})
                text += *ReadFile(content / fmt::format("tables/{}_{}.csv", table, language.countryCode));
            text += *ReadFile(content / "site/licences.html");
            for (const Path& page : FilesBelow(content / "site" / language.countryCode, ".html"))
                text += *ReadFile(page);
        }
        // Line breaks are not drawn, so no font needs a letter for them.
        std::erase(text, '\n');
        for (const FontRole role : {FontRole::Title, FontRole::Description})
            EXPECT_EQ(Fonts::Get().ChainOf(role).MissingLetters(text), "") << language.countryCode;
    }
}

} // namespace
} // namespace content
