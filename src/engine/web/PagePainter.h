#pragma once

#include "engine/text/FontChain.h"
#include "engine/web/Canvas.h"
#include "engine/web/WebPage.h"

#include <deque>
#include <litehtml/litehtml.h>

namespace engine {

/// Gives litehtml our fonts and pictures, and paints what it has laid out. Bold words are written in the title font.
/// litehtml measures in CSS pixels, and its "device context" is the address of a `Canvas`.
class PagePainter : public litehtml::document_container {
public:
    PagePainter(const WebPage::Files& files, Vec2 viewSize);
    virtual ~PagePainter() = default;

    const std::string& Title() const { return mTitle; }
    const std::set<std::string>& NamedFiles() const { return mNamedFiles; }
    /// For a page that is only read: most of the work is to measure each of its words.
    void OverlookWords() { mOverlooksWords = true; }

    litehtml::uint_ptr create_font(const char* family, int size, int weight, litehtml::font_style style,
                                   unsigned decoration, litehtml::font_metrics* metrics) override;
    int text_width(const char* text, litehtml::uint_ptr font) override;
    void draw_text(litehtml::uint_ptr canvas, const char* text, litehtml::uint_ptr font, litehtml::web_color color,
                   const litehtml::position& place) override;
    void transform_text(std::string& text, litehtml::text_transform transform) override;
    void split_text(const char* text, const std::function<void(const char*)>& onWord,
                    const std::function<void(const char*)>& onBlank) override;
    void draw_list_marker(litehtml::uint_ptr canvas, const litehtml::list_marker& marker) override;
    void draw_borders(litehtml::uint_ptr canvas, const litehtml::borders& borders, const litehtml::position& place,
                      bool isRoot) override;

    void load_image(const char* source, const char* base, bool redraws) override;
    void get_image_size(const char* source, const char* base, litehtml::size& size) override;
    void import_css(std::string& text, const std::string& source, std::string& base) override;

    void set_caption(const char* caption) override { mTitle = caption; }
    void get_client_rect(litehtml::position& client) const override { client = mView; }
    void get_media_features(litehtml::media_features& media) const override;
    int pt_to_px(int points) const override { return points * 4 / 3; }
    int get_default_font_size() const override { return 16; }
    const char* get_default_font_name() const override { return "sans-serif"; }

    // What our pages do without.
    void delete_font(litehtml::uint_ptr) override {}
    void set_base_url(const char*) override {}
    void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
    void on_anchor_click(const char*, const litehtml::element::ptr&) override {}
    void set_cursor(const char*) override {}
    void del_clip() override {}
    void get_language(std::string&, std::string&) const override {}
    litehtml::element::ptr create_element(const char*, const litehtml::string_map&,
                                          const litehtml::document::ptr&) override {
        return nullptr;
    }

protected:
    void PaintBackground(litehtml::uint_ptr canvas, const litehtml::background_paint& paint);

private:
    /// litehtml knows a pen by its place in `mPens`, counted from 1.
    struct Pen {
        FontChain fonts;
        int pixelSize = 0;
        bool underlines = false;
        std::map<std::pair<const Font*, uint32_t>, Coverage> glyphs;
    };

    /// Null if it hasn't been handed in. It is noted as named either way.
    const std::string* FindFile(const std::string& source);

    const WebPage::Files& mFiles;
    litehtml::position mView;
    std::deque<Pen> mPens;
    std::map<std::string, Image> mPictures;
    std::set<std::string> mNamedFiles;
    std::string mTitle;
    bool mOverlooksWords = false;
};

} // namespace engine
