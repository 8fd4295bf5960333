/*
 * Adapts the page code to a litehtml that paints backgrounds one layer per call, keeps styles in a
 * separate context and reads a box's kind from the element itself. The free functions hide those
 * differences from their callers.
 */
#include "engine/web/Litehtml.h"

namespace engine {
namespace {

class Painter final : public PagePainter {
public:
    using PagePainter::PagePainter;

    void draw_background(litehtml::uint_ptr canvas, const litehtml::background_paint& paint) override {
        PaintBackground(canvas, paint);
    }
    void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) override {}
};

} // namespace

std::unique_ptr<PagePainter> MakePainter(const WebPage::Files& files, Vec2 viewSize) {
    return std::make_unique<Painter>(files, viewSize);
}

litehtml::document::ptr ReadDocument(const std::string& html, PagePainter& painter, const char* style) {
    struct Read {
        // Declared before the document, so it is destroyed after it.
        litehtml::context context; ///< The document refers to it.
        litehtml::document::ptr document;
    };
    const auto read = std::make_shared<Read>();
    read->context.load_master_stylesheet(style);
    read->document = litehtml::document::createFromUTF8(html.c_str(), &painter, &read->context);
    // This pointer shares ownership of the whole `Read` but points at the document, so the context
    // lives as long as a caller holds the result.
    return {read, read->document.get()};
}

BoxKind KindOf(const litehtml::element& box) {
    return {box.get_display(), box.get_float(), box.get_element_position()};
}

std::vector<litehtml::element::ptr> ChildrenOf(const litehtml::element& box) {
    std::vector<litehtml::element::ptr> children;
    for (int index = 0; index < static_cast<int>(box.get_children_count()); ++index)
        children.push_back(box.get_child(index));
    return children;
}

litehtml::element::const_ptr ElementAt(litehtml::document& document, int x, int y) {
    const litehtml::element::ptr root = document.root();
    // A document without a root has nothing to hit, which gives null.
    return root ? root->get_element_by_point(x, y, x, y) : nullptr;
}

} // namespace engine
