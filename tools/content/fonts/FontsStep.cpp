/*
 * Cuts fonts down to the letters they need, with HarfBuzz, as a list of fonts says. `BuildFonts`
 * turns each good line of the list into a job, and `MakeFont` runs it: a line with just a name and
 * a file copies the font whole, and one with more goes through `CutFont`. There each word of what
 * to keep is tried as a range, as plain letters and as an encoding, and adds its letters to one
 * set. Bad lines are reported with their number, and the others are still made.
 */
#include "content/fonts/FontsStep.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "engine/text/WordLines.h"

#include <hb-subset.h>
#include <iconv.h>

#include <memory>

namespace content {
namespace {

using namespace engine;

using Words = std::span<const std::string>;

bool AddRange(hb_set_t* letters, const std::string& range) {
    unsigned first = 0;
    unsigned last = 0;
    char rest = 0;
    // The `%c` must find nothing: "20-7e" gives 2 and passes, but "20-7ex" gives 3 and is refused.
    if (std::sscanf(range.c_str(), "%6x-%6x%c", &first, &last, &rest) != 2 || first > last) return false;
    hb_set_add_range(letters, first, last);
    return true;
}

// Finds the encoding's letters by decoding each pair of bytes from 81 40 to fe fe. Single bytes
// aren't tried, so ASCII needs a range of its own.
bool AddEncoding(hb_set_t* letters, const std::string& encoding) {
    const iconv_t converter = iconv_open("WCHAR_T", encoding.c_str());
    if (reinterpret_cast<intptr_t>(converter) == -1) return false;
    for (unsigned code = 0x8140; code <= 0xfefe; ++code) {
        char bytes[] = {static_cast<char>(code >> 8), static_cast<char>(code)};
        wchar_t letter = 0;
        char* from = bytes;
        char* to = reinterpret_cast<char*>(&letter);
        size_t unread = sizeof bytes;
        size_t room = sizeof letter;
        // Pairs that mean nothing give an error, and so do two letters of one byte each, since
        // there is room for one. They are passed over.
        if (iconv(converter, &from, &unread, &to, &room) == 0) hb_set_add(letters, letter);
    }
    iconv_close(converter);
    return true;
}

/// As they are written: "濵栁".
bool AddLetters(hb_set_t* letters, const std::string& word) {
    const std::u32string codePoints = ToCodePoints(word);
    // One ASCII letter refuses the word, which leaves names such as "GBK" to `AddEncoding`.
    if (std::ranges::any_of(codePoints, [](char32_t letter) { return letter < 0x80; })) return false;
    for (const char32_t letter : codePoints) hb_set_add(letters, letter);
    return true;
}

template <auto Destroy, class T> auto Owned(T* object) {
    return std::unique_ptr<T, decltype(Destroy)>(object, Destroy);
}

Result<> MakeFont(Words line, const Path& file) {
    Result<std::string> font = ReadFile(line[1]);
    // The third word is the face, and the rest is what to keep. With a face alone that rest is
    // empty, and `CutFont` refuses it.
    if (font && line.size() > 2) font = CutFont(*font, line[2], line.subspan(3));
    if (!font) return font.Why();
    return WriteFile(file, *font);
}

} // namespace

Result<std::string> CutFont(std::string_view font, std::string_view faceNumber, Words keep) {
    // The blob reads the caller's bytes without copying them, so `font` must outlive it.
    const auto blob = Owned<hb_blob_destroy>(hb_blob_create(font.data(), font.size(), HB_MEMORY_MODE_READONLY, {}, {}));
    const std::optional<unsigned> index = ParseNumber<unsigned>(faceNumber);
    if (!index || *index >= hb_face_count(blob.get())) return Fail("the file has no face {}.", faceNumber);
    if (keep.empty()) return Fail("after the face comes what to keep of it.");

    const auto request = Owned<hb_subset_input_destroy>(hb_subset_input_create_or_fail());
    hb_set_t* letters = hb_subset_input_unicode_set(request.get());
    for (const std::string& word : keep) {
        if (!AddRange(letters, word) && !AddLetters(letters, word) && !AddEncoding(letters, word))
            return Fail("\"{}\" is neither a range like 20-7e nor an encoding.", word);
    }
    // The forms for other languages and for upright lines would come along with the other features.
    hb_set_t* features = hb_subset_input_set(request.get(), HB_SUBSET_SETS_LAYOUT_FEATURE_TAG);
    hb_set_clear(features);
    for (const char* tag : {"kern", "mark", "ccmp", "pwid"}) hb_set_add(features, hb_tag_from_string(tag, -1));
    // Its notices stay, in whatever language they are. Its names go: some are reserved for the whole font.
    hb_set_t* entries = hb_subset_input_set(request.get(), HB_SUBSET_SETS_NAME_ID);
    hb_set_clear(entries);
    for (const unsigned id : {HB_OT_NAME_ID_COPYRIGHT, HB_OT_NAME_ID_LICENSE, HB_OT_NAME_ID_LICENSE_URL})
        hb_set_add(entries, id);
    hb_set_t* languages = hb_subset_input_set(request.get(), HB_SUBSET_SETS_NAME_LANG_ID);
    hb_set_clear(languages);
    // Emptied and then inverted, the set holds every language, whatever it held before.
    hb_set_invert(languages);
    hb_subset_input_set_flags(request.get(), HB_SUBSET_FLAGS_NO_HINTING | HB_SUBSET_FLAGS_NAME_LEGACY);

    const auto whole = Owned<hb_face_destroy>(hb_face_create(blob.get(), *index));
    const auto part = Owned<hb_face_destroy>(hb_subset_or_fail(whole.get(), request.get()));
    if (!part) return Fail("the font can't be cut.");
    const auto made = Owned<hb_blob_destroy>(hb_face_reference_blob(part.get()));
    return std::string(hb_blob_get_data(made.get(), nullptr), hb_blob_get_length(made.get()));
}

void BuildFonts(const Path& sources, const Path& output) {
    const Path list = sources / "sources.txt";
    const Result<std::string> text = ReadFile(list);
    if (!text) return Report({list.string(), 0, text.Reason()});

    std::vector<Job> jobs;
    for (const WordLine& line : ReadWordLines(*text)) {
        const std::string& name = line.words[0];
        if (line.words.size() < 2) {
            Report({list.string(), line.number, "after the name comes the font's file."});
        } else if (std::ranges::count(jobs, name, &Job::name) > 0) {
            Report({list.string(), line.number, fmt::format("there is a font \"{}\" already.", name)});
        } else {
            // Copies what it needs, as it runs in `Make`, when the loop's variables are gone.
            const auto make = [list, line, file = output / (name + ".otf")] {
                if (const Result<> made = MakeFont(line.words, file); !made)
                    Report({list.string(), line.number, made.Reason()});
                return std::vector{file};
            };
            // The list is a source of each font, so a change to one line makes them all stale.
            jobs.push_back({name, {list, line.words[1]}, make});
        }
    }
    Make(output, jobs);
}

} // namespace content
