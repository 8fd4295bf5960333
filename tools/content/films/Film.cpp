/*
 * Turns an animated template into a video by running the engine tick by tick and piping its raw
 * pictures to ffmpeg. `Shoot` sets up the engine and the template, then makes two passes:
 * `RecordPictures` writes a silent video, and `AddSound` lays the sounds over it. The passes can't
 * be swapped, as the cues gather in `mCues` while the first one ticks the animation.
 */
#include "content/films/Film.h"

#include "content/Process.h"
#include "engine/Engine.h"
#include "engine/core/Describe.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRoot.h"

namespace content {

using namespace engine;

namespace {

constexpr int kPicturesPerSecond = 30;

// Cuts at each space, so a path goes into the command as a word of its own and not through here.
void Append(Words& words, std::string_view line) {
    for (const std::string_view word : Split(line, ' ')) words.emplace_back(word);
}

/// The encoder keeps colours for blocks of two by two pixels.
int EvenPixels(float pixels) {
    // 101 pixels are halved to 50.5, rounded to 51 and doubled to 102.
    return 2 * static_cast<int>(std::lround(pixels / 2));
}

std::optional<Path> FindSound(const Path& made, const std::string& name) {
    // The films' own folder comes first, so its sound wins over the game's of the same name.
    for (const Path& folder : {made / "films/sound", made / "sound"}) {
        if (const Path file = folder / (name + ".ogg"); std::filesystem::exists(file)) return file;
    }
    return std::nullopt;
}

} // namespace

DESCRIBE(Film) {
    type.Field("size", &Film::mSize);
    type.Field("density", &Film::mDensity);
    type.Field("seconds", &Film::mSeconds);
    OPERATION(Sound);
    OPERATION(Mood);
}

Result<> Film::Shoot(const Path& sources, const Path& made, const std::string& name, const Path& video) {
    const ProblemCollector collector;
    const Engine engine({.contentFolders = {made, made / "films", sources}});
    Film* film = Instantiate<Film>(name, &UIRoot::Get().Object());

    const TemporaryFolder folder;
    // A problem with the template skips the recording. The empty result isn't taken for success,
    // as the next line returns that problem.
    const Result<> recorded = collector.Problems().empty() ? film->RecordPictures(folder / "silent.mp4") : Result<>();
    if (!collector.Problems().empty()) return Failure{collector.Problems().front().ToString()};
    return recorded ? film->AddSound(made, folder / "silent.mp4", video) : recorded;
}

void Film::Sound(const std::string& name) {
    mCues.push_back({name, Clock::Get().Now(Time::Real)});
}

void Film::Mood(const std::string& figureAndState) {
    const std::vector<std::string_view> words = Split(figureAndState, ' ');
    // Without exactly two words `figure` stays null, so `words[1]` is read below only when it
    // exists.
    const SceneObject* figure = words.size() == 2 ? Object().FindChild(words[0], Depth::Descendants) : nullptr;
    Animator* animator = figure ? figure->Find<Animator>() : nullptr;
    if (!animator || !animator->Play(words[1]))
        Report({Object().Name(), 0, fmt::format("Mood({}) names no figure and state.", figureAndState)});
}

Result<> Film::RecordPictures(const Path& video) {
    Screen& screen = Screen::Get();
    screen.Resize(EvenPixels(mSize.x * mDensity), EvenPixels(mSize.y * mDensity));
    UIRoot::Get().GetCamera().SetZoom(mDensity / screen.PixelsPerUIUnit());
    if (Result<> drawn = Engine::Get().Draw(); !drawn) return drawn;

    Words encode;
    Append(encode, fmt::format("ffmpeg -v error -f rawvideo -pixel_format rgba -video_size {}x{} -framerate {} -i -",
                               screen.Width(), screen.Height(), kPicturesPerSecond));
    // A key picture each second keeps seeking quick.
    Append(encode, fmt::format("-c:v libx264 -preset superfast -crf 22 -pix_fmt yuv420p -g {}", kPicturesPerSecond));
    encode.push_back(video);

    long picturesLeft = std::lround(mSeconds * kPicturesPerSecond);
    // Lives outside the lambda, since the span returned there points into these pixels.
    Image picture;
    const auto nextPicture = [&]() -> std::span<const std::byte> {
        if (picturesLeft-- <= 0) return {};
        // At 60 ticks a second, each picture would take two. A tick rate that isn't a multiple of
        // the picture rate would lose the remainder and slow the film down.
        for (int tick = 0; tick < kTicksPerSecond / kPicturesPerSecond; ++tick) Engine::Get().Tick();
        std::ignore = Engine::Get().Draw(); // It has worked above.
        picture = Graphics::Get().ReadPicture();
        return std::as_bytes(std::span(picture.pixels));
    };
    const Result<std::string> encoded = RunProgram(encode, nextPicture);
    return encoded ? Result<>() : encoded.Why();
}

Result<> Film::AddSound(const Path& made, const Path& silent, const Path& video) const {
    // The silence gives the mix its length.
    Words mix{"ffmpeg", "-v", "error", "-y", "-i", silent};
    std::string delays = fmt::format("anullsrc=r=44100:cl=mono:d={}[s0];", mSeconds);
    std::string inputs = "[s0]";
    // Input 0 is the silent video and `s0` the silence, so the first cue is input 1 and `s1`.
    // After two cues this is 3, the number of streams to mix.
    int count = 1;
    for (const Cue& cue : mCues) {
        const std::optional<Path> file = FindSound(made, cue.sound);
        if (!file) return Fail("there is no sound \"{}\".", cue.sound);
        mix.insert(mix.end(), {"-i", *file});
        delays += fmt::format("[{0}:a]aformat=channel_layouts=mono,adelay={1:.0f}[s{0}];", count, cue.seconds * 1000);
        inputs += fmt::format("[s{}]", count++);
    }
    // Without `normalize=0` each sound would get quieter the more streams are mixed. The limiter
    // then holds down the peaks where sounds overlap.
    Append(mix, fmt::format("-filter_complex {}{}amix=inputs={}:duration=first:normalize=0,alimiter=level=0[sound]",
                            delays, inputs, count));
    Append(mix, "-map 0:v -map [sound] -c:v copy -c:a aac -b:a 80k -movflags +faststart");
    mix.push_back(video);
    const Result<std::string> mixed = RunProgram(mix);
    return mixed ? Result<>() : mixed.Why();
}

} // namespace content
