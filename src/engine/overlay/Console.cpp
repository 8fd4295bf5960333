/*
 * Keeps a list of commands and a bounded log of lines, and runs typed text against that list.
 * `Execute` echoes the line, looks up its first word with `Find`, and hands the callback's answer,
 * or a message about the unknown keyword, to `Print`. `Print` cuts text into lines and reads the
 * colour tags in it. Both the echo and the printed lines end in `Append`, which holds the log to
 * its limit.
 */
#include "engine/overlay/Console.h"

#include "engine/core/HtmlColor.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

#include <ranges>
#include <sstream>

namespace engine {
namespace {

constexpr size_t kMostLines = 300;
constexpr Color kEchoColor = Color::Rgb(0x94889d);

/// If `text` begins with a colour tag, takes that off and sets `color` by it.
bool TakeColorTag(std::string_view& text, std::optional<Color>& color) {
    constexpr std::string_view kOpening = "<color=";
    constexpr std::string_view kClosing = "</color>";
    std::optional<Color> named;
    if (text.starts_with(kOpening) && text.find('>') != text.npos) {
        named = ParseHtmlColor(text.substr(kOpening.size(), text.find('>') - kOpening.size()));
    }
    // A tag whose colour can't be parsed stays in the text and is printed as it is. A closing tag
    // leaves `named` empty, so it brings back the default colour, not that of an outer tag.
    if (!named && !text.starts_with(kClosing)) return false;
    color = named;
    text.remove_prefix(text.find('>') + 1);
    return true;
}

} // namespace

void Console::Register(Command command) {
    // The old entry goes first, so a replaced command moves to the end of the list.
    Unregister(command.keyword);
    mCommands.push_back(std::move(command));
}

void Console::Unregister(std::string_view keyword) {
    if (const Command* command = Find(keyword)) mCommands.erase(mCommands.begin() + (command - mCommands.data()));
}

const Console::Command* Console::Find(std::string_view keyword) const {
    const auto found =
        std::ranges::find_if(mCommands, [&](const Command& each) { return EqualIgnoringCase(each.keyword, keyword); });
    return found == mCommands.end() ? nullptr : &*found;
}

std::string Console::Unknown(std::string_view keyword) const {
    const auto keywords = mCommands | std::views::transform(&Command::keyword);
    return fmt::format("There is no command \"{}\".{}", keyword,
                       DidYouMean(keyword, {keywords.begin(), keywords.end()}));
}

std::string Console::Help(std::string_view keyword) const {
    const auto summary = [](const Command& command) { return command.keyword + " - " + command.description + '\n'; };
    if (const Command* command = Find(keyword)) return summary(*command) + "    " + command->usage;
    if (!keyword.empty()) return Unknown(keyword);

    std::string list;
    for (const Command& command : mCommands) list += summary(command);
    return list;
}

void Console::Execute(std::string_view line) {
    std::istringstream stream{std::string(line)};
    const std::vector<std::string> words{std::istream_iterator<std::string>(stream), {}};
    if (words.empty()) return;

    // Appended directly, so that tags in the typed line are shown rather than obeyed.
    Append({fmt::format("> {}", Trim(line)), kEchoColor});
    const Command* command = Find(words[0]);
    if (!command) return Print(Unknown(words[0]));
    const auto callback = command->callback; // It may unregister itself.
    Print(callback(Arguments(words).subspan(1)));
}

void Console::Print(std::string_view text) {
    std::optional<Color> color;
    Line line;
    while (!text.empty()) {
        if (TakeColorTag(text, color)) continue;
        // Settled by the first letter: "<color=#ff0000>Bad</color> news\nok" gives a red "Bad
        // news" and an "ok" without colour.
        if (line.text.empty()) line.color = color;
        if (text.front() == '\n') Append(std::exchange(line, {}));
        else if (text.front() != '\r') line.text += text.front();
        text.remove_prefix(1);
    }
    if (!line.text.empty()) Append(std::move(line));
}

void Console::Append(Line line) {
    mLines.push_back(std::move(line));
    // Lines come one at a time, so taking one off keeps the limit. The count below goes on rising
    // while the size stands still at 300.
    if (mLines.size() > kMostLines) mLines.pop_front();
    ++mPrintedCount;
}

} // namespace engine
