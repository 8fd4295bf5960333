/*
 * Adapts the page code to a litehtml whose painter gets the background layers of a box in one call
 * and whose elements carry their computed style in `css()`. Callers reach it through free
 * functions that make the painter, read a document and look into its boxes.
 */
#include "engine/web/Litehtml.h"

namespace engine {
namespace {

class Painter final : public PagePainter {
public:
    using PagePainter::PagePainter;

    /// The last one lies beneath all others.
    void draw_background(litehtml::uint_ptr canvas, const std::vector<litehtml::background_paint>& paints) override {
        // Layers 0, 1 and 2 are painted as 2, 1, 0, so that 0 ends up on top.
        for (const litehtml::background_paint& paint : paints | std::views::reverse) PaintBackground(canvas, paint);
    }
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&) override {}
};

} // namespace

std::unique_ptr<PagePainter> MakePainter(const WebPage::Files& files, Vec2 viewSize) {
    return std::make_unique<Painter>(files, viewSize);
}

litehtml::document::ptr ReadDocument(const std::string& html, PagePainter& painter, const char* style) {
    return litehtml::document::createFromString(html.c_str(), &painter, style);
}

BoxKind KindOf(const litehtml::element& box) {
    return {box.css().get_display(), box.css().get_float(), box.css().get_position()};
}

std::vector<litehtml::element::ptr> ChildrenOf(const litehtml::element& box) {
    return {box.children().begin(), box.children().end()};
}

litehtml::element::const_ptr ElementAt(litehtml::document& document, int x, int y) {
    litehtml::position::vector redrawn;
    // The element is read between entering and leaving, so the hover is there for the lookup
    // alone. The boxes to redraw are ignored.
    document.on_mouse_over(x, y, x, y, redrawn);
    litehtml::element::const_ptr found = document.get_over_element();
    document.on_mouse_leave(redrawn);
    return found;
}

} // namespace engine
