#pragma once

#include "engine/web/PagePainter.h"

namespace engine {

// What the litehtml of the desktop and the newer one of the browser build do differently.

std::unique_ptr<PagePainter> MakePainter(const WebPage::Files& files, Vec2 viewSize);
/// `style` is what a browser knows without being told.
litehtml::document::ptr ReadDocument(const std::string& html, PagePainter& painter, const char* style);

struct BoxKind {
    litehtml::style_display display;
    litehtml::element_float floats;
    litehtml::element_position position;
};

BoxKind KindOf(const litehtml::element& box);
std::vector<litehtml::element::ptr> ChildrenOf(const litehtml::element& box);
/// The innermost one there; null if there is none.
litehtml::element::const_ptr ElementAt(litehtml::document& document, int x, int y);

} // namespace engine
