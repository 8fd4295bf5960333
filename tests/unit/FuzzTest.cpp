// Levels, templates and packages will come from downloads. Each reader gets real content with random damage, and must
// answer without a crash or a hang. The seed is fixed; under the sanitizers the run is longer.
// The same for tables stands in game/tables/csv/CsvMistakesTest.cpp.

#include "engine/core/Json.h"
#include "engine/core/MessagePack.h"
#include "engine/scene/Prefab.h"
#include "game/frame/DomainInfo.h"
#include "game/packages/Package.h"
#include "game/packages/ResourceUtils.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "inspect/LevelTraps.h"
#include "support/EngineTest.h"

#include <fstream>
#include <random>

namespace game {
namespace {

using namespace std::string_view_literals;

constexpr int kRounds = __has_feature(address_sanitizer) ? 6000 : 600;

class Fuzz : public EngineTest {
protected:
    size_t Below(size_t limit) { return limit == 0 ? 0 : mRandom() % limit; }

    std::string Damaged(std::string bytes) {
        constexpr std::array kPieces{"\""sv,       ","sv,
                                     "|"sv,        "\n"sv,
                                     "\r"sv,       "{"sv,
                                     "}"sv,        "["sv,
                                     "("sv,        "<"sv,
                                     "/>"sv,       "#"sv,
                                     "\\"sv,       "\0"sv,
                                     "/"sv,        "../"sv,
                                     "-"sv,        "1e999"sv,
                                     "null"sv,     "99999999999999999999"sv,
                                     "\xFF\xFE"sv, "\xFF\xFF\xFF\x7F"sv};
        for (size_t blows = 1 + Below(4); blows > 0; --blows) {
            const size_t at = Below(bytes.size());
            const std::string_view piece = kPieces[Below(kPieces.size())];
            switch (Below(6)) {
            case 0: bytes.replace(at, 1, 1, static_cast<char>(mRandom())); break;
            case 1: bytes.replace(at, piece.size(), piece); break;
            case 2: bytes.insert(at, piece); break;
            case 3: bytes.erase(at, Below(20)); break;
            case 4: bytes.insert(at, bytes.substr(Below(bytes.size()), Below(200))); break;
            default: bytes.resize(Below(4) == 0 ? at : bytes.size());
            }
        }
        return bytes;
    }

    /// `read` tells whether it found the bytes sound. Unless both answers come, the damage doesn't reach the reader.
    void Run(const std::function<bool()>& read) {
        int sound = 0;
        for (int round = 0; round < kRounds; ++round) sound += read();
        EXPECT_GT(sound, 0);
        EXPECT_LT(sound, kRounds);
    }

private:
    std::mt19937 mRandom{7};
};

TEST_F(Fuzz, Json) {
    const std::string text =
        ToJson(DomainInfo{.endDown = 1'800'000'000, .service = "집", .versions = {{1, "1.0", "a"}, {0, "1.1", "b"}}});
    Run([&] {
        const Result<DomainInfo> read = FromJson<DomainInfo>(Damaged(text), "fuzz.json");
        if (read) EXPECT_TRUE(FromJson<DomainInfo>(ToJson(*read), "again.json")) << ToJson(*read);
        return static_cast<bool>(read);
    });
}

TEST_F(Fuzz, MessagePack) {
    const DomainInfo info{.endDown = 1'800'000'000, .service = "집", .versions = {{1, "1.0", "a"}, {0, "1.1", "b"}}};
    const std::string bytes = ToMessagePack(info, TypeTags::Write);
    Run([&] {
        const Result<DomainInfo> read = FromMessagePack<DomainInfo>(Damaged(bytes));
        if (read) EXPECT_TRUE(FromMessagePack<DomainInfo>(ToMessagePack(*read)));
        return static_cast<bool>(read);
    });
}

TEST_F(Fuzz, Levels) {
    const std::string drawing = "colors: red blue\ngoals: crates, 9 red\nL.r c..\n===\n#12\n#@.\n#..";
    const std::string file = WriteLevel(*ReadLevelDrawing(drawing));
    Run([&] {
        const Result<Level> level = Below(4) == 0 ? ReadLevelDrawing(Damaged(drawing)) : ReadLevel(Damaged(file), "");
        // The check looks at every cell that a level names.
        if (level) inspect::FindLevelTraps(*level, [](int) { return nullptr; });
        return static_cast<bool>(level);
    });
}

TEST_F(Fuzz, Templates) {
    std::vector<std::string> texts;
    for (const std::string& file : Assets::Get().List("templates", ".prefab")) {
        if (const std::string text = *Assets::Get().Read(file); text.size() < 2000) texts.push_back(text);
    }
    Run([&] {
        const ProblemCollector problems;
        Prefab::FromText(Damaged(texts[Below(texts.size())]))->MakeDetached({});
        return problems.Problems().empty();
    });
}

TEST_F(Fuzz, Packages) {
    const std::string zip = *ReadFile(ResourceUtils::ToStreamingAssetsPath("assetbundles/tables"));
    // Most of a zip file is packed text; its directory, at the end, is where the reader has to think.
    const size_t directory = zip.find("PK\1\2");
    const TemporaryFolder folder;
    Run([&] {
        std::ofstream(folder / "fuzz") << (Below(4) == 0 ? Damaged(zip)
                                                         : zip.substr(0, directory) + Damaged(zip.substr(directory)));
        const auto package = Package::OpenFile(folder / "fuzz");
        if (!package) return false;
        const std::vector<std::string> paths = (*package)->List("");
        return !paths.empty() && (*package)->Read(paths[Below(paths.size())]);
    });
}

} // namespace
} // namespace game
