/*
 * Reads a script line by line and plays it on the engine. ReadLine splits a line into a verb and
 * arguments and spells their kinds as a shape; FindStep looks for the step with that verb and
 * shape, and the step's `play` does the work through the player functions. The shape is what lets
 * one verb have several forms, and it also vouches for the numbers that a step then takes by
 * index. The built-in steps stand in kSteps, and callers may add their own.
 */
#include "script/Script.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "engine/device/Screen.h"
#include "script/Player.h"

#include <algorithm>

namespace engine {
namespace {

using Kind = InputEvent::Kind;

using Line = ScriptLine;
using Step = ScriptStep;

Result<> PressNamedKey(const Line& line) {
    const std::vector<std::string_view> names = EnumOf<Key>().Names();
    const auto name =
        std::ranges::find_if(names, [&](std::string_view each) { return EqualIgnoringCase(each, line.text); });
    if (name == names.end()) return Fail("there is no key \"{}\".{}", line.text, DidYouMean(line.text, names));
    // The name comes from the enum's own list, not from the line, so it parses whatever case the
    // script used.
    player::Do({.kind = Kind::Key, .key = *ParseEnum<Key>(*name)});
    return {};
}

template <Kind What> Result<> Push(const Line& line) {
    // Unlike player::Do this lets no tick pass: the event waits for the next one. A press and a
    // release without a wait between them fall into the same tick.
    Input::Get().Push({.kind = What, .position = line.Point()});
    return {};
}

/// For the steps that can't fail.
template <auto Play> Result<> Always(const Line& line) {
    Play(line);
    return {};
}

// clang-format off
const Step kSteps[] = {
    {"wait", "n", "wait 1.5", "lets so many seconds pass",
     Always<[](const Line& line) { player::Wait(line.numbers[0]); }>},
    {"tap", "nn", "tap 540 960", "in UI units from the top left; takes two ticks",
     Always<[](const Line& line) { player::Tap(line.Point()); }>},
    {"tap", "nnn", "tap 540 960 0.6", "the same, held for so many seconds",
     Always<[](const Line& line) { player::Tap(line.Point(), line.numbers[2]); }>},
    {"tap", "t", "tap \"Play\"", "on the middle of these words",
     [](const Line& line) { return player::TapWords(line.text); }},
    {"drag", "nnnnn", "drag 100 900 900 900 0.4", "from, to, seconds",
     Always<[](const Line& line) { player::Drag(line.Point(), line.Point(2), line.numbers[4]); }>},
    {"press", "nn", "press 540 960", "the parts of a touch, which take no time:", Push<Kind::Press>},
    {"move", "nn", "move 540 900", "wait after each of them", Push<Kind::Move>},
    {"release", "nn", "release 540 900", "", Push<Kind::Release>},
    {"wheel", "nnn", "wheel 540 960 -3", "where, and how many notches",
     Always<[](const Line& line) { player::Do({.kind = Kind::Wheel, .position = line.Point(), .amount = line.numbers[2]}); }>},
    {"pinch", "n", "pinch 40", "spreads two fingers by so many UI units",
     Always<[](const Line& line) { player::Do({.kind = Kind::Pinch, .amount = line.numbers[0]}); }>},
    {"back", "", "back", "the back key",
     Always<[](const Line&) { player::Do({.kind = Kind::Key, .key = Key::Back}); }>},
    {"key", "t", "key right", "left right up down enter backspace delete home end tab paste reload", PressNamedKey},
    {"type", "t", "type \"text\"", "into the field that has the keyboard",
     Always<[](const Line& line) { player::Do({.kind = Kind::Text, .text = line.text}); }>},
    {"compose", "t", "compose \"한\"", "what an input method shows before it types",
     Always<[](const Line& line) { player::Do({.kind = Kind::Composition, .text = line.text}); }>},
    {"until", "t", "until \"words\"", "waits for them to be shown; fails after 600 ticks",
     [](const Line& line) { return player::WaitForWords(line.text, player::Words::Shown); }},
    {"gone", "t", "gone \"words\"", "the same, until they are shown no more",
     [](const Line& line) { return player::WaitForWords(line.text, player::Words::Gone); }},
    {"picture", "t", "picture out.png", "saves the screen",
     [](const Line& line) { return player::Save(player::TakePicture(), line.text); }},
    {"film", "tn", "film out.png 0.6", "twelve frames of the next seconds on one sheet",
     [](const Line& line) { return player::Save(player::TakeFilm(line.numbers[0]), line.text); }},
    {"quit", "", "quit", "as if the window were closed",
     Always<[](const Line&) { player::Quit(); }>},
};
// clang-format on

/// Takes a text in quotes from the front; a backslash keeps the letter after it.
Result<std::string> TakeQuoted(std::string_view& rest) {
    std::string text;
    // The caller has seen the opening quote at 0. On success the front of `rest` moves past the
    // closing quote; on failure `rest` stays as it was. Written as "a\"b", the text is a"b.
    for (size_t i = 1; i < rest.size(); ++i) {
        if (rest[i] == '"') {
            rest.remove_prefix(i + 1);
            return text;
        }
        if (rest[i] == '\\' && i + 1 < rest.size()) ++i;
        text += rest[i];
    }
    return Fail("a quote is never closed.");
}

Result<Line> ReadLine(std::string_view rest) {
    Line line;
    // A # starts a comment only where a word could begin; inside a word or a quoted text it is an
    // ordinary letter.
    for (rest = Trim(rest); !rest.empty() && rest[0] != '#'; rest = Trim(rest)) {
        if (rest[0] == '"') {
            const Result<std::string> text = TakeQuoted(rest);
            if (!text) return text.Why();
            // There is room for one text, so a later one replaces it. Quoted texts are left out of
            // `words`, which FindStep relies on to tell them from plain words.
            line.text = *text;
            line.shape += 't';
            continue;
        }
        const std::string_view word = rest.substr(0, rest.find_first_of(" \t"));
        rest.remove_prefix(word.size());
        // Only a word without quotes can be the verb. A line that begins with a quoted text has a
        // shape but may have no verb, and FindStep turns it down.
        if (line.verb.empty()) {
            line.verb = word;
            continue;
        }
        line.words.emplace_back(word);
        if (const std::optional<float> number = ParseNumber<float>(word)) {
            line.numbers.push_back(*number);
            line.shape += 'n';
        } else if (word.starts_with('@')) {
            line.text = word.substr(1);
            line.shape += '@';
        } else {
            line.text = word;
            line.shape += 't';
        }
    }
    return line;
}

std::vector<Step> AllSteps(std::span<const Step> moreSteps) {
    std::vector<Step> steps(std::begin(kSteps), std::end(kSteps));
    // Added steps come last, and FindStep takes the first match, so they can't replace a built-in
    // step of the same verb and shape.
    steps.insert(steps.end(), moreSteps.begin(), moreSteps.end());
    return steps;
}

// The result points into `steps`, which must outlive it.
Result<const Step*> FindStep(const Line& line, std::span<const Step> steps) {
    constexpr float kLargestNumber = 100'000;
    std::vector<std::string_view> verbs;
    std::string examples;
    for (const Step& step : steps) {
        verbs.push_back(step.verb);
        if (step.verb != line.verb) continue;
        // Comparing the two sizes rules out quoted arguments, which are in the shape but not in
        // `words`. Without it, `back "x"` would have no words and so pass for a plain `back`.
        if (step.shape == std::string(line.words.size(), 'w') && line.shape.size() == line.words.size()) return &step;
        if (step.shape == line.shape) {
            for (const std::string& word : line.words) {
                // Words that are no number count as 0 and pass. Steps with a w shape have returned
                // above and must check their own numbers.
                if (std::abs(ParseNumber<float>(word).value_or(0)) > kLargestNumber)
                    return Fail("{} is too large.", word);
            }
            return &step;
        }
        examples += fmt::format("{}`{}`", examples.empty() ? "" : " or ", step.example);
    }
    // The verb is known but its arguments don't fit: `tap 540` has the shape n, so the message
    // shows the examples of all three forms of tap.
    if (!examples.empty()) return Fail("write it like {}.", examples);
    return Fail("\"{}\" is no step.{}", line.verb, DidYouMean(line.verb, verbs));
}

} // namespace

bool PlayScript(std::string_view fileName, std::string_view script, std::span<const ScriptStep> moreSteps) {
    const std::vector<Step> steps = AllSteps(moreSteps);
    bool flawless = true;
    int number = 0;
    const auto report = [&](const std::string& reason) {
        Report({std::string(fileName), number, reason});
        flawless = false;
    };

    for (const std::string_view text : Split(script, '\n')) {
        ++number;
        const Result<Line> line = ReadLine(text);
        // Blank lines and comments have neither verb nor shape. They are skipped but still
        // counted, so that reports name the right line.
        if (line && line->verb.empty() && line->shape.empty()) continue;

        const Result<const Step*> step = line ? FindStep(*line, steps) : line.Why();
        // After a quit the remaining lines are passed over without a report, even those that can't
        // be read, until a step that starts the program again.
        if (player::HasQuit() && !(step && (*step)->startsAgain)) continue;
        if (!step) {
            report(step.Reason());
        } else if (const Result<> played = (*step)->play(*line); !played) {
            report(played.Reason());
            // Later steps build on this one, so the play ends here, whereas a line that can't be
            // read is only left out.
            break;
        }
    }
    return flawless;
}

std::string ScriptHelp(std::span<const ScriptStep> moreSteps) {
    std::string help;
    for (const Step& step : AllSteps(moreSteps)) help += fmt::format("  {:<27}{}\n", step.example, step.meaning);
    return help;
}

Vec2 ScriptLine::Point(size_t first) const {
    // The indices aren't checked here: the step's shape must have at least first + 2 numbers, as
    // nnnnn has for Point(2) in drag.
    return ScriptToScreen({numbers[first], numbers[first + 1]});
}

Vec2 ScriptToScreen(Vec2 point) {
    const Screen& screen = Screen::Get();
    // Screen points count upwards from the bottom. With a UI height of 1920 and 2 pixels to a
    // unit, (540, 900) becomes (540, 1020) and then (1080, 2040).
    return Vec2{point.x, screen.UISize().y - point.y} * screen.PixelsPerUIUnit();
}

Vec2 ScreenToScript(Vec2 point) {
    const Screen& screen = Screen::Get();
    // The height is taken off in pixels here, before the division: of 3840 pixels, 3840 - 2040 =
    // 1800, and half of that is 900 again.
    return Vec2{point.x, screen.Size().y - point.y} / screen.PixelsPerUIUnit();
}

} // namespace engine
