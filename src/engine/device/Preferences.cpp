/*
 * Keeps values by key in memory and mirrors them in a text file. The constructor loads the file,
 * `Set` and `Remove` only mark a change, and `SaveSoon` hands the whole text to the disk queue,
 * while `SaveNow` waits for that write and then writes by itself if need be. Both report to
 * `NoteOutcome`, whose memory of a failure makes `SaveNow` try again. A file with bad lines is
 * renamed, and the good lines are written anew.
 */
#include "engine/device/Preferences.h"

#include "engine/core/DiskQueue.h"
#include "engine/core/Log.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <fmt/format.h>

// A line is: key, tab, "int" or "float" or "text", tab, value.

namespace engine {
namespace {

constexpr std::string_view kSpecials = "\\\t\n\r";
// Each letter stands at the index of its special in `kSpecials`: a tab is at 1, and so becomes a
// backslash and "t". The two must stay in step.
constexpr std::string_view kEscapes = "\\tnr";

std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (const size_t special = kSpecials.find(c); special != kSpecials.npos) escaped += {'\\', kEscapes[special]};
        else escaped += c;
    }
    return escaped;
}

std::optional<std::string> Unescape(std::string_view escaped) {
    std::string text;
    for (size_t i = 0; i < escaped.size(); ++i) {
        if (escaped[i] != '\\') {
            text += escaped[i];
            continue;
        }
        // A backslash at the very end, or before an unknown letter, makes the whole text invalid.
        const size_t special = ++i < escaped.size() ? kEscapes.find(escaped[i]) : kEscapes.npos;
        if (special == kEscapes.npos) return std::nullopt;
        text += kSpecials[special];
    }
    return text;
}

std::optional<KeyValueFile::Value> ReadValue(std::string_view kind, std::string_view text) {
    if (kind == "int") return ParseNumber<int>(text);
    if (kind == "float") return ParseNumber<float>(text);
    if (kind == "text") return Unescape(text);
    return std::nullopt;
}

std::string WriteValue(const KeyValueFile::Value& value) {
    if (const int* number = std::get_if<int>(&value)) return fmt::format("int\t{}", *number);
    // Without a precision, fmt writes the shortest form that reads back as the same float.
    if (const float* number = std::get_if<float>(&value)) return fmt::format("float\t{}", *number);
    return "text\t" + Escape(std::get<std::string>(value));
}

bool Exists(const Path& file) {
    std::error_code ignored;
    return std::filesystem::exists(file, ignored);
}

} // namespace

KeyValueFile::KeyValueFile(Path file, Readers readers) : mFile(std::move(file)), mReaders(readers) {
    if (Exists(mFile)) Load();
}

KeyValueFile::~KeyValueFile() {
    SaveNow();
}

void KeyValueFile::Set(std::string_view key, Value value) {
    // NaN doesn't even equal itself, so the comparison below would see a change at every call.
    if (const float* number = std::get_if<float>(&value); number && !std::isfinite(*number)) value = 0.0f;
    // The kind counts as well: the int 1 and the float 1 differ, and replacing one by the other is
    // a change.
    if (const auto found = mValues.find(key); found != mValues.end() && found->second == value) return;
    mValues.insert_or_assign(std::string(key), std::move(value));
    mChanged = true;
}

void KeyValueFile::Remove(std::string_view key) {
    mChanged |= mValues.erase(std::string(key)) > 0;
}

void KeyValueFile::SaveSoon() {
    if (std::exchange(mChanged, false)) {
        // The text is made here and the job holds copies, so it doesn't touch the values while
        // they go on changing.
        mLastWrite = DiskQueue::Get().Add(
            [file = mFile, text = ToText(), readers = mReaders] { return WriteFile(file, text, readers); });
    }
    // A wait of zero seconds only asks, so the tick isn't held up by a slow disk.
    if (mLastWrite.valid() && mLastWrite.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        NoteOutcome(mLastWrite.get());
}

void KeyValueFile::SaveNow() {
    // The queued write must end first, or its older text could land on top of the newer one.
    if (mLastWrite.valid()) NoteOutcome(mLastWrite.get());
    if (mChanged || mSavingFailed) Write();
}

void KeyValueFile::Load() {
    const Result<std::string> text = ReadFile(mFile);
    if (!text) return SetDamagedFileAside(0, text.Reason());

    // What follows the last line break is empty, or was cut short.
    const std::vector<std::string_view> lines = Split(*text, '\n');
    int firstBadLine = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        // The last piece isn't read even if it looks whole: "12" may be what is left of "123".
        const bool isGood = Trim(lines[i]).empty() || (i + 1 < lines.size() && ReadLine(lines[i]));
        if (!isGood && firstBadLine == 0) firstBadLine = static_cast<int>(i + 1);
    }
    // Only after the loop, since setting the file aside writes a new one from the good lines read
    // so far.
    if (firstBadLine > 0) SetDamagedFileAside(firstBadLine, "this line is damaged");
}

bool KeyValueFile::ReadLine(std::string_view line) {
    const std::vector<std::string_view> columns = Split(line, '\t');
    // Tabs within keys and texts are escaped, so a good line has exactly two.
    if (columns.size() != 3) return false;
    const std::optional<std::string> key = Unescape(columns[0]);
    const std::optional<Value> value = ReadValue(columns[1], columns[2]);
    // If a key occurs twice, the later line wins.
    if (key && value) mValues[*key] = *value;
    return key && value;
}

void KeyValueFile::SetDamagedFileAside(int line, std::string_view what) {
    Path aside = mFile.string() + ".damaged";
    // Earlier damaged files are kept: the names go on with ".damaged", ".damaged2", ".damaged3".
    for (int number = 2; Exists(aside); ++number) aside = fmt::format("{}.damaged{}", mFile.string(), number);

    std::error_code error;
    std::filesystem::rename(mFile, aside, error);
    const std::string outcome = error ? "it stays as it is" : "the file is kept as " + aside.filename().string();
    Report({mFile.string(), line, fmt::format("{}; {}.", what, outcome)});
    // If the renaming failed, writing now would destroy the only copy of the damaged file.
    if (!error) Write();
}

std::string KeyValueFile::ToText() const {
    std::string text;
    for (const auto& [key, value] : mValues) text += fmt::format("{}\t{}\n", Escape(key), WriteValue(value));
    return text;
}

void KeyValueFile::Write() {
    mChanged = false;
    NoteOutcome(WriteFile(mFile, ToText(), mReaders));
}

void KeyValueFile::NoteOutcome(const Result<>& written) {
    // Logs only the first of several failures in a row; a success in between makes the next one
    // count as first again.
    if (!written && !mSavingFailed) LogError("{}; changes last only until the program ends.", written.Reason());
    mSavingFailed = !written;
}

} // namespace engine
