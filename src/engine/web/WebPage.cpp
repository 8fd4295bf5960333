/*
 * Turns HTML into a page that can be drawn strip by strip and asked for its links. `FilesNamedIn`
 * reads the page without files, just to learn which ones it names; `From` reads it with them, and
 * lays it out once for the width of the view. Pages that are too costly are refused before the
 * step that would take long. `Height`, `Draw` and `LinkAt` all rely on that one layout. Callers
 * deal in canvas pixels, the document in CSS pixels.
 */
#include "engine/web/WebPage.h"

#include "engine/text/Decode.h"
#include "engine/web/Litehtml.h"
#include "engine/web/PageLimits.h"

namespace engine {
namespace {

constexpr int kGreatestHeight = 100'000; ///< CSS pixels.

/// What a browser knows without being told.
constexpr const char* kBasicStyle = R"(
    html, body, div, p, ul, ol, dl, dt, dd, h1, h2, h3, h4, h5, h6, hr, br, pre, blockquote, form, center,
    header, footer, main, nav, section, article, aside, figure { display: block }
    head, meta, title, link, style, script, template, iframe, object { display: none }
    body { margin: 8px }
    p, ul, ol, dl, pre, blockquote, h1, h2, h3, h4, h5, h6 { margin: 1em 0 }
    b, strong, th, dt, h1, h2, h3, h4, h5, h6 { font-weight: bold }
    h1 { font-size: 2em } h2 { font-size: 1.5em } h3 { font-size: 1.17em } small { font-size: .83em }
    ul, ol, dd, blockquote { padding-left: 32px }
    ul { list-style-type: disc } ol { list-style-type: decimal } li { display: list-item }
    img { display: inline-block }
    a { color: #2456b8; text-decoration: underline }
    hr { margin: .5em 0; border-top: 1px solid #888 }
    pre { white-space: pre } center { text-align: center }
    table { display: table; border-spacing: 2px } tr { display: table-row } td, th { display: table-cell }
    thead, tbody, tfoot { display: table-row-group }
)";

} // namespace

/// Each refers to those before it.
struct WebPage::Parts {
    // The painter must get the member `files`, not the parameter, which is empty by then and gone
    // after the constructor. Being declared last of the three, the document is destroyed before
    // the painter it uses.
    Parts(Files givenFiles, Vec2 viewSize)
        : files(std::move(givenFiles)), painter(MakePainter(files, viewSize)), width(viewSize.x) {}

    Files files;
    std::unique_ptr<PagePainter> painter;
    litehtml::document::ptr document;
    float width;
};

Result<std::set<std::string>> WebPage::FilesNamedIn(std::string_view html, Vec2 viewSize) {
    const std::string text = DecodeText(std::string(html)).utf8;
    if (IsTooIntricate(text)) return Fail("The page is too intricate.");

    // An imported sheet has no text here, so only names that the page itself gives turn up. The
    // painter refers to this map, which therefore has to stay until the end.
    const Files none;
    const std::unique_ptr<PagePainter> painter = MakePainter(none, viewSize);
    painter->OverlookWords();
    // The document is dropped at once; the names remain with the painter.
    ReadDocument(text, *painter, kBasicStyle);
    return painter->NamedFiles();
}

Result<std::unique_ptr<WebPage>> WebPage::From(std::string_view html, Files files, Vec2 viewSize) {
    const std::string text = DecodeText(std::string(html)).utf8;
    if (IsTooIntricate(text)) return Fail("The page is too intricate.");

    std::unique_ptr<WebPage> page(new WebPage(text, std::move(files), viewSize));
    litehtml::document& document = *page->mParts->document;
    // This needs the styles, which are known only once the page is read, and has to come before
    // `render`, the step it guards.
    if (TakesTooLongToLayOut(document)) return Fail("The page takes too long to lay out.");
    document.render(ToCssPixels(viewSize.x));
    return page;
}

WebPage::WebPage(std::string_view html, Files files, Vec2 viewSize)
    : mParts(std::make_unique<Parts>(std::move(files), viewSize)) {
    mParts->document = ReadDocument(std::string(html), *mParts->painter, kBasicStyle);
}

WebPage::~WebPage() = default;

const std::string& WebPage::Title() const {
    return mParts->painter->Title();
}

int WebPage::Height() const {
    // Clamped before it is scaled: a page of 250,000 CSS pixels counts as 100,000.
    return std::clamp(mParts->document->height(), 0, kGreatestHeight) * static_cast<int>(kZoom);
}

Image WebPage::Draw(int top, int height, Color ground) const {
    Canvas canvas(static_cast<int>(mParts->width), height, ground);
    // Letters may reach beyond their boxes, so the strip's neighbours are drawn too.
    constexpr int kReach = 8;
    const litehtml::position near(0, -kReach, ToCssPixels(mParts->width),
                                  ToCssPixels(static_cast<float>(height)) + 2 * kReach);
    // The page is moved up by `top`, so that this row of it lands on the canvas's first. `near` is
    // in the canvas's coordinates, which is why it begins above 0 and not at `top`.
    mParts->document->draw(std::bit_cast<litehtml::uint_ptr>(&canvas), 0, -ToCssPixels(static_cast<float>(top)), &near);
    return std::move(canvas).Finish();
}

std::string WebPage::LinkAt(Vec2 point) const {
    litehtml::element::const_ptr element = ElementAt(*mParts->document, ToCssPixels(point.x), ToCssPixels(point.y));
    // Goes outwards from the innermost element, since a click on a bold word or a picture in a
    // link hits that and not the `a` around it. The first `a` decides, and gives an empty string
    // if it has no `href`.
    for (; element; element = element->parent()) {
        if (std::string_view(element->get_tagName()) == "a") return element->get_attr("href", "");
    }
    return "";
}

} // namespace engine
