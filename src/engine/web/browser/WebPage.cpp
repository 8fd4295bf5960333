/*
 * A `WebPage` that shows nothing: `From` fails for each input, so callers get an error to handle
 * instead of a page.
 */
#include "engine/web/WebPage.h"

namespace engine {

struct WebPage::Parts {};

Result<std::unique_ptr<WebPage>> WebPage::From(std::string_view, Files, Vec2) {
    return Fail("this browser shows no pages here.");
}

WebPage::~WebPage() = default;

const std::string& WebPage::Title() const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::string none;
    return none;
}

const std::set<std::string>& WebPage::NamedFiles() const {
    static const std::set<std::string> none;
    return none;
}

int WebPage::Height() const {
    return 0;
}

Image WebPage::Draw(int, int, Color) const {
    return {};
}

std::string WebPage::LinkAt(Vec2) const {
    return {};
}

} // namespace engine
