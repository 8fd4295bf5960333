#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/render/Image.h"

#include <map>
#include <memory>
#include <set>

namespace engine {

/// A page of HTML, laid out for one width in our fonts: text, pictures, boxes and links. It runs no scripts and fetches
/// nothing. Lengths are pixels of what `Draw` makes, from the page's top left.
class WebPage {
public:
    /// The bytes of pictures and style sheets, by their addresses as the page writes them.
    using Files = std::map<std::string, std::string>;

    /// Pixels for each CSS pixel, so that a page looks as it does in a phone's browser.
    static constexpr float kZoom = 2;

    /// The pictures and style sheets that a page names. This is quick, since it lays nothing out.
    static Result<std::set<std::string>> FilesNamedIn(std::string_view html, Vec2 viewSize);
    /// Both fail for a page that is too intricate to lay out at once.
    static Result<std::unique_ptr<WebPage>> From(std::string_view html, Files files, Vec2 viewSize);
    ~WebPage();

    const std::string& Title() const;
    int Height() const;
    /// A strip of the page, as wide as the view.
    Image Draw(int top, int height, Color ground) const;
    /// The address of the link there, as the page writes it; empty where there is none.
    std::string LinkAt(Vec2 point) const;

private:
    struct Parts;

    WebPage(std::string_view html, Files files, Vec2 viewSize);

    std::unique_ptr<Parts> mParts;
};

inline int ToCssPixels(float length) {
    return static_cast<int>(std::lround(length / WebPage::kZoom));
}

} // namespace engine
