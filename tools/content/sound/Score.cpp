#include "content/sound/Score.h"

#include "content/Make.h"
#include "content/sound/Loudness.h"
#include "content/sound/Sox.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

#include <cstring>

namespace content {
namespace {

using engine::Fail;
using engine::Result;

constexpr const char* kSoundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";
/// LUFS. Beneath the pops of a stage, sound.csv turns it down further.
constexpr double kLoudness = -24;

/// What stands between `before` and the next `end`.
std::string_view Between(std::string_view text, std::string_view before, char end) {
    const size_t found = text.find(before);
    if (found == std::string_view::npos) return {};
    text = engine::Trim(text.substr(found + before.size()));
    return text.substr(0, text.find(end));
}

/// abc2midi succeeds whatever it finds, and prints "Error in line-char 12-3 : why". A mere warning, such as a bar
/// that is too short, puts the voices out of step, so it counts as well.
void ReportComplaints(std::string_view printed, const Path& score) {
    for (const std::string_view line : engine::Split(printed, '\n')) {
        if (!line.starts_with("Error") && !line.starts_with("Warning")) continue;
        const int number = engine::ParseNumber<int>(Between(line, "line-char", '-')).value_or(0);
        engine::Report({score.string(), number, std::string(number > 0 ? Between(line, " : ", '\n') : line)});
    }
}

Result<long> SamplesOfOneRound(const Path& midi) {
    const Result<std::string> facts = RunProgram({"midistats", midi});
    if (!facts) return facts.Why();
    const auto fact = [&](std::string_view name, char end) {
        return engine::ParseNumber<double>(Between(*facts, name, end)).value_or(0);
    };
    const double tempo = fact("tempo ", ' ');
    // The file goes on for a few pulses after the last beat.
    const double beats = std::round(fact("npulses", '\n') / fact("ppqn", '\n'));
    if (fact("tempocmds", '\n') != 1 || !(tempo > 0 && beats > 0)) return Fail("a score needs notes and one tempo.");
    return std::lround(beats * 60 / tempo * kSampleRate);
}

Result<> Perform(const Path& midi, const Path& wave) {
    // Without it FluidSynth would quietly take another font, or none.
    if (!std::filesystem::exists(kSoundFont)) return Fail("the sound font {} is missing.", kSoundFont);
    const Result<std::string> printed =
        RunProgram({"fluidsynth", "-niq", "--reverb=0", "--chorus=0", "--gain=0.5", "-r", fmt::to_string(kSampleRate),
                    "-O", "float", "-F", wave, kSoundFont, midi});
    if (!printed) return printed.Why();
    return {};
}

/// Plain samples, in two channels.
Result<double> MeasureLoudness(const Path& raw) {
    const Result<std::string> bytes = engine::ReadFile(raw);
    if (!bytes) return bytes.Why();
    std::vector<float> samples(bytes->size() / sizeof(float));
    std::memcpy(samples.data(), bytes->data(), samples.size() * sizeof(float));
    const double loudness = LoudnessOf(samples);
    if (!std::isfinite(loudness)) return Fail("a score needs notes that can be heard.");
    return loudness;
}

Result<> RecordLoop(const Path& midi, const engine::TemporaryFolder& folder, const Path& ogg) {
    const Result<long> samples = SamplesOfOneRound(midi);
    if (!samples) return samples.Why();
    const std::string round = fmt::format("{}s", *samples);
    const Path dry = folder / "dry.wav";
    const Path wet = folder / "wet.wav";
    const Path tail = folder / "tail.wav";
    const Path loop = folder / "loop.f32";
    const Words room{"pad", "0", "4", "reverb", "55", "60", "80", "100", "15", "-2"};

    if (Result<> done = Perform(midi, dry); !done) return done;
    if (Result<> done = Sox({{dry, wet}, room, PhoneBand()}); !done) return done;
    // What still rings after the last bar is laid over the first, where a second round would have it.
    if (Result<> done = Sox({{wet, tail, "trim", round}}); !done) return done;
    if (Result<> done = Sox({{"-m", wet, tail, loop, "trim", "0", round}}); !done) return done;
    const Result<double> loudness = MeasureLoudness(loop);
    if (!loudness) return loudness.Why();
    return Sox({{"-r", fmt::to_string(kSampleRate), "-c", "2", loop, "--comment", "", "-C", "2.8", ogg},
                {"gain", fmt::to_string(kLoudness - *loudness)}});
}

} // namespace

void RecordScore(const Path& score, const Path& ogg) {
    const engine::TemporaryFolder folder;
    const Path midi = folder / "score.mid";
    const Result<std::string> printed = RunProgram({"abc2midi", std::filesystem::absolute(score), "-o", midi});
    if (printed && !Succeeds([&] { ReportComplaints(*printed, score); })) return;
    const Result<> recorded = printed ? RecordLoop(midi, folder, ogg) : printed.Why();
    if (!recorded) engine::Report({score.string(), 0, recorded.Reason()});
}

} // namespace content
