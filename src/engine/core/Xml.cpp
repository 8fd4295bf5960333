/*
 * Turns the text of a content file into a tree of elements that owns its strings and no longer
 * needs the parser. The Reader copies the text, swaps its brackets and notes where lines end; then
 * the parser works inside that copy, and Convert walks the nodes, restores the brackets and finds
 * line numbers from positions. Mistakes are reported on the way, and only a text that can't be
 * parsed ends the reading.
 */
#include "engine/core/Xml.h"

#include <pugixml.hpp>

#include <algorithm>

namespace engine {
namespace {

// Brackets pass the parser as two bytes that no UTF-8 text holds, and which it takes for letters.
constexpr char kOpenBracket = '\xfe';
constexpr char kCloseBracket = '\xff';

// Brackets are swapped in the whole text, so values need this as well as names.
std::string WithBrackets(std::string text) {
    std::ranges::replace(text, kOpenBracket, '[');
    std::ranges::replace(text, kCloseBracket, ']');
    return text;
}

class Reader {
public:
    Reader(std::string_view text, std::string file)
        : mBuffer(text), mFile(std::make_shared<const std::string>(std::move(file))) {
        // Must run before parsing, which writes into the buffer. One byte replaces one byte, so
        // positions stay true, and the line ends come out sorted, as PlaceAt needs them.
        for (size_t i = 0; i < mBuffer.size(); ++i) {
            if (mBuffer[i] == '\n') mLineEnds.push_back(static_cast<ptrdiff_t>(i));
            else if (mBuffer[i] == '[') mBuffer[i] = kOpenBracket;
            else if (mBuffer[i] == ']') mBuffer[i] = kCloseBracket;
        }
    }

    std::optional<XmlElement> Read() {
        // In place, so that the address of a name tells where it stands.
        pugi::xml_document document;
        // With these options the parser drops comments and blank text between elements, so Convert
        // doesn't meet them.
        const pugi::xml_parse_result parsed =
            document.load_buffer_inplace(mBuffer.data(), mBuffer.size(), pugi::parse_default, pugi::encoding_utf8);
        if (!parsed) {
            PlaceAt(parsed.offset).Complain("this is no XML: {}.", parsed.description());
            return std::nullopt;
        }
        const pugi::xml_node root = document.document_element();
        if (const pugi::xml_node more = root.next_sibling()) {
            PlaceAt(more.offset_debug()).Complain("a file has only one outermost element.");
        }
        return Convert(root, 1);
    }

private:
    XmlPlace PlaceAt(ptrdiff_t offset) const {
        return {mFile, 1 + static_cast<int>(std::ranges::lower_bound(mLineEnds, offset) - mLineEnds.begin())};
    }

    XmlElement Convert(pugi::xml_node node, int depth) const {
        XmlElement element{PlaceAt(node.offset_debug()), WithBrackets(node.name())};
        for (const pugi::xml_attribute each : node.attributes()) {
            XmlAttribute attribute{PlaceAt(each.name() - mBuffer.data()), WithBrackets(each.name()),
                                   WithBrackets(each.value())};
            // The first of two equal names wins; the second is reported and dropped.
            if (element.Find(attribute.name)) attribute.Complain("\"{}\" is given twice.", attribute.name);
            else element.attributes.push_back(std::move(attribute));
        }
        for (const pugi::xml_node child : node.children()) {
            // The root has depth 1. At the deepest level each child element is reported instead of
            // converted, which also bounds the recursion.
            if (child.type() != pugi::node_element) element.Complain("<{}> holds loose text.", element.name);
            else if (depth == kDeepestXml) element.Complain("more than {} levels are too deep.", kDeepestXml);
            else element.children.push_back(Convert(child, depth + 1));
        }
        return element;
    }

    std::string mBuffer;
    std::shared_ptr<const std::string> mFile;
    std::vector<ptrdiff_t> mLineEnds;
};

} // namespace

// The pointer leads into attributes and is good only until that list changes.
const XmlAttribute* XmlElement::Find(std::string_view attribute) const {
    const auto found = std::ranges::find(attributes, attribute, &XmlAttribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

void XmlElement::AllowOnly(const std::vector<std::string_view>& known) const {
    for (const XmlAttribute& attribute : attributes) {
        if (std::ranges::find(known, attribute.name) != known.end()) continue;
        attribute.Complain("<{}> has no \"{}\".{}", name, attribute.name, DidYouMean(attribute.name, known));
    }
}

std::optional<XmlElement> ReadXml(std::string_view text, std::string file) {
    return Reader(text, std::move(file)).Read();
}

} // namespace engine
