/*
 * Reads SVG files into drawings and reports mistakes with their file and line. Shared files are
 * read first, and their elements, ids and classes form the SharedArt against which each sprite is
 * then checked. ReadDrawings parses a sprite's file once as it stands, and again for each word of
 * its data-each with the word put in. Complaints don't interrupt the reading by themselves: the
 * calls to Succeeds decide where it stops and the half-read result is dropped.
 */
#include "content/art/Drawing.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <fmt/core.h>
#include <pugixml.hpp>

#include <algorithm>
#include <cctype>
#include <deque>
#include <ranges>
#include <sstream>

namespace content {
namespace {

/// Stands for the word of a `data-each`, in a file's name and in its text.
constexpr char kWordMark = '@';

// Splits at white space and commas and drops empty pieces: "1, 2,,3" gives three words.
std::vector<std::string> Words(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// The text "gem_@" and the word "red" give "gem_red". The mark itself as the word gives the text
// back unchanged, which ReadDrawings uses for a file without data-each.
std::string WithWord(std::string_view text, std::string_view word) {
    std::string filled;
    for (const char& letter : text) filled += letter == kWordMark ? word : std::string_view(&letter, 1);
    return filled;
}

// Answers none unless there are exactly four words and each is a number.
std::optional<std::array<double, 4>> FourNumbers(const char* text) {
    const std::vector<std::string> words = Words(text);
    std::array<double, 4> numbers{};
    if (words.size() != numbers.size()) return std::nullopt;
    for (size_t i = 0; i < numbers.size(); ++i) {
        const auto number = engine::ParseNumber<double>(words[i]);
        if (!number) return std::nullopt;
        numbers[i] = *number;
    }
    return numbers;
}

/// The names that follow `mark` in a text: "url(#" finds references, "." the classes of a style sheet.
std::vector<std::string_view> NamesAfter(std::string_view mark, std::string_view text) {
    // isalnum is undefined for negative values, which bytes beyond ASCII would have in a signed
    // char.
    const auto isInName = [](unsigned char c) { return std::isalnum(c) != 0 || c == '-' || c == '_'; };
    std::vector<std::string_view> names;
    // Each round cuts the text behind the mark just found, so the search moves on even when no
    // name follows. The names are views into the caller's text, which must outlive them.
    for (size_t at = text.find(mark); at != std::string_view::npos; at = text.find(mark)) {
        text.remove_prefix(at + mark.size());
        names.emplace_back(text.begin(), std::ranges::find_if_not(text, isInName));
    }
    return names;
}

std::string HintFor(std::string_view name, const auto&... known) {
    std::vector<std::string_view> all;
    (all.insert(all.end(), known.begin(), known.end()), ...);
    return engine::DidYouMean(name, all);
}

std::string ReadText(const Path& file) {
    const auto text = engine::ReadFile(file);
    if (!text) engine::Report({file.string(), 0, text.Reason()});
    return text ? *text : "";
}

/// An SVG document that names its own mistakes. The renderer would pass over most of them in silence.
class SvgFile {
public:
    SvgFile(Path file, std::string text) : mFile(std::move(file)), mText(std::move(text)) {
        const pugi::xml_parse_result parsed = mDocument.load_string(mText.c_str());
        if (!parsed) ComplainAt(parsed.offset, fmt::format("bad XML: {}", parsed.description()));
        else if (!Root()) Complain(mDocument.document_element(), "the outermost element must be <svg>");
        else Collect(Root());
    }

    pugi::xml_node Root() const { return mDocument.child("svg"); }

    void Complain(pugi::xml_node node, std::string message) const {
        ComplainAt(node.offset_debug(), std::move(message));
    }

    /// Adds the elements, ids and classes of this file.
    void AddTo(SharedArt& art) const {
        std::ostringstream elements;
        // The children are printed without their <svg>, so that the pieces of several files can be
        // joined in one document.
        for (const pugi::xml_node child : Root()) child.print(elements, "", pugi::format_raw);
        art.elements += elements.str();
        for (const pugi::xml_node node : mElements) {
            const pugi::xml_attribute id = node.attribute("id");
            // The art may already hold the ids of other files, so this also catches an id that two
            // shared files both use.
            if (id && !art.textOfId.emplace(id.value(), node.child_value()).second) {
                Complain(node, fmt::format("the id \"{}\" is used twice", id.value()));
            }
            if (std::string_view(node.name()) != "style") continue;
            for (const std::string_view name : NamesAfter(".", node.child_value())) art.classes.emplace(name);
        }
    }

    void CheckNames(const SharedArt& shared, const SharedArt& own = {}) const {
        for (const pugi::xml_node node : mElements) {
            const std::string_view id = node.attribute("id").value();
            // Concerns sprites alone, as a shared file is checked with an empty own.
            if (own.textOfId.contains(id) && shared.textOfId.contains(id)) {
                Complain(node, fmt::format("the id \"{}\" is already used by a shared file", id));
            }
            for (const std::string_view name : ReferencesOf(node)) {
                if (shared.textOfId.contains(name) || own.textOfId.contains(name)) continue;
                Complain(node,
                         fmt::format("nothing has the id \"{}\".{}", name,
                                     HintFor(name, std::views::keys(shared.textOfId), std::views::keys(own.textOfId))));
            }
            for (const std::string& name : Words(node.attribute("class").value())) {
                if (shared.classes.contains(name) || own.classes.contains(name)) continue;
                Complain(node, fmt::format("no style has the class \"{}\".{}", name,
                                           HintFor(name, shared.classes, own.classes)));
            }
        }
    }

private:
    // Links name their target as "#star", other attributes and style text as "url(#glow)". The
    // ending "href" covers both href and xlink:href.
    static std::vector<std::string_view> ReferencesOf(pugi::xml_node node) {
        std::vector<std::string_view> names = NamesAfter("url(#", node.child_value());
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const bool isLink = std::string_view(attribute.name()).ends_with("href");
            std::ranges::copy(NamesAfter(isLink ? "#" : "url(#", attribute.value()), std::back_inserter(names));
        }
        return names;
    }

    void Collect(pugi::xml_node parent) {
        for (const pugi::xml_node child : parent) {
            if (child.type() != pugi::node_element) continue;
            mElements.push_back(child);
            Collect(child);
        }
    }

    void ComplainAt(ptrdiff_t offset, std::string message) const {
        engine::Report({mFile.string(), engine::LineAt(mText, static_cast<size_t>(offset)), std::move(message)});
    }

    Path mFile;
    // Kept for ComplainAt, which turns an offset into a line and needs the very text that was
    // parsed.
    std::string mText;
    pugi::xml_document mDocument;
    std::vector<pugi::xml_node> mElements;
};

engine::Result<> ReadMeasures(pugi::xml_node root, Drawing& drawing) {
    const std::vector<std::string_view> ours{"data-border", "data-density", "data-each", "data-of"};
    for (const pugi::xml_attribute attribute : root.attributes()) {
        const std::string_view name = attribute.name();
        // A misspelt attribute would otherwise count as absent and quietly get its default.
        if (name.starts_with("data") && std::ranges::count(ours, name) == 0)
            return engine::Fail("\"{}\" means nothing here.{}", name, engine::DidYouMean(name, ours));
    }
    const auto density = engine::ParseNumber<double>(root.attribute("data-density").as_string("1"));
    if (!density || *density <= 0) return engine::Fail("data-density must be a number above 0");
    drawing.density = *density;
    drawing.original = root.attribute("data-of").value();
    // A copy gets its box, border and pixels later from Repeat, so its file needs no viewBox.
    if (!drawing.original.empty()) return {};

    const auto viewBox = FourNumbers(root.attribute("viewBox").value());
    if (!viewBox) return engine::Fail("a sprite needs a viewBox of four numbers");
    const auto [x, y, width, height] = *viewBox;
    drawing.box = {x, y, width, height};

    const auto border = FourNumbers(root.attribute("data-border").as_string("0,0,0,0"));
    if (!border || std::ranges::min(*border) < 0) return engine::Fail("data-border must be \"left,bottom,right,top\"");
    const auto [left, bottom, right, top] = drawing.border = *border;
    // Measured before the border is compared: a box without width is then refused for its pixels,
    // and not blamed on a border of zeros.
    if (const auto measured = drawing.Measure(); !measured) return measured;
    if (left + right >= width || bottom + top >= height) return engine::Fail("data-border leaves nothing to stretch");
    return {};
}

// Complains about the mistakes it meets and still answers a drawing, which may be half filled;
// ReadDrawings then throws it away.
Drawing ReadDrawing(const SvgFile& svg, const Path& file, std::string name, const SharedArt& shared) {
    if (name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") != std::string::npos) {
        svg.Complain(svg.Root(), fmt::format("the sprite name \"{}\" may only hold a to z, digits and _", name));
    }
    // The sprite's own names go into a separate SharedArt, so other sprites can't refer to them.
    SharedArt own;
    svg.AddTo(own);
    svg.CheckNames(shared, own);

    Drawing drawing;
    drawing.name = std::move(name);
    drawing.file = file;
    drawing.elements = std::move(own.elements);
    if (const auto read = ReadMeasures(svg.Root(), drawing); !read) svg.Complain(svg.Root(), read.Reason());
    return drawing;
}

} // namespace

engine::Result<> Drawing::Measure() {
    const double across = std::round(box.width * density);
    const double down = std::round(box.height * density);
    // Compared as double, since a value too large for int must not reach the casts below. A box
    // 33.3 wide at density 2 gives 66.6, so 67 pixels.
    if (std::min(across, down) < 1 || std::max(across, down) > kLargestSprite) {
        return engine::Fail("this makes {} x {} pixels; a side may have 1 to {}", across, down, kLargestSprite);
    }
    pixels = {static_cast<int>(across), static_cast<int>(down)};
    return {};
}

engine::Result<> Drawing::Repeat(const Drawing& drawing) {
    // Name, file and density stay the copy's own: an original of 40 x 40 units gives 120 x 120
    // pixels in a copy of density 3. So Measure may refuse the copy although it accepted the
    // original.
    box = drawing.box;
    border = drawing.border;
    elements = drawing.elements;
    return Measure();
}

std::vector<Path> SharedArtFiles(const Path& folder) {
    std::vector<Path> files = FilesBelow(folder, ".svg");
    // A relative path such as ui/star.svg has a parent and goes; colours.svg, in the folder
    // itself, stays.
    std::erase_if(files, [&](const Path& file) { return file.lexically_relative(folder).has_parent_path(); });
    return files;
}

SharedArt ReadSharedArt(std::span<const Path> files) {
    SharedArt shared;
    std::deque<SvgFile> svgs;
    const auto readAll = [&] {
        for (const Path& file : files) svgs.emplace_back(file, ReadText(file)).AddTo(shared);
    };
    if (!Succeeds(readAll)) return {};
    // Names are checked after the last file is read, so shared files may refer to each other in
    // either order.
    for (const SvgFile& svg : svgs) svg.CheckNames(shared);
    return shared;
}

std::vector<Drawing> ReadDrawings(const Path& file, const SharedArt& shared) {
    const std::string text = ReadText(file);
    std::optional<SvgFile> svg;
    // The text is parsed first with the mark still in it, so bad XML is reported once and not for
    // each word.
    if (!Succeeds([&] { svg.emplace(file, text); })) return {};

    std::vector<std::string> words{{kWordMark}};
    if (const std::string_view list = svg->Root().attribute("data-each").value(); !list.empty()) {
        // The attribute is written like a link, "#gems", and the first character is dropped to get
        // the id.
        const auto found = shared.textOfId.find(list.substr(1));
        words = found == shared.textOfId.end() ? std::vector<std::string>() : Words(found->second);
        // An unknown id and an empty list end alike, with a complaint and no drawings.
        if (words.empty()) {
            svg->Complain(svg->Root(), fmt::format("no shared file has a list of words \"{}\".{}", list,
                                                   HintFor(list.substr(1), std::views::keys(shared.textOfId))));
        }
    }

    std::vector<Drawing> drawings;
    for (const std::string& word : words) {
        const auto read = [&] {
            // Parsed afresh because the word may change ids, references and measures. A word holds
            // no white space, so the line numbers still fit the file.
            const SvgFile variant(file, WithWord(text, word));
            drawings.push_back(ReadDrawing(variant, file, WithWord(file.stem().string(), word), shared));
        };
        // The variants share one text, so the first bad word ends the file rather than let the
        // same mistake return with the next.
        if (!Succeeds(read)) return {};
    }
    return drawings;
}

} // namespace content
