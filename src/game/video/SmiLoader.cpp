/*
 * Finds the subtitle file for the current language and turns its SAMI text into timed entries.
 * Open builds the path, loads the text and hands it to SMIParsing, which decodes it, splits it
 * into lines and checks the frame. ReadBody then walks the lines: CutTag and StartTimeOf read an
 * entry's start, TakeText gathers its words and ConvertString makes them ready to show. The lines
 * are views into the decoded text and are shortened as they are read.
 */
#include "game/video/SmiLoader.h"

#include "engine/core/Text.h"
#include "engine/text/Decode.h"
#include "game/frame/GameConfiguration.h"
#include "game/packages/ResourceUtils.h"
#include "game/tables/LocailManager.h"

namespace game::SmiLoader {
namespace {

constexpr std::string_view kSync = "<SYNC";
constexpr std::string_view kBodyEnd = "</BODY>";
constexpr std::string_view kTopMarker = "an8}";
constexpr std::string_view kTopColor = "[00ffff]";

/// In the order of the configuration's folders.
constexpr std::array kSubtitledLanguages{
    SystemLanguage::Korean,
    SystemLanguage::English,
    SystemLanguage::Spanish,
    SystemLanguage::ChineseTraditional,
    SystemLanguage::ChineseSimplified,
    SystemLanguage::Portuguese,
};

/// Those that are still to be read. Of the first, a beginning may have been cut off.
using Lines = std::span<std::string_view>;

bool Holds(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

std::string Replaced(std::string_view text, std::string_view part, std::string_view with) {
    std::string result;
    // Goes on behind each find, so replacements aren't searched again. `part` must not be empty,
    // or the loop would stay where it is.
    for (size_t at = text.find(part); at != text.npos; at = text.find(part)) {
        result.append(text.substr(0, at)).append(with);
        text.remove_prefix(at + part.size());
    }
    return result.append(text);
}

std::optional<size_t> GetLanguageCodeIndex(Origin origin) {
    const SystemLanguage language = LocailManager::Instance()->GetLanguageCode();
    // Episodes have a Korean version of their own.
    if (language == SystemLanguage::Korean && origin == Origin::Package) return std::nullopt;
    // The position doubles as the folder's index, so English takes folder 1.
    const auto found = std::ranges::find(kSubtitledLanguages, language);
    if (found == kSubtitledLanguages.end()) return std::nullopt;
    return found - kSubtitledLanguages.begin();
}

SubtitleSMI ConvertString(int64_t start, std::string_view text) {
    SubtitleSMI entry{.mFrame = start};
    if (Holds(text, kTopMarker)) entry = {SubtitlePlace::Top, start, std::string(kTopColor)};
    const std::string plain = Replaced(Replaced(Replaced(text, "<br>", "\n"), "</font>", ""), "&nbsp;", "");
    // Cut at each closing bracket, an opening font tag becomes a piece that still holds its start,
    // and is dropped. The words behind it stay.
    for (const std::string_view piece : Split(plain, '>')) {
        if (!Holds(piece, "<font")) entry.mContext += Replaced(piece, "<", "[");
    }
    return entry;
}

/// Takes all up to the first ">" off the line, and answers it. Without a ">" the whole line is dropped.
std::optional<std::string_view> CutTag(std::string_view& line) {
    // Kept because `line` is changed before the answer is cut out.
    const std::string_view whole = line;
    const size_t end = whole.find('>');
    line = end == whole.npos ? "" : whole.substr(end + 1);
    return end == whole.npos ? std::nullopt : std::optional(whole.substr(0, end));
}

std::optional<int64_t> StartTimeOf(std::string_view tag) {
    constexpr int64_t kNone = -1;
    const std::vector<std::string_view> parts = Split(tag, '=');
    // Start=1200 gives 1200. A value that isn't a number counts as 0. A tag without a value, or
    // with -1, gives no start.
    const int64_t start = parts.size() < 2 ? kNone : ParseNumber<int64_t>(Trim(parts[1])).value_or(0);
    return start == kNone ? std::nullopt : std::optional(start);
}

/// Up to the next entry. Lines join without a blank.
std::string TakeText(Lines& lines) {
    std::string text;
    for (; !lines.empty() && !Holds(lines.front(), kBodyEnd); lines = lines.subspan(1)) {
        // Tested before the next entry's mark, so a comment that holds one doesn't end the text.
        if (Holds(lines.front(), "<!")) continue;
        if (Holds(lines.front(), kSync)) break;
        text += lines.front();
    }
    return text;
}

Subtitles ReadBody(Lines lines) {
    Subtitles entries;
    while (!lines.empty() && !Holds(lines.front(), kBodyEnd)) {
        std::string_view& line = lines.front();
        if (!Holds(line, kSync)) {
            lines = lines.subspan(1);
            continue;
        }
        // CutTag shortens the line or empties it, so the loop moves on even when the entry is
        // dropped below.
        const std::optional<int64_t> start = StartTimeOf(CutTag(line).value_or(""));
        if (!start || (Holds(line, "Class") && !CutTag(line))) continue;
        // The tags are off the line by now, so TakeText begins with the words behind them. It
        // leaves `lines` at the next entry or the body's end.
        entries.push_back(ConvertString(*start, TakeText(lines)));
    }
    return entries;
}

std::optional<Subtitles> Open(std::string_view file, Origin origin) {
    const std::optional<std::string> path = GetPath(file, origin);
    const auto text = path ? ResourcesManager::LoadText(ResourceUtils::GetSubtitlesDataPath(*path), origin) : path;
    return text ? SMIParsing(*text) : std::nullopt;
}

} // namespace

std::optional<Subtitles> OpenFromResourceSMI(std::string_view file) {
    return Open(file, Origin::BuiltIn);
}

std::optional<Subtitles> OpenFromBundleSMI(std::string_view file) {
    return Open(file, Origin::Package);
}

std::optional<std::string> GetPath(std::string_view file, Origin origin) {
    const std::vector<std::string_view> folders = GameConfiguration::Current().SubtitlesPath();
    const std::optional<size_t> index = GetLanguageCodeIndex(origin);
    // The configuration may name fewer folders than there are languages here.
    if (file.empty() || !index || *index >= folders.size()) return std::nullopt;
    return fmt::format("{}/{}", folders[*index], file);
}

std::optional<Subtitles> SMIParsing(std::string_view text) {
    const std::string decoded = DecodeText(std::string(text)).utf8;
    std::vector<std::string_view> lines = Split(decoded, '\n');
    // The tests below compare whole lines, which a carriage return left at the end would spoil.
    for (std::string_view& line : lines) {
        if (line.ends_with('\r')) line.remove_suffix(1);
    }

    const auto body = std::ranges::find(lines, "<BODY>");
    // A body that was found proves that there is a line, so front() may be called.
    if (body == lines.end() || lines.front() != "<SAMI>") return std::nullopt;
    return ReadBody({body + 1, lines.end()});
}

} // namespace game::SmiLoader
