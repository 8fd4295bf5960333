#include "engine/Engine.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/VorbisFile.h"
#include "engine/core/Assets.h"
#include "engine/core/Clock.h"
#include "engine/motion/AnimationController.h"
#include "engine/render/Shader.h"
#include "engine/scene/Prefab.h"
#include "engine/text/Font.h"
#include "engine/video/desktop/VideoFile.h"
#include "fuzz/Reader.h"
#include "game/frame/Format.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/Package.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/tables/TableFiles.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/csv/ConfigurationReader.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/video/SmiLoader.h"
#include "inspect/LevelTraps.h"
#include "simulator/Round.h"
#include "support/Ogg.h"
#include "support/Zip.h"

#include <cstdlib>
#include <fstream>

namespace fuzz {
namespace {

using namespace engine;
using namespace game;

/// Large files only slow the search down.
std::vector<std::string> SmallFiles(std::string_view folder, std::string_view ending, size_t mostBytes = 3000) {
    std::vector<std::string> texts;
    for (const std::string& file : Assets::Get().List(folder, ending)) {
        if (std::string text = *Assets::Get().Read(file); text.size() <= mostBytes) texts.push_back(std::move(text));
    }
    return texts;
}

/// For readers that want a file.
Path FileOf(std::string_view bytes) {
    static const TemporaryFolder sFolder;
    std::ofstream(sFolder / "file") << bytes; // `WriteFile` would wait for the disk.
    return sFolder / "file";
}

std::vector<std::string> Manifests() {
    BundleManifest manifest{.mBundleVersion = "1.2.3", .mDownloadUrl = "http://127.0.0.1/patch"};
    manifest.Add("tables", "a");
    manifest.Add("art_lobby", "b");
    return {manifest.ToText()};
}

void ReadManifest(std::string_view text) {
    const Result<BundleManifest> manifest = BundleManifest::FromText(text);
    if (!manifest) return;
    BundleSet set;
    manifest->ChecksumHash(set);
    manifest->ChecksumVersion(set);
    manifest->ChangeCacheHash(set);
    manifest->ToVersionCode();
    ASSERT(BundleManifest::FromText(manifest->ToText()));
}

std::vector<std::string> Packages() {
    return {MakeZip({{"a.txt", "some words", {}}, {"folder/b.csv", "index,name\n1,a", {}}})};
}

void ReadPackage(std::string_view bytes) {
    const Result<std::shared_ptr<Package>> package = Package::OpenFile(FileOf(bytes));
    if (!package) return;
    for (const std::string& path : (*package)->List("")) std::ignore = (*package)->Read(path);
}

std::vector<std::string> Levels() {
    std::vector<std::string> levels = SmallFiles("levels/", ".level");
    for (std::string& drawing : levels) {
        if (const Result<Level> level = ReadLevelDrawing(drawing)) drawing = WriteLevel(*level);
    }
    return levels;
}

void InspectLevel(const Result<Level>& level) {
    // This looks at every cell and block that a level names.
    if (level) inspect::FindLevelTraps(*level, [](int index) { return BlockTables::GetBlockData(index).Get(); });
}

/// Whatever passes as a level can be played.
void PlayLevel(std::string_view text) {
    constexpr int kMoves = 3;
    constexpr int kPatience = 3 * kTicksPerSecond;
    Result<Level> level = ReadLevel(text, "fuzz");
    if (!level) return;
    const Result<simulator::Round*> round = simulator::Round::Start(simulator::RoundPlan::ForLevel(std::move(*level)));
    for (int moves = 0, ticks = 0; round && moves <= kMoves && ticks < kPatience; ++ticks) {
        Engine::Get().Tick();
        if (!(*round)->AwaitsMove()) continue;
        const std::vector<PuzzleMove> possible = (*round)->Board().ListMoves();
        if (possible.empty()) break;
        (*round)->Board().MakeMove(possible[possible.size() / 2]);
        ++moves;
    }
    if (round) (*round)->Object().Destroy();
    Engine::Get().Tick();
}

std::vector<std::string> Tables() {
    std::vector<std::string> tables;
    for (const TableFile& file : AllTableFiles()) {
        constexpr size_t kSomeRows = 1500;
        const std::optional<std::string> text = ReadTableFile(file.Source(), file.PathFor("en"));
        if (text) tables.push_back(fmt::format("{}\n{}", file.name, text->substr(0, kSomeRows)));
    }
    return tables;
}

void ReadTable(std::string_view bytes) {
    const auto [name, text] = SplitAtFirstLine(bytes);
    for (const TableFile& file : AllTableFiles()) {
        if (file.name != name) continue;
        std::vector<Problem> mistakes;
        const auto rows = CSVReader::Parse(file.kind, file.Source(), name, std::string(text), &mistakes);
        CSVReader::Parse(file.kind, file.Source(), name, std::string(text));
        if (!rows || !file.makeRecord) continue;
        const AnyRow record = file.makeRecord();
        ConverterRowColumn(*rows, *file.record, const_cast<void*>(record.Get()), name, &mistakes);
    }
}

/// What templates and animations name lies where it always does.
class OneFile final : public AssetSource {
public:
    OneFile(std::string_view path, std::string_view bytes) : mPath(path), mBytes(bytes) {}

    bool Has(std::string_view path) const override { return path == mPath; }
    Result<std::string> Read(std::string_view) const override { return std::string(mBytes); }
    std::vector<std::string> List(std::string_view) const override { return {}; }

private:
    std::string_view mPath;
    std::string_view mBytes;
};

template <class Kind>
Result<Asset<Kind>> LoadFrom(std::string_view path, std::string_view bytes, std::string_view name = {}) {
    const auto source = std::make_shared<OneFile>(path, bytes);
    Assets::Get().Mount(source);
    Result<Asset<Kind>> loaded = Kind::Load(Assets::Get(), name.empty() ? path : name);
    Assets::Get().Unmount(*source);
    return loaded;
}

void LoadEffect(std::string_view bytes) {
    std::ignore = LoadFrom<AudioClip>("sound/fuzz.ogg", WithChecksums(std::string(bytes)));
}

void PlayMusic(std::string_view bytes) {
    const Result<Asset<AudioClip>> clip = LoadFrom<AudioClip>("sound/bgm/fuzz.ogg", WithChecksums(std::string(bytes)));
    if (!clip) return;
    const VorbisFile file = OpenVorbis((*clip)->Packed());
    std::array<float, 2 * 20'000> both;
    for (int part = 0; part < 3; ++part)
        ReadLoop(*file, std::span(both).first<20'000>(), std::span(both).last<20'000>());
}

void WriteInFont(std::string_view bytes) {
    const Result<Asset<Font>> font = LoadFrom<Font>("fonts/fuzz.otf", bytes, "fuzz");
    if (!font) return;
    (*font)->CapitalHeight();
    std::vector<Font::Glyph> glyphs;
    (*font)->Shape("Lumi's 7 \u00e9\u6f22", glyphs);
    for (const Font::Glyph& glyph : glyphs) (*font)->Rasterize(glyph.id, 40);
}

/// A second of moving colours with a tone.
std::vector<std::string> Videos() {
    const TemporaryFolder folder;
    const std::string command =
        fmt::format("ffmpeg -v error -f lavfi -i testsrc=size=32x32:rate=5:duration=1 -f lavfi -i sine=duration=1 "
                    "-c:v libx264 -pix_fmt yuv420p -c:a aac -b:a 8k -movflags +faststart '{}'",
                    (folder / "a.mp4").string());
    const bool isMade = std::system(command.c_str()) == 0;
    ASSERT(isMade && VideoFile::Open(folder / "a.mp4"));
    return {*ReadFile(folder / "a.mp4")};
}

void PlayVideo(std::string_view bytes) {
    const Result<std::shared_ptr<VideoFile>> video = VideoFile::Open(FileOf(bytes));
    if (!video) return;
    ASSERT((*video)->Facts().IsPlayable());
    (*video)->NextPicture();
    (*video)->Seek((*video)->Facts().length / 2);
    (*video)->NextPicture();
}

} // namespace

std::vector<Reader> ContentReaders() {
    return {
        {"manifests", Manifests, ReadManifest},
        {"packages", Packages, ReadPackage},
        {"levels", Levels, [](std::string_view text) { InspectLevel(ReadLevel(text, "fuzz")); }},
        {"boards", Levels, PlayLevel},
        {"drawings", [] { return SmallFiles("levels/", ".level"); },
         [](std::string_view text) { InspectLevel(ReadLevelDrawing(text)); }},
        {"tables", Tables, ReadTable},
        {"templates", [] { return SmallFiles("templates/", ".prefab"); },
         [](std::string_view text) { Prefab::FromText(text)->MakeDetached({}); }},
        {"animations", [] { return SmallFiles("templates/", ".anim"); },
         [](std::string_view text) { std::ignore = LoadFrom<AnimationController>("templates/fuzz.anim", text); }},
        {"effects", [] { return SmallFiles("sound/", ".ogg", 20'000); }, LoadEffect},
        {"music", [] { return SmallFiles("sound/", ".ogg", 20'000); }, PlayMusic},
        {"fonts", [] { return SmallFiles("fonts/", ".otf", 100'000); }, WriteInFont},
        {"videos", Videos, PlayVideo},
        {"shaders", [] { return SmallFiles("shaders/", ".frag"); },
         [](std::string_view text) { const Shader shader("Fuzz", text); }},
        {"formats",
         [] { return std::vector<std::string>{"{0} of {1,-5:n0}, {{{2:F2}}}", "{0:X4}{0:d2}{2:00.0}{3} {4}"}; },
         [](std::string_view text) {
             Text::Format(text, -7, uint64_t{12345}, 0.995, std::chrono::seconds(90'000), "a");
         }},
        {"subtitles", [] { return SmallFiles("", ".smi", 20'000); },
         [](std::string_view text) { SmiLoader::SMIParsing(text); }},
    };
}

} // namespace fuzz
