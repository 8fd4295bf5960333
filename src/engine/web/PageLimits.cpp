#include "engine/web/PageLimits.h"

#include "engine/web/Litehtml.h"

#include <gumbo.h>

#include <algorithm>
#include <span>

namespace engine {
namespace {

constexpr ptrdiff_t kMostTags = 8000;
constexpr ptrdiff_t kMostRules = 500;
constexpr int kDeepestNesting = 20; ///< The layout recurses.
constexpr long kMostColumns = 64;   ///< Each takes memory in each row of its table.
constexpr double kMostVisits = 4'000'000;

bool IsElement(const GumboNode& node) {
    return node.type == GUMBO_NODE_ELEMENT || node.type == GUMBO_NODE_TEMPLATE;
}

/// How many columns of a table it takes; 0 if it is no cell.
long ColumnsOf(const GumboNode& node) {
    if (!IsElement(node)) return 0;
    const GumboElement& element = node.v.element;
    const GumboAttribute* span = gumbo_get_attribute(&element.attributes, "colspan");
    if (!span) return element.tag == GUMBO_TAG_TD || element.tag == GUMBO_TAG_TH ? 1 : 0;
    const long columns = std::strtol(span->value, nullptr, 10);
    return columns < 0 ? kMostColumns + 1 : std::clamp(columns, 1L, kMostColumns + 1);
}

bool IsTooDeepOrWide(const GumboNode& node, int levelsLeft) {
    if (!IsElement(node)) return false;
    if (levelsLeft == 0) return true;
    long columns = 0;
    for (const void* each : std::span(node.v.element.children.data, node.v.element.children.length)) {
        const auto& child = *static_cast<const GumboNode*>(each);
        columns += ColumnsOf(child);
        if (columns > kMostColumns || IsTooDeepOrWide(child, levelsLeft - 1)) return true;
    }
    return false;
}

/// The layout goes through a table three times, and through a box that stands outside the flow twice.
int PassesThrough(const litehtml::element& box) {
    const BoxKind kind = KindOf(box);
    const bool isTable = kind.display == litehtml::display_table || kind.display == litehtml::display_inline_table;
    const bool isOutsideFlow = kind.floats != litehtml::float_none ||
                               kind.position == litehtml::element_position_absolute ||
                               kind.position == litehtml::element_position_fixed;
    return (isTable ? 3 : 1) * (isOutsideFlow ? 2 : 1);
}

/// How often the layout visits this box, and the boxes and words in it.
double Visits(const litehtml::element& box) {
    double visits = 1;
    for (const litehtml::element::ptr& child : ChildrenOf(box)) visits += Visits(*child);
    return visits * PassesThrough(box);
}

} // namespace

bool IsTooIntricate(const std::string& html) {
    if (std::ranges::count(html, '<') > kMostTags || HasTooManyRules(html)) return true;
    GumboOptions options = kGumboDefaultOptions;
    options.max_errors = 0;
    GumboOutput* tree = gumbo_parse_with_options(&options, html.data(), html.size());
    const bool isTooIntricate = IsTooDeepOrWide(*tree->root, kDeepestNesting);
    gumbo_destroy_output(&options, tree);
    return isTooIntricate;
}

bool HasTooManyRules(std::string_view text) {
    return std::ranges::count(text, '{') > kMostRules;
}

bool TakesTooLongToLayOut(litehtml::document& document) {
    return document.root() && Visits(*document.root()) > kMostVisits;
}

} // namespace engine
