/*
 * Reads a recipe line by line into layers and finishing effects, then has sox play it. Cook()
 * renders each layer into a wave file of its own, mixes these, and shapes the mix to the recipe's
 * length and peak. Nothing is rendered unless the whole recipe could be read. The readers return
 * their failures, and Check() turns them into reports with file and line.
 */
#include "content/sound/Recipe.h"

#include "content/Make.h"
#include "content/sound/Sox.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

#include <iterator>
#include <sstream>

namespace content {
namespace {

using engine::Fail;
using engine::ParseNumber;
using engine::Result;

/// Decibels that the layers keep free, so that their sum can't clip.
constexpr double kHeadroom = 24;
constexpr double kLongestSeconds = 30;

/// Where a layer comes from, in the words of sox.
struct Source {
    Words input;
    Words effects;
};

struct Layer {
    // Names the layer's wave file as well as the place of its mistakes. A line holds one layer at
    // most, so the names differ.
    int line = 0;
    double start = 0;
    double decibels = 0;
    Source source;
};

struct Recipe {
    double length = 0;
    double peak = -6;
    std::vector<Layer> layers;
    Words finish;
    // The last "then" line, where a failure of the final mix is reported, or 0 without one.
    int finishLine = 0;
};

// A # starts a comment. Without one, find() gives npos and substr() keeps the whole line.
Words WordsOf(std::string_view line) {
    std::istringstream stream{std::string(line.substr(0, line.find('#')))};
    return {std::istream_iterator<std::string>(stream), {}};
}

Result<double> NumberAt(const Words& words, size_t index, std::string_view what, double least, double most) {
    const std::optional<double> number = index < words.size() ? ParseNumber<double>(words[index]) : std::nullopt;
    if (!number || *number < least || *number > most)
        return Fail("{} must be a number from {} to {}.", what, least, most);
    return *number;
}

// A note's place in kScale is its distance from C in semitones, and the dots are the notes left
// out. So A4 is 9 + 12 * (4 - 5) = -3, and G6 is 7 + 12 * (6 - 5) = 19.
Result<int> SemitonesAboveC5(std::string_view note) {
    constexpr std::string_view kScale = "C.D.E..G.A";
    if (note.size() != 2 || note[0] == '.' || kScale.find(note[0]) == std::string_view::npos || note[1] < '2' ||
        note[1] > '7') {
        return Fail("\"{}\" is no note of our scale: write C, D, E, G or A and an octave from 2 to 7.", note);
    }
    return static_cast<int>(kScale.find(note[0])) + 12 * (note[1] - '5');
}

/// `words` begin with the name of the source. Those that it doesn't need are effects of sox.
Result<Source> ReadSource(const Words& words, const Kit& kit) {
    const Words nothing{"-r", fmt::to_string(kSampleRate), "-c", "1", "-n"};
    const auto followedByRest = [&](Words input, Words effects, long used) {
        effects.insert(effects.end(), words.begin() + used, words.end());
        return Source{std::move(input), std::move(effects)};
    };
    // Builds a sound that starts at full strength and dies away: "noise 0.2" becomes synth 0.2
    // pinknoise, 12 decibels down, with a fade-out over all of its 0.2 seconds. The last fade, a
    // millisecond long, softens the start, which would click.
    const auto struck = [&](Words wave, size_t secondsAt) -> Result<Source> {
        const Result<double> number =
            NumberAt(words, secondsAt, "the seconds in which it dies away", 0.01, kLongestSeconds);
        if (!number) return number.Why();
        const std::string& seconds = words[secondsAt];
        wave.insert(wave.begin(), {"synth", seconds});
        wave.insert(wave.end(), {"gain", "-12", "fade", "l", "0", seconds, seconds, "fade", "h", "0.001"});
        return followedByRest(nothing, wave, static_cast<long>(secondsAt) + 1);
    };

    if (words.size() < 2) return Fail("a layer needs a source, such as \"wood C5\" or \"tone 440 0.2\".");
    if (words[0] == "synth") return Source{nothing, words};
    if (words[0] == "tone") return struck({"sine", words[1]}, 2);
    if (words[0] == "noise") return struck({"pinknoise"}, 1);

    const auto instrument = kit.find(words[0]);
    if (instrument == kit.end()) {
        std::vector<std::string_view> known{"synth", "tone", "noise"};
        for (const auto& [name, sound] : kit) known.push_back(name);
        return Fail("there is no source \"{}\".{}", words[0], engine::DidYouMean(words[0], known));
    }
    const Result<int> semitones = SemitonesAboveC5(words[1]);
    if (!semitones) return semitones.Why();
    // speed shifts pitch and length together, as with a tape: E5 is 4 semitones up, 400 cents, and
    // so shorter than C5. rate then brings the samples back to the common rate, which the mix
    // needs.
    return followedByRest({instrument->second},
                          {"speed", fmt::format("{}c", *semitones * 100), "rate", fmt::to_string(kSampleRate)}, 2);
}

// "0.1 -6 wood C5" starts after 0.1 seconds at -6 decibels. Both numbers were found by the time
// the source is read, so there are at least two words to skip.
Result<> ReadLayer(const Words& words, int line, const Kit& kit, Recipe& recipe) {
    const Result<double> start = NumberAt(words, 0, "a layer's start", 0, kLongestSeconds);
    if (!start) return start.Why();
    const Result<double> decibels = NumberAt(words, 1, "a layer's loudness", -60, 0);
    if (!decibels) return decibels.Why();
    const Result<Source> source = ReadSource({words.begin() + 2, words.end()}, kit);
    if (!source) return source.Why();
    recipe.layers.push_back({line, *start, *decibels, *source});
    return {};
}

// A number at the front marks a layer. Later length and peak lines replace earlier ones, while the
// effects of "then" lines add up in order.
Result<> ReadLine(const Words& words, int line, const Kit& kit, Recipe& recipe) {
    const auto readInto = [&](double& value, double least, double most) -> Result<> {
        const Result<double> number = NumberAt(words, 1, words[0], least, most);
        if (!number) return number.Why();
        value = *number;
        return {};
    };
    if (ParseNumber<double>(words[0])) return ReadLayer(words, line, kit, recipe);
    if (words[0] == "length") return readInto(recipe.length, 0.01, kLongestSeconds);
    if (words[0] == "peak") return readInto(recipe.peak, -60, 0);
    if (words[0] != "then") {
        return Fail("a line can't begin with \"{}\".{}", words[0],
                    engine::DidYouMean(words[0], {"length", "peak", "then"}));
    }
    recipe.finish.insert(recipe.finish.end(), words.begin() + 1, words.end());
    recipe.finishLine = line;
    return {};
}

bool Check(const Result<>& result, const Path& file, int line) {
    if (!result) engine::Report({file.string(), line, result.Reason()});
    return static_cast<bool>(result);
}

std::optional<Recipe> ReadRecipe(const Path& file, const Kit& kit) {
    const Result<std::string> text = engine::ReadFile(file);
    if (!text) {
        engine::Report({file.string(), 0, text.Reason()});
        return std::nullopt;
    }
    Recipe recipe;
    bool sound = true;
    int line = 0;
    for (const std::string_view content : engine::Split(*text, '\n')) {
        // Reading goes on after a mistake, so that one run reports the faulty lines together.
        ++line;
        if (const Words words = WordsOf(content); !words.empty())
            sound &= Check(ReadLine(words, line, kit, recipe), file, line);
    }
    if (!sound) return std::nullopt;
    if (recipe.length > 0 && !recipe.layers.empty()) return recipe;
    engine::Report({file.string(), 0, "a recipe needs a length and at least one layer."});
    return std::nullopt;
}

void Cook(const Path& file, const Kit& kit, const Words& band, const Words& output) {
    const std::optional<Recipe> recipe = ReadRecipe(file, kit);
    if (!recipe) return;

    const engine::TemporaryFolder folder;
    Words inputs;
    for (const Layer& layer : recipe->layers) {
        const Path part = folder / fmt::format("{}.wav", layer.line);
        // gain -n brings the layer's peak to its level before the mix: -6 becomes -30. Fifteen
        // layers at 0, each peaking at -24, stay below full scale even if their peaks meet.
        const Words place{"gain", "-n", fmt::to_string(layer.decibels - kHeadroom), "pad",
                          fmt::format("{:f}", layer.start)};
        if (!Check(Sox({layer.source.input, {"-b", "32", part}, layer.source.effects, place}), file, layer.line))
            return;
        // -v 1 keeps sox from dividing each layer's volume by the number of layers.
        inputs.insert(inputs.end(), {"-v", "1", part});
    }
    // Mixing takes at least two inputs.
    if (recipe->layers.size() > 1) inputs.insert(inputs.begin(), "-m");

    const std::string length = fmt::format("{:f}", recipe->length);
    // The padding ahead of it makes sure that there are samples up to the length, where the fade
    // cuts the sound off. With a length of 2, the fade takes the last 0.5 seconds. gain comes
    // last, as the effects before it change the peak.
    const Words ending{
        "fade", "h", "0", length, fmt::format("{:f}", recipe->length / 4), "gain", "-n", fmt::to_string(recipe->peak)};
    Check(Sox({inputs, output, {"pad", "0", length}, recipe->finish, {"channels", "1"}, band, ending}), file,
          recipe->finishLine);
}

} // namespace

void CookEffect(const Path& recipe, const Kit& kit, const Path& ogg) {
    constexpr int kShippedRate = 32000;   // Enough for the phone's band, and a quarter smaller.
    constexpr const char* kQuality = "5"; // With less, a knock loses its edge.
    Words band = PhoneBand();
    band.insert(band.end(), {"rate", fmt::to_string(kShippedRate)});
    Cook(recipe, kit, band, {"--comment", "", "-C", kQuality, ogg});
}

// An empty kit leaves synth, tone and noise as the sources, and an empty band filters nothing.
void CookInstrument(const Path& recipe, const Path& wave) {
    Cook(recipe, {}, {}, {"-b", "16", wave});
}

} // namespace content
